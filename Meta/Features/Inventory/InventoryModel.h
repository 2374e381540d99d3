#pragma once
#include "Rules/MetaModel.h"
#include "Rules/PlayRules.h"

namespace Kvd::Inventory::Model {

// The queries of screens about prices and rewards.
class InventoryModel {
public:
    explicit InventoryModel(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)), _rules(_meta->rules) {}

    bool CanTake(const InventoryItemsPrice& price) const { return _rules.inventory.CanTake(price); }
    bool CanTake(const InventoryItemCountPair& pair) const { return _rules.inventory.CanTake(pair.item, pair.count); }
    void FillDetailedTakeReport(const InventoryItemsPrice& price, InventoryTakeReport& report) const {
        _rules.inventory.FillDetailedTakeReport(price, report);
    }
    static bool IsFree(const InventoryItemsPrice& price);

    // Returns whether giving `source` can put `item` into the player's hands.
    bool CanDropFrom(const InventoryRewards& source, Ref<InventoryRef> item) const;
    bool CanDropFrom(Ref<InventoryRef> source, Ref<InventoryRef> item) const;
    // Returns the reward with each formula replaced by the items that it gives now.
    InventoryRewards EvaluateReward(const InventoryRewards& reward) const;

private:
    bool CanDropFromRareWeapon(const RareWeaponRewardRef& source, Ref<InventoryRef> item) const;

    std::shared_ptr<MetaModel> _meta;
    PlayRules& _rules;
    mutable int32_t _depth = 0;
};

} // namespace Kvd::Inventory::Model

using Kvd::Inventory::Model::InventoryModel;
