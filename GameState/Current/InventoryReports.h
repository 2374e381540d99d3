#pragma once
#include "Current/Forward.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Inventory::Rules {

using EntityCounts = Map<Ref<EntityRef>, int64_t>;

// One thing that was asked for, and what the inventory really got for it; what it lost counts below 0.
struct InventoryGiveInfo {
    Ref<EntityRef> originalEntityRef;
    int64_t originalCount = 0;
    EntityCounts appliedItems;
    bool isSubstituted = false;

    // Something else was given instead.
    void WillBeSubstituted(const InventoryGiveReport& substitution);
};
DESCRIBED(InventoryGiveInfo)

// What was given, in the order in which it was done.
struct InventoryGiveReport {
    List<InventoryGiveInfo> infos;
    bool hasSubstitutedItems = false;

    bool IsEmpty() const { return infos.IsEmpty(); }
    void Add(InventoryGiveInfo info);
    void Add(InventoryGiveReport other);

    // How much of each record came in all.
    EntityCounts AccumulateItems() const;
    InventoryRewards ToInventoryRewards() const;
};

// What is missing for a price.
class InventoryTakeReport {
public:
    const Map<EntityRefId, int64_t>& missingItems() const { return _missing; }
    // Does the price have items that can't be taken at all?
    bool unsupportedItems() const { return _unsupported; }
    bool canAfford() const { return _missing.IsEmpty() && !_unsupported; }

    void NotEnough(Ref<EntityRef> item, int64_t count);
    void NotSupported() { _unsupported = true; }

private:
    Map<EntityRefId, int64_t> _missing;
    bool _unsupported = false;
};

} // namespace Kvd::Inventory::Rules

using Kvd::Inventory::Rules::EntityCounts;
using Kvd::Inventory::Rules::InventoryGiveInfo;
using Kvd::Inventory::Rules::InventoryTakeReport;
