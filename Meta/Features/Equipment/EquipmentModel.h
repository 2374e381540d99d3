#pragma once
#include "Equipment/EquipmentRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Equipment::Model {

class EquipmentModel final : public FeatureModel<EquipmentRules, "equipment"> {
public:
    using FeatureModel::FeatureModel;

    // Returns a possible fusion, preferring rare, then unworn, then less upgraded targets.
    std::optional<EquipmentFusionDescriptor> TrySuggestFusion() const;
    // Returns whether a worn item can be upgraded, or an item is recommended for a slot.
    bool HasBetterEquipmentToWear() const;
    // Returns whether the slot is empty, or the item has a higher fusion level than the worn one without lowering the
    // gear score.
    bool IsRecommended(EquipmentId id, EquipmentSlotId slot) const;
    // Returns the best item for the slot when it is better than the worn one: of a higher fusion level, then of a
    // higher grade, then more upgraded. An item that would make the player weaker is not better.
    std::optional<EquipmentId> CanReceiveUpgrade(EquipmentSlotId slot) const;
    EquipmentStat GetMaxLevelStat(EquipmentId id) const;
    // Returns the upgrade level that UpgradeLevelWhilePossible would reach now, or the next one if none can be paid.
    int32_t GetAffordableLevelIndex(EquipmentId id) const;
    // Returns the sum of the prices from the item's upgrade level to a higher one.
    InventoryItemsPrice GetPriceUpToLevel(EquipmentId id, int32_t levelIndex) const;

    COMMAND(UpgradeLevel, equipmentId);
    COMMAND(UpgradeLevelWhilePossible, equipmentId);
    COMMAND(DowngradeLevel, equipmentId);
    COMMAND(Equip, equipmentId);
    COMMAND(UnEquip, equipmentId);
    COMMAND(CommitFusion, equipmentId, componentIds);
    COMMAND(RunAutoFusion);
    COMMAND(SetMaskVisibilityOnHeroModel, value);
    COMMAND(IncrementCheckEquipmentReminderCounter);

private:
    // Returns whether the gear score is lower with the item than with the worn one.
    bool WeakensOutfit(EquipmentId id, EquipmentSlotId slot) const;
    int32_t GetEquipmentScore(EquipmentId id) const;
};

} // namespace Kvd::Features::Equipment::Model

using Kvd::Features::Equipment::Model::EquipmentModel;
