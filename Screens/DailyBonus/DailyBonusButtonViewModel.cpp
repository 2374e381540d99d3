#include "Screens/DailyBonus/DailyBonusButtonViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

DESCRIBE(DailyBonusButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isLocked, badgeVisible) ACTIONS(OnShowDailyBonusButton))

void DailyBonusButtonViewModel::OnShowDailyBonusButton() const {
    if (isLocked())
        (*_showHint)(_dailyBonus->rules.GetDailyBonusRef().lidLockedHint);
    else
        (*_showWindow)({}).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
