#include "Advertising/InterstitialAdRules.h"

#include "Advertising/AdRevenueRules.h"
#include "Advertising/InterstitialAdModel.h"
#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Advertising::Rules {

using Placement = InterstitialPlacementState;

static const MetaFeature<InterstitialAdRules, InterstitialAdModel> interstitialAdFeature;

bool InterstitialAdRules::IsFeatureAvailable() const {
    const Ref<InterstitialAdFeatureConfigRef> config = _rules.configRef.interstitialAdFeatureConfigRefConfigRef;
    return config && _rules.conditionRules.IsMet(config->enableCondition);
}

std::optional<InterstitialAdId> InterstitialAdRules::GetTriggered() const {
    for (const auto& row : _placements.All())
        if (IsTriggered(row.id())) return row.id();
    return {};
}

bool InterstitialAdRules::IsOnCooldown(InterstitialAdId id) const {
    const auto& cooldown = _placements.Get(id)->cooldownTask;
    return cooldown && !_rules.taskRules.IsCompleted(cooldown);
}

bool InterstitialAdRules::IsTriggered(InterstitialAdId id) const {
    return _rules.taskRules.IsCompleted(_placements.Get(id)->triggerTask) && !IsOnCooldown(id);
}

void InterstitialAdRules::OnShowEnded(InterstitialAdId id, std::optional<int64_t> revenueMicros) {
    Reset(id);
    for (const auto& other : _placements.All())
        if (other.id() != id) Reset(other.id());
    Increase(_shows, &InterstitialAdShowState::showCount);
    _shows.Set(&InterstitialAdShowState::lastShowTime, _rules.utcTime());
    if (revenueMicros) _rules.Get<AdRevenueRules>().TrackRevenue(*revenueMicros);
}

void InterstitialAdRules::Reset(InterstitialAdId id) {
    Tracked<Placement> row = _placements.Get(id);
    row.Set(&Placement::cooldownTask, _rules.taskRules.Start(row->placementRef->cooldownTask));
    row.Set(&Placement::shouldRestartTriggerTaskOnCooldown, true);
}

void InterstitialAdRules::Start() {
    for (const auto& row : _placements.All())
        if (row->placementRef->resetTriggerOnGameStart) _placements.Remove(row.id());
}

void InterstitialAdRules::Update() {
    if (!IsFeatureAvailable()) return;
    for (const Ref<InterstitialPlacementRef> placement : _rules.reference->GetAll<InterstitialPlacementRef>()) {
        Tracked<Placement> row = _placements.GetOrAdd(&Placement::placementRef, placement);
        if (row->triggerTask && (!row->shouldRestartTriggerTaskOnCooldown || IsOnCooldown(row.id()))) continue;
        row.Set(&Placement::shouldRestartTriggerTaskOnCooldown, false);
        row.Set(&Placement::triggerTask, _rules.taskRules.Start(placement->triggerTask));
    }
}

} // namespace Kvd::Advertising::Rules
