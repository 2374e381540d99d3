#include "Screens/DailyBonus/DailyBonusStatusTrackingService.h"

namespace Kvd::Features::DailyBonus::Presentation {

void DailyBonusStatusTrackingService::Execute() {
    if (_idle.IsDue() && _dailyBonus->rules.CanClaimAnyDay()) (*_showWindow)({}).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
