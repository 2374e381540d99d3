#include "Current/Calendar.h"

#include "Types/Describe.h"

namespace Kvd::Meta::Rules {

DESCRIBE(ClockState, FIELDS(previousTime, latestTime, jumpTime, startTime, likelyTime, stepTime, formerTime))
DESCRIBE(PaidTimeState, FIELDS(itemRef, startTime, length, isBehind))
DESCRIBE(VisitedPeriodState, FIELDS(eventRef, activationTime, lastSeenTime, premiumPurchased, premiumSource, points,
                                 energy, exchangedCoins, commonClaims, premiumClaims, isRankRewardClaimed))

} // namespace Kvd::Meta::Rules
