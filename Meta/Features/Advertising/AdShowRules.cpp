#include "Advertising/AdShowRules.h"

#include "Advertising/AdRevenueRules.h"
#include "Advertising/AdShowServerProtocol.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Records/Advertising.h"
#include "Records/CounterTasks.h"
#include "Records/GameConfig.h"
#include "Records/Inventory.h"
#include "Records/PlayerConditions.h"
#include "Rules/MetaFeature.h"
#include "Rules/PartnerRules.h"

namespace Kvd::Advertising::Rules {

DESCRIBE(AdShowInfo, FIELDS(startTime, placementRef, pendingRewardId, isInterrupted))

static const MetaFeature<AdShowRules, AdShowServerProtocol> adShowFeature;

AdShowRules::AdShowRules(PlayRules& rules)
    : placements(rules.Get<AdPlacementRules>()), _rules(rules), _shows(rules.state), _tracker(rules.state) {
    rules.taskRules.Add<WatchAdsTaskRef>([this](const auto&) { return GetAdShowCount(); });
    rules.conditionRules.Add<AdMediatorConditionRef>(
        [this](const auto& condition) { return condition.adMediatorRefs.Contains(GetAdMediatorRef()); });
    rules.conditionRules.Add<TimeFromLastAdShowConditionRef>([this](const auto&) {
        return _rules.utcTime() - _rules.BegunAt(std::max(GetLastAdShowTime(), DateTime::UnixEpoch));
    }, &TimeFromLastAdShowConditionRef::timeFromLastAd);
}

const AdvertisingFeatureConfigRef& AdShowRules::Config() const { return *_rules.configRef.advertisingFeatureConfig; }

AdShowInfo AdShowRules::GetAdShowInfo(AdShowId show) const {
    const auto row = _shows.Get(show);
    return {row->startTime, row->placementRef, row->pendingRewardId, row->isInterrupted};
}

std::optional<StorePendingRewardId> AdShowRules::GetPendingRewardId(AdShowId show) const {
    const auto row = _shows.Find(show);
    return row ? std::optional(row->pendingRewardId) : std::nullopt;
}

Ref<AdMediatorRef> AdShowRules::GetAdMediatorRef() const {
    const auto& mediators = IsDebugMediators() ? Config().debugMediatorRefs : Config().mediatorRefs;
    const Ref<AdMediatorRef>* mediator = mediators.Find(_rules.Get<PartnerRules>().GetCurrentPartner());
    return mediator ? *mediator : Config().defaultMediatorRef;
}

bool AdShowRules::IsEnabledInGamePlay() const {
    return _rules.conditionRules.IsMet(Config().enabledInGamePlayConditionRef);
}
bool AdShowRules::IsSkipEnabled() const { return _rules.Get<PersistentTokenRules>().IsActive(GetSkipModeTokenRef()); }
Ref<PersistentTokenRef> AdShowRules::GetSkipModeTokenRef() const { return Config().skipModeTokenRef; }

void AdShowRules::CheckCanShow(Ref<AdPlacementRef> placement) const {
    if (HasCurrentAdShow()) throw InvalidOperationException("Another ad is in progress.");
    if (placements.GetAdPlacementStatus(placement) != AdPlacementStatus::Ready)
        throw InvalidOperationException("Placement is not ready.");
}

AdShowId AdShowRules::BeginAdShow(Ref<AdPlacementRef> placement, StorePendingRewardId pendingRewardId) {
    CheckCanShow(placement);
    if (IsSkipEnabled()) throw InvalidOperationException("Cannot use BeginAdShow when skip mode is enabled.");
    Tracked<AdShowState> row = _shows.Add();
    row.Set(&AdShowState::startTime, _rules.utcTime());
    row.Set(&AdShowState::placementRef, placement);
    row.Set(&AdShowState::pendingRewardId, pendingRewardId);
    return row.id();
}

void AdShowRules::SkipAdShow(Ref<AdPlacementRef> placement) {
    CheckCanShow(placement);
    if (!IsSkipEnabled()) throw InvalidOperationException("Skip mode is disabled.");
    CountShow(placement);
}

AdShowInfo AdShowRules::EndAdShow(AdShowId show, bool isSucceeded, std::optional<int64_t> revenueMicros) {
    const AdShowInfo info = GetAdShowInfo(show);
    _shows.Remove(show);
    if (!isSucceeded) return info;
    _tracker.Set(&AdShowTrackerState::lastAdShowTime, _rules.utcTime());
    CountShow(info.placementRef);
    if (revenueMicros) _rules.Get<AdRevenueRules>().TrackRevenue(*revenueMicros);
    return info;
}

// The count comes first: a cooldown task that counts adverts must not count this one.
void AdShowRules::CountShow(Ref<AdPlacementRef> placement) {
    Increase(_tracker, &AdShowTrackerState::adShowCount);
    _rules.Get<AdPlacementRules>().SetCooldown(placement);
}

void AdShowRules::Start() {
    for (Tracked<AdShowState> row : _shows.All()) row.Set(&AdShowState::isInterrupted, true);
}

} // namespace Kvd::Advertising::Rules
