#pragma once
#include "Equipment/EquipmentRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Equipment::Model {

class EquipmentModel final : public FeatureModel<EquipmentRules, "equipment"> {
public:
    using FeatureModel::FeatureModel;

    // Returns a possible fusion, preferring rare, then unworn, then less upgraded targets.
    std::optional<EquipmentFusionDescriptor> TrySuggestFusion() const;
    // Returns whether a worn item can be upgraded, or a slot receive a better one.
    bool HasBetterEquipmentToWear() const;
    // Returns the item for the slot that gives the highest gear score, when that is higher than now.
    std::optional<EquipmentId> CanReceiveUpgrade(EquipmentSlotId slot) const;
    EquipmentStat GetMaxLevelStat(EquipmentId id) const;

    COMMAND(UpgradeLevel, equipmentId);
    COMMAND(UpgradeLevelWhilePossible, equipmentId);
    COMMAND(DowngradeLevel, equipmentId);
    COMMAND(Equip, equipmentId);
    COMMAND(UnEquip, equipmentId);
    COMMAND(CommitFusion, equipmentId, componentIds);
    COMMAND(RunAutoFusion);
    COMMAND(SetMaskVisibilityOnHeroModel, value);
    COMMAND(IncrementCheckEquipmentReminderCounter);
};

} // namespace Kvd::Features::Equipment::Model

using Kvd::Features::Equipment::Model::EquipmentModel;
