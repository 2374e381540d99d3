#pragma once
#include "Records/Forward/Items.h"

namespace Kvd::Inventory::Reference {

using InventoryItems = Map<Ref<InventoryRef>, int64_t>;

// An item and how many of it.
struct InventoryItemCountPair {
    Ref<InventoryRef> item;
    int64_t count = 0;

    friend bool operator==(const InventoryItemCountPair&, const InventoryItemCountPair&) = default;
    uint32_t Hash() const { return HashCombine(item.Hash(), HashNumber(count)); }
};
DESCRIBED(InventoryItemCountPair)

// What is given, in the order in which it is shown.
struct InventoryRewards {
    InventoryItems _items;

    static const InventoryRewards Empty;

    InventoryRewards() = default;
    // Makes a reward of one item; it is empty when the count is less than 1.
    InventoryRewards(Ref<InventoryRef> item, int64_t count);
    // Counts below 1 stay when they come as 64 bits, and are left out when they come as 32.
    explicit InventoryRewards(const InventoryItems& items);
    explicit InventoryRewards(const Map<Ref<InventoryRef>, int32_t>& items);

    InventoryRewards Clone() const { return InventoryRewards(_items); }

    const InventoryItems& AsDictionary() const { return _items; }
    List<InventoryItemCountPair> GetItems() const;
    int32_t Count() const { return _items.Count(); }
    bool Contains(Ref<InventoryRef> item) const { return _items.Contains(item); }
    // Returns the count of the item; 0 when there is none.
    int64_t GetAmount(Ref<InventoryRef> item) const;
    // Multiplies each count; one that would be too large becomes the largest.
    InventoryRewards Multiply(int64_t times) const;
};
DESCRIBED(InventoryRewards)

// What is taken.
struct InventoryItemsPrice {
    InventoryItems items;

    static const InventoryItemsPrice Empty;

    InventoryItemsPrice() = default;
    explicit InventoryItemsPrice(const InventoryItems& items);

    // Makes a price of one item; it is empty when the count is less than 1.
    static InventoryItemsPrice Create(Ref<InventoryRef> item, int64_t count);

    InventoryItemsPrice Clone() const { return InventoryItemsPrice(items); }

    List<InventoryItemCountPair> GetItems() const;
    int32_t Count() const { return items.Count(); }
};
DESCRIBED(InventoryItemsPrice)

} // namespace Kvd::Inventory::Reference

using Kvd::Inventory::Reference::InventoryItemCountPair;
using Kvd::Inventory::Reference::InventoryItemsPrice;
using Kvd::Inventory::Reference::InventoryRewards;
