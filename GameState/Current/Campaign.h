#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Rooms.h"
#include "Reference/WeakRef.h"

namespace Kvd::Feature::Regions::State {

struct RegionState {
    Ref<RegionRef> regionRef;
    int32_t progress = 0;     // the best so far
    int32_t rewardsIndex = 0; // of the region's rewards for the next run
    bool isUnlocked = false;
    int32_t runCount = 0;
};

struct CampaignActState {
    Ref<CampaignActRef> actRef;
    bool isFanfareShown = false;
    bool isUnlocked = false;
};

// A reward box that was opened.
struct CampaignActRewardBoxClaimedState {
    Ref<CampaignActRef> actRef;
    int32_t index = 0;
};

struct CampaignsState {
    Ref<RegionRef> selectedRegionRef; // on the campaign screen
    bool isDebugRegionRefIdVisible = false;
    int32_t completedCampaignRegionsCount = 0;
    int32_t totalRegionRunCount = 0;
};

} // namespace Kvd::Feature::Regions::State

namespace Kvd::Features::Regions::GameplayStatistics::State {

struct RegionConditionFinishedState {
    Ref<RegionRef> regionRef;
    int32_t finishedBitMask = 0; // a bit for each condition, by its index
};

struct RegionGameplayStatisticsState {
    WeakRef<RegionConditionRef> conditionRef;
    int32_t value = 0;
};

} // namespace Kvd::Features::Regions::GameplayStatistics::State
