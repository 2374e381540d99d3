#include "Screens/DailyBonus/DailyBonusStatusTrackingService.h"

namespace Kvd::Features::DailyBonus::Presentation {

void DailyBonusStatusTrackingService::Execute() {
    _idle.TryOpen(VisitTurn::WakeUpCall, [this] {
        if (!_dailyBonus->rules.CanClaimAnyDay()) return false;
        (*_showWindow)({}).Detach();
        return true;
    });
}

} // namespace Kvd::Features::DailyBonus::Presentation
