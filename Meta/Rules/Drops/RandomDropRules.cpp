#include "Rules/Drops/RandomDropRules.h"

#include "Current/Drops.h"
#include "Records/CounterTasks.h"
#include "Records/Equipment.h"
#include "Rules/Drops/PityCounterRules.h"
#include "Rules/Drops/RandomizerRules.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::Drop::Rules {

namespace {

const MetaFeature<RandomDropRules> randomDropFeature;

} // namespace

RandomDropRules::RandomDropRules(PlayRules& rules) : _rules(rules), _trackers(rules.state) {
    rules.inventory.Add<SimpleDropRef>([&](const SimpleDropRef& drop, int64_t count, InventoryGiveReporter& reporter) {
        rules.inventory.Give(InventoryRewards(drop.item, drop.count).Multiply(count), reporter);
    });
    rules.inventory.Add<RandomDropCollectionRef>(std::bind_front(&RandomDropRules::Open, this));
    rules.inventory.Add<RandomRarityEquipmentDropRef>(std::bind_front(&RandomDropRules::GiveEquipment, this));
    rules.taskRules.Add<RandomDropCollectionGiveCountTaskRef>([this](const auto& task) {
        int64_t count = 0;
        for (const auto& box : task.randomDropCollectionRefs) count += GetTimesGiven(box);
        return count;
    });
}

void RandomDropRules::Open(const RandomDropCollectionRef& box, int64_t count, InventoryGiveReporter& reporter) {
    for (int64_t i = 0; i < count; i++) {
        InventoryRewards drawn;
        const int64_t draws = _rules.Get<RandomizerRules>().Range(box.minCount, box.maxCount + 1);
        for (int64_t draw = 0; draw < draws; draw++)
            if (const Ref<InventoryRef> item = Draw(box)) drawn._items.GetOrAdd(item)++;
        _rules.inventory.Give(drawn, reporter);
    }
    Tracked<RandomDropCollectionTrackerState> tracker =
        _trackers.GetOrAdd(&RandomDropCollectionTrackerState::randomDropCollectionRef, &box);
    tracker.Set(&RandomDropCollectionTrackerState::timesGiven, tracker->timesGiven + count);
}

Ref<InventoryRef> RandomDropRules::Draw(const RandomDropCollectionRef& box) {
    PityCounterRules& counters = _rules.Get<PityCounterRules>();
    List<Ref<InventoryRef>> sure;
    const auto ready =
        std::ranges::find_if(box.pityCounterRefs, [&](const auto& counter) { return counters.IsReady(*counter); });
    if (ready != box.pityCounterRefs.end())
        for (const Ref<InventoryRef> item : box.dropItems)
            if (MatchesAll(*item, (*ready)->matchers)) sure.Add(item);

    const auto weightOf = [&](Ref<InventoryRef> item) -> int64_t {
        const int32_t* weight = box.itemToWeight.Find(item);
        return weight ? *weight : 0;
    };
    const Ref<InventoryRef>* drawn =
        _rules.Get<RandomizerRules>().RollItem(sure.IsEmpty() ? box.dropItems : sure, weightOf);
    if (!drawn) return nullptr;
    for (const auto& counter : box.pityCounterRefs) counters.CountDrop(*counter, **drawn);
    return *drawn;
}

void RandomDropRules::GiveEquipment(
    const RandomRarityEquipmentDropRef& drop, int64_t count, InventoryGiveReporter& reporter) {
    for (int64_t i = 0; i < count; i++) {
        const auto* rarity = _rules.Get<RandomizerRules>().RollItem(
            drop.rarityToWeight, [](const auto& entry) -> int64_t { return entry.value; });
        if (!rarity) throw InvalidDataException(drop.id.id + " has no rarities.");
        const auto id = EquipmentInventoryRef::AssembleEquipmentInventoryRefId(drop.equipment, rarity->key, 0);
        _rules.inventory.Give({_rules.reference->Get<InventoryRef>(id), 1}, reporter);
    }
}

int64_t RandomDropRules::GetTimesGiven(Ref<RandomDropCollectionRef> box) const {
    return _trackers.GetOrDefault(&RandomDropCollectionTrackerState::randomDropCollectionRef, box).timesGiven;
}

} // namespace Kvd::Features::Drop::Rules
