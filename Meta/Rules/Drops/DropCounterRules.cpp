#include "Rules/Drops/DropCounterRules.h"

#include "Current/Drops.h"
#include "Records/Campaign.h"

namespace Kvd::Features::DropCounters::Rules {

namespace {

// Later rooms of the campaign have greater numbers.
int64_t PositionOf(const RegionRef& region, int32_t roomIndex) { return int64_t{region.orderN} * 65536 + roomIndex; }

bool IsSavedAfter(DropCounterSaveRule rule, GameResultStatus status) {
    switch (status) {
    case GameResultStatus::Win: return rule != DropCounterSaveRule::NotSaved;
    case GameResultStatus::Loose: return rule == DropCounterSaveRule::AlwaysSave;
    default: return false;
    }
}

} // namespace

DropCounters DropCounterRules::GetActiveCountersForRun(
    const RegionRef& region, int32_t roomIndex, GameplayType gameplayType) const {
    const int64_t position = PositionOf(region, roomIndex);
    DropCounters active;
    for (const Ref<DropCounterRef> counter : _rules.reference->GetAll<DropCounterRef>()) {
        const bool isOfType = static_cast<int32_t>(counter->gameplayType) & static_cast<int32_t>(gameplayType);
        if (!counter->enabled || !isOfType) continue;
        if (position < PositionOf(*counter->regionMin, counter->roomMin)) continue;
        if (position > PositionOf(*counter->regionMax, counter->roomMax)) continue;
        const DropCounterState& saved = _saved.GetOrDefault(&DropCounterState::dropCounterRef, counter);
        active.Add(counter, {saved.countToNextActivation, saved.activationCount});
    }
    return active;
}

void DropCounterRules::SaveCountersAfterGameplay(const DropCounters& counters, GameResultStatus status) {
    for (const auto& [counter, data] : counters) {
        if (!IsSavedAfter(counter->saveRule, status)) continue;
        Tracked<DropCounterState> saved = _saved.GetOrAdd(&DropCounterState::dropCounterRef, counter);
        saved.Set(&DropCounterState::countToNextActivation, data.countToNextActivation);
        saved.Set(&DropCounterState::activationCount, data.activationCount);
    }
}

} // namespace Kvd::Features::DropCounters::Rules
