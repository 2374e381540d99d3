#pragma once
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Inventory::Rules::InventoryUtils {

// How much of a gift fits below the limit; below 1 when there is no room.
constexpr int64_t ClampGiveAmount(int64_t currentCount, int64_t deltaCount, int64_t limit) {
    return std::min(deltaCount, limit - currentCount);
}

// Adds the counts of each item.
void MergeInto(const Reference::InventoryItems& source, Reference::InventoryItems& target);

// How rare an item is: more stars are rarer. Those that say nothing about it come after all others.
int32_t EvaluateRarityStars(Ref<InventoryRef> item);
// Compares by rarity: the result is below 0 when the first is less rare.
int32_t Compare(Ref<InventoryRef> a, Ref<InventoryRef> b);

} // namespace Kvd::Inventory::Rules::InventoryUtils

namespace InventoryUtils = Kvd::Inventory::Rules::InventoryUtils;
