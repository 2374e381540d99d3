#pragma once
#include "Records/Forward/Combat.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Revive::Rules {

// What it costs to come back to life in a run.
class ReviveRules {
public:
    explicit ReviveRules(PlayRules& rules) : _rules(rules) {}

    // Returns the price of the next revive, by how many were used already; none when that was all.
    static Ref<InventoryPriceRef> GetRevivePrice(Ref<ReviveRef> revive, int32_t usedCount);
    static Ref<StoreProductRef> GetReviveProduct(Ref<ReviveRef> revive, int32_t usedCount);

    void PurchaseRevive(Ref<ReviveRef> revive, int32_t usedCount);

private:
    PlayRules& _rules;
};

} // namespace Kvd::Features::Revive::Rules

using Kvd::Features::Revive::Rules::ReviveRules;
