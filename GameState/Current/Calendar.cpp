#include "Current/Calendar.h"

#include "Types/Describe.h"

namespace Kvd::Meta::Rules {

DESCRIBE(ClockState, FIELDS(previousTime, latestTime, jumpTime))
DESCRIBE(PaidTimeState, FIELDS(itemRef, startTime, length, isDates))
DESCRIBE(VisitedPeriodState, FIELDS(eventRef, activationTime, lastSeenTime, premiumPurchased, premiumSource, points,
                                 energy, exchangedCoins, commonClaims, premiumClaims, isRankRewardClaimed))

} // namespace Kvd::Meta::Rules
