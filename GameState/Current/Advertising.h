#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Advertising::Rules {

enum class AdPlacementStatus : int32_t { Ready, UseCooldown };
DESCRIBED(AdPlacementStatus)

struct AdPlacementState {
    Ref<AdPlacementRef> adPlacementRef;
    AdPlacementStatus status{};
    std::shared_ptr<Task> useCooldownTask;
};

// An advert that was begun.
struct AdShowState {
    DateTime startTime;
    Ref<AdPlacementRef> placementRef;
    StorePendingRewardId pendingRewardId;
    bool isInterrupted = false; // a new session began meanwhile
};

struct AdShowTrackerState {
    int32_t adShowCount = 0;
    DateTime lastAdShowTime;
    bool isDebugMediators = false;
};

} // namespace Kvd::Advertising::Rules

namespace Kvd::Features::Advertising::State {

struct AdRevenueState {
    int32_t revenueTrackCounter = 0;
    int64_t intermediateAccumulatedRevenueMicros = 0;
};

} // namespace Kvd::Features::Advertising::State

namespace Kvd::Features::Advertising::Scripts::Rules {

struct InterstitialPlacementState {
    Ref<InterstitialPlacementRef> placementRef;
    std::shared_ptr<Task> triggerTask;
    std::shared_ptr<Task> cooldownTask;
    bool shouldRestartTriggerTaskOnCooldown = false;
};

} // namespace Kvd::Features::Advertising::Scripts::Rules

namespace Kvd::Advertising::Rules {

struct InterstitialAdShowState {
    DateTime lastShowTime;
    int32_t showCount = 0;
};

} // namespace Kvd::Advertising::Rules

namespace Kvd::CurrencyForAds::State {

struct CurrencyForAdsState {
    int32_t adsCountAtStart = 0;
    std::shared_ptr<InventoryRewards> rewards;
};

} // namespace Kvd::CurrencyForAds::State
