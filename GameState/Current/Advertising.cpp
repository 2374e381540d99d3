#include "Current/Advertising.h"

#include "Types/Describe.h"

namespace Kvd::Advertising::Rules {

DESCRIBE(AdPlacementStatus, VALUES(Ready, UseCooldown))
DESCRIBE(AdPlacementState, FIELDS(adPlacementRef, status, useCooldownTask) UNIQUE(adPlacementRef))
DESCRIBE(AdShowState, FIELDS(startTime, placementRef, pendingRewardId, isInterrupted))
DESCRIBE(AdShowTrackerState, FIELDS(adShowCount, lastAdShowTime, isDebugMediators))

} // namespace Kvd::Advertising::Rules

namespace Kvd::Features::Advertising::State {

DESCRIBE(AdRevenueState, FIELDS(revenueTrackCounter, intermediateAccumulatedRevenueMicros))

} // namespace Kvd::Features::Advertising::State

namespace Kvd::Features::Advertising::Scripts::Rules {

DESCRIBE(InterstitialPlacementState,
    FIELDS(placementRef, triggerTask, cooldownTask, shouldRestartTriggerTaskOnCooldown) UNIQUE(placementRef))

} // namespace Kvd::Features::Advertising::Scripts::Rules

namespace Kvd::Advertising::Rules {

DESCRIBE(InterstitialAdShowState, FIELDS(lastShowTime, showCount))

} // namespace Kvd::Advertising::Rules

namespace Kvd::CurrencyForAds::State {

DESCRIBE(CurrencyForAdsState, FIELDS(adsCountAtStart, rewards))

} // namespace Kvd::CurrencyForAds::State
