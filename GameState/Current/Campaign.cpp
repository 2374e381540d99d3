#include "Current/Campaign.h"

#include "Types/Describe.h"

namespace Kvd::Feature::Regions::State {

DESCRIBE(RegionState, FIELDS(regionRef, progress, rewardsIndex, isUnlocked, runCount) UNIQUE(regionRef))
DESCRIBE(CampaignActState, FIELDS(actRef, isFanfareShown, isUnlocked) UNIQUE(actRef))
DESCRIBE(CampaignActRewardBoxClaimedState, FIELDS(actRef, index))
DESCRIBE(CampaignsState,
    FIELDS(selectedRegionRef, isDebugRegionRefIdVisible, completedCampaignRegionsCount, totalRegionRunCount))

} // namespace Kvd::Feature::Regions::State

namespace Kvd::Features::Regions::GameplayStatistics::State {

DESCRIBE(RegionConditionFinishedState, FIELDS(regionRef, finishedBitMask) UNIQUE(regionRef))
DESCRIBE(RegionGameplayStatisticsState, FIELDS(conditionRef, value))

} // namespace Kvd::Features::Regions::GameplayStatistics::State
