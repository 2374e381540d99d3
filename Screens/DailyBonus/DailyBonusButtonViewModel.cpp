/*
 * Places the daily bonus button on the landing screen, adds its badge to the home page and handles
 * the press.
 */
#include "Screens/DailyBonus/DailyBonusButtonViewModel.h"

#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Features::DailyBonus::Presentation {

DESCRIBE(DailyBonusButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isLocked, badgeVisible) ACTIONS(OnShowDailyBonusButton))

static const ShowsOnLanding<DailyBonusButtonViewModel> dailyBonusButton(LandingPlace::Left, 10);
// Reads the model directly, as the button's badgeVisible does, so both badges follow one answer.
static const PageBadge dailyBonusBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<DailyBonusModel>()->isBadgeVisible(); });

void DailyBonusButtonViewModel::OnShowDailyBonusButton() const {
    if (isLocked())
        (*_showHint)(_dailyBonus->rules.GetDailyBonusRef().lidLockedHint);
    else
        (*_showWindow)({}).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
