#include "Rules/Drops/PityCounterRules.h"

#include "Current/Drops.h"
#include "Records/Equipment.h"

namespace Kvd::Features::Drop::Rules {

namespace {

bool Matches(const InventoryRef& item, const PityCounterMatcherBaseRef& matcher) {
    const auto* variant = dynamic_cast<const EquipmentInventoryRef*>(&item);
    if (const auto* graded = dynamic_cast<const EquipmentGradePityCounterMatcherRef*>(&matcher)) {
        const auto* equipment = variant ? variant->itemRef.Get() : dynamic_cast<const EquipmentItemRef*>(&item);
        return equipment && equipment->grade == graded->grade;
    }
    if (const auto* rare = dynamic_cast<const EquipmentRarityPityCounterMatcherRef*>(&matcher))
        return variant && variant->rarity == rare->rarity;
    const auto* exact = dynamic_cast<const InventoryItemPityCounterMatcherRef*>(&matcher);
    return exact && exact->itemRef.Get() == &item;
}

} // namespace

bool MatchesAll(const InventoryRef& item, const List<Ref<PityCounterMatcherBaseRef>>& matchers) {
    return std::ranges::all_of(matchers, [&](const auto& matcher) { return Matches(item, *matcher); });
}

bool PityCounterRules::IsReady(const PityCounterRef& counter) const {
    const Tracked<PityCounterState> row = _counters.Find(&PityCounterState::counterRef, &counter);
    const bool isLeft = counter.limit == 0 || !row || row->timesTriggered < counter.limit;
    return isLeft && GetCountLeft(counter) <= 1;
}

int32_t PityCounterRules::GetCountLeft(const PityCounterRef& counter) const {
    const Tracked<PityCounterState> row = _counters.Find(&PityCounterState::counterRef, &counter);
    return row ? row->countLeft : counter.pityCount;
}

void PityCounterRules::CountDrop(const PityCounterRef& counter, const InventoryRef& item) {
    const int32_t before = GetCountLeft(counter);
    Tracked<PityCounterState> row = _counters.GetOrAdd(&PityCounterState::counterRef, &counter);
    if (MatchesAll(item, counter.matchers)) {
        row.Set(&PityCounterState::countLeft, counter.pityCount);
        row.Set(&PityCounterState::timesTriggered, row->timesTriggered + 1);
    } else {
        row.Set(&PityCounterState::countLeft, std::max(before - 1, 1));
    }
}

} // namespace Kvd::Features::Drop::Rules
