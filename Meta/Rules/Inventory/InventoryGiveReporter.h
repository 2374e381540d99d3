#pragma once
#include "Current/InventoryReports.h"

namespace Kvd::Inventory::Rules {

// Records what a grant really gives. Each storage reports to it what it has added.
class InventoryGiveReporter {
public:
    void WillGive(Ref<EntityRef> item, int64_t count);
    void WillTake(Ref<EntityRef> item, int64_t count) { WillGive(item, -count); }
    // Something else was given for what the player has already.
    void WillBeSubstituted(const InventoryGiveReport& substitution);

    // Everything that is given between these two belongs to this item.
    void Push(Ref<InventoryRef> item, int64_t count);
    void Pop();

    // An error while something is being given.
    InventoryGiveReport GetReport();

private:
    InventoryGiveInfo& Current();

    List<InventoryGiveInfo> _open;
    InventoryGiveReport _report;
};

} // namespace Kvd::Inventory::Rules

using Kvd::Inventory::Rules::InventoryGiveReporter;
