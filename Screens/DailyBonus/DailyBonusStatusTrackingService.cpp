#include "Screens/DailyBonus/DailyBonusStatusTrackingService.h"

#include "Scene/Application.h"

namespace Kvd::Features::DailyBonus::Presentation {

void DailyBonusStatusTrackingService::Execute() {
    const double now = Application::Get().GetTime().unscaled;
    if (!IsPlayerIdle()) {
        _nextLook = now;
        return;
    }
    if (now < _nextLook) return;
    _nextLook = now + 1;
    if (_dailyBonus->rules.CanClaimAnyDay()) (*_showWindow)({}).Detach();
}

bool DailyBonusStatusTrackingService::IsPlayerIdle() const {
    using Ibo::UI::DialogsStack;
    return Application::Get().focused.value() && !_navigator->isGameplayStarted() &&
           !Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExistsExcept(
               *_root, {DialogsStack::common, DialogsStack::topbar, DialogsStack::bottomBar});
}

} // namespace Kvd::Features::DailyBonus::Presentation
