#include "Current/Calendar.h"

#include "Types/Describe.h"

namespace Kvd::Meta::Rules {

DESCRIBE(ClockState, FIELDS(jumpTime))
DESCRIBE(VisitedPeriodState, FIELDS(eventRef, activationTime, premiumPurchased, points, energy, commonClaims,
                                 premiumClaims, isRankRewardClaimed))

} // namespace Kvd::Meta::Rules
