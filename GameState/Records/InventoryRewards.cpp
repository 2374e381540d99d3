/*
 * Implements rewards and prices, two wrappers around a map from item to count. Both copy the
 * entries they are given, and both hand them out as pairs through one helper. The factories for
 * one item drop counts below 1, while the constructors from 64-bit maps keep them, so callers
 * can't assume that each stored count is positive.
 */
#include "Records/InventoryRewards.h"

#include "Types/Describe.h"

namespace Kvd::Inventory::Reference {

namespace {

List<InventoryItemCountPair> Pairs(const InventoryItems& items) {
    List<InventoryItemCountPair> pairs;
    for (const auto& [item, count] : items) pairs.Add({item, count});
    return pairs;
}

// Multiplies without overflow: a product that doesn't fit becomes the limit on its side. 5 * 10^18
// times 2 gives the largest int64_t, and -5 * 10^18 times 2 the smallest. A factor of 0 can't
// overflow, so comparing the signs is enough.
int64_t Product(int64_t count, int64_t times) {
    int64_t product = 0;
    if (!__builtin_mul_overflow(count, times, &product)) return product;
    return (count < 0) == (times < 0) ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

} // namespace

const InventoryRewards InventoryRewards::Empty;
const InventoryItemsPrice InventoryItemsPrice::Empty;

InventoryRewards::InventoryRewards(Ref<InventoryRef> item, int64_t count) {
    if (count > 0) _items.Add(item, count);
}

// Clone comes through here, so zero and negative counts have to survive.
InventoryRewards::InventoryRewards(const InventoryItems& items) {
    for (const auto& [item, count] : items) _items.Add(item, count);
}

InventoryRewards::InventoryRewards(const Map<Ref<InventoryRef>, int32_t>& items) {
    for (const auto& [item, count] : items)
        if (count > 0) _items.Add(item, count);
}

List<InventoryItemCountPair> InventoryRewards::GetItems() const { return Pairs(_items); }

int64_t InventoryRewards::GetAmount(Ref<InventoryRef> item) const {
    const int64_t* count = _items.Find(item);
    return count ? *count : 0;
}

// Entries are added without a check of the count: times 0 leaves every item in place with a count
// of 0, and Count() stays the same.
InventoryRewards InventoryRewards::Multiply(int64_t times) const {
    InventoryRewards product;
    for (const auto& [item, count] : _items) product._items.Add(item, Product(count, times));
    return product;
}

// The parameter hides the member of the same name, hence this->items.
InventoryItemsPrice::InventoryItemsPrice(const InventoryItems& items) {
    for (const auto& [item, count] : items) this->items.Add(item, count);
}

InventoryItemsPrice InventoryItemsPrice::Create(Ref<InventoryRef> item, int64_t count) {
    InventoryItemsPrice price;
    if (count > 0) price.items.Add(item, count);
    return price;
}

List<InventoryItemCountPair> InventoryItemsPrice::GetItems() const { return Pairs(items); }

// Count is listed as a property because it is computed from _items and not stored.
DESCRIBE(InventoryItemCountPair, FIELDS(item, count))
DESCRIBE(InventoryRewards, FIELDS(_items) PROPERTIES(Count))
DESCRIBE(InventoryItemsPrice, FIELDS(items))

} // namespace Kvd::Inventory::Reference
