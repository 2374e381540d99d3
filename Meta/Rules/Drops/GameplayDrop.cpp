#include "Rules/Drops/GameplayDrop.h"

#include "Types/Describe.h"

namespace Kvd::Features::DropCounters {

DESCRIBE(DropCounterData, FIELDS(countToNextActivation, activationCount))

void GameplayDrop::SetCounters(const DropCounters& counters) {
    _counters.Clear();
    EnsureCounters(counters);
}

void GameplayDrop::EnsureCounters(const DropCounters& counters) {
    for (const auto& [counter, data] : counters) {
        if (_counters.Contains(counter)) continue;
        DropCounterData& own = _counters.Add(counter, data);
        if (own == DropCounterData()) own.countToNextActivation = DrawStart(*counter);
    }
}

const List<DroppedItem>& GameplayDrop::TriggerCounters(
    const EntityRefId& triggerId, const ItemWeight& itemWeight, const TriggerWeight& triggerWeight) {
    _dropped.Clear();
    for (auto& [counter, data] : _counters) {
        const Decimal* weight = counter->triggersPreset->triggerWeights.Find(triggerId);
        const bool isUsedUp = counter->activationCount > 0 && data.activationCount >= counter->activationCount;
        if (!weight || *weight == 0 || isUsedUp) continue;

        data.countToNextActivation =
            data.countToNextActivation - (triggerWeight ? triggerWeight(counter, *weight) : *weight);
        if (data.countToNextActivation > 0) continue;
        const int32_t before = _dropped.Count();
        Drop(*counter, itemWeight);
        const bool hasDropped = _dropped.Count() > before;
        // What this trigger was worth beyond the end counts for the next activation.
        data.countToNextActivation = hasDropped ? DrawStart(*counter) + data.countToNextActivation : Decimal();
        data.activationCount += hasDropped;
    }
    for (const auto& [item, count] : _dropped)
        if (item->saveRule != Portable::Reference::Gameplay::DropCounters::DropItemSaveRule::NotSaved)
            _summary.GetOrAdd(item) += count;
    return _dropped;
}

Decimal GameplayDrop::DrawStart(const DropCounterRef& counter) {
    return _random.NextInRange(counter.startingValueMin, counter.startingValueMax);
}

void GameplayDrop::Drop(const DropCounterRef& counter, const ItemWeight& itemWeight) {
    const int32_t rolls = _random.NextInRange(counter.rollQuantityMin, counter.rollQuantityMax);
    for (int32_t i = 0; i < rolls; i++)
        if (const Ref<DropItemRef> item = Roll(counter, itemWeight)) _dropped.Add({item, counter.rewardQuantity});
}

Ref<DropItemRef> GameplayDrop::Roll(const DropCounterRef& counter, const ItemWeight& itemWeight) {
    const auto weightOf = [&](int32_t i) {
        return itemWeight ? itemWeight(counter.parsedRewards[i], counter.rewardWeights[i]) : counter.rewardWeights[i];
    };
    Decimal total;
    for (int32_t i = 0; i < counter.parsedRewards.Count(); i++) total = total + weightOf(i);
    if (total <= 0) return nullptr;
    // Below the total.
    Decimal rest = total * _random.Next() / std::numeric_limits<int32_t>::max();
    for (int32_t i = 0; i < counter.parsedRewards.Count(); i++) {
        rest = rest - weightOf(i);
        if (rest < 0) return counter.parsedRewards[i];
    }
    return nullptr;
}

} // namespace Kvd::Features::DropCounters
