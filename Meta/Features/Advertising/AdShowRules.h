#pragma once
#include "Advertising/AdPlacementRules.h"
#include "Current/Advertising.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Advertising::Rules {

// A snapshot of a show.
struct AdShowInfo {
    DateTime startTime;
    Ref<AdPlacementRef> placementRef;
    StorePendingRewardId pendingRewardId;
    bool isInterrupted = false;
};
DESCRIBED(AdShowInfo)

// The rewarded advert that is being shown, at most one at a time, and the count of finished ones.
class AdShowRules final : public IStartupRules {
public:
    explicit AdShowRules(PlayRules& rules);

    bool HasCurrentAdShow() const { return _shows.Count() > 0; }
    // Returns the shows that an earlier session left open.
    List<AdShowId> GetInterruptedAdShows() const { return IdsOf(_shows.Where(&AdShowState::isInterrupted, true)); }
    AdShowInfo GetAdShowInfo(AdShowId show) const;
    Ref<AdPlacementRef> GetPlacementRef(AdShowId show) const { return _shows.Get(show)->placementRef; }
    // Returns none for an unknown show.
    std::optional<StorePendingRewardId> GetPendingRewardId(AdShowId show) const;
    // Counts successful and skipped shows.
    int32_t GetAdShowCount() const { return _tracker->adShowCount; }
    DateTime GetLastAdShowTime() const { return _tracker->lastAdShowTime; }
    bool IsDebugMediators() const { return _tracker->isDebugMediators; }
    Ref<AdMediatorRef> GetAdMediatorRef() const;
    bool IsEnabledInGamePlay() const;
    // Is skip mode on, in which the player gets the rewards without watching?
    bool IsSkipEnabled() const;
    Ref<PersistentTokenRef> GetSkipModeTokenRef() const;

    // Begins or skips a show. Throws during another show, for a placement on cooldown, and in the wrong skip mode.
    AdShowId BeginAdShow(Ref<AdPlacementRef> placement, StorePendingRewardId pendingRewardId);
    void SkipAdShow(Ref<AdPlacementRef> placement);
    // Leaves the pending reward to the caller.
    AdShowInfo EndAdShow(AdShowId show, bool isSucceeded, std::optional<int64_t> revenueMicros);

    // The placements' cooldowns.
    const AdPlacementRules& placements;

private:
    void Start() override;

    const AdvertisingFeatureConfigRef& Config() const;
    void CheckCanShow(Ref<AdPlacementRef> placement) const;
    void CountShow(Ref<AdPlacementRef> placement);

    PlayRules& _rules;
    TrackedTable<AdShowState> _shows;
    Tracked<AdShowTrackerState> _tracker;
};

} // namespace Kvd::Advertising::Rules

using Kvd::Advertising::Rules::AdShowInfo;
using Kvd::Advertising::Rules::AdShowRules;
