#include "Current/InventoryReports.h"

#include "Records/Inventory.h"
#include "Types/Describe.h"

namespace Kvd::Inventory::Rules {

namespace {

// As large as it can be when it does not fit.
int64_t Sum(int64_t a, int64_t b) {
    int64_t sum = 0;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return a < 0 ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max();
}

void Merge(EntityCounts& into, const EntityCounts& counts) {
    for (const auto& [item, count] : counts) {
        int64_t& total = into.GetOrAdd(item);
        total = Sum(total, count);
    }
}

} // namespace

void InventoryGiveInfo::WillBeSubstituted(const InventoryGiveReport& substitution) {
    for (const InventoryGiveInfo& info : substitution.infos) Merge(appliedItems, info.appliedItems);
    isSubstituted = true;
}

void InventoryGiveReport::Add(InventoryGiveInfo info) {
    hasSubstitutedItems |= info.isSubstituted;
    infos.Add(std::move(info));
}

void InventoryGiveReport::Add(InventoryGiveReport other) {
    for (InventoryGiveInfo& info : other.infos) Add(std::move(info));
}

EntityCounts InventoryGiveReport::AccumulateItems() const {
    EntityCounts items;
    for (const InventoryGiveInfo& info : infos) Merge(items, info.appliedItems);
    return items;
}

InventoryRewards InventoryGiveReport::ToInventoryRewards() const {
    InventoryRewards rewards;
    for (const auto& [record, count] : AccumulateItems()) {
        const Ref<InventoryRef> item = record.As<InventoryRef>();
        if (!item) throw InvalidCastException(ToText(*record) + " can't be owned.");
        rewards._items.Add(item, count);
    }
    return rewards;
}

void InventoryTakeReport::NotEnough(Ref<EntityRef> item, int64_t count) {
    int64_t& missing = _missing.GetOrAdd(item->id);
    missing = Sum(missing, count);
}

DESCRIBE(InventoryGiveInfo, FIELDS(originalEntityRef, originalCount, appliedItems, isSubstituted))
DESCRIBE(InventoryGiveReport, FIELDS(infos, hasSubstitutedItems))

} // namespace Kvd::Inventory::Rules
