#include "Screens/DailyBonus/DailyBonusStatusTrackingService.h"

#include "Shell/Navigation/PlayerIdle.h"

namespace Kvd::Features::DailyBonus::Presentation {

void DailyBonusStatusTrackingService::Execute() {
    const double now = Application::Get().GetTime().unscaled;
    if (!IsPlayerIdle(*_root, *_navigator)) {
        _nextLook = now;
        return;
    }
    if (now < _nextLook) return;
    _nextLook = now + 1;
    if (_dailyBonus->rules.CanClaimAnyDay()) (*_showWindow)({}).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
