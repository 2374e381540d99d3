#pragma once
#include "Equipment/EquipmentRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Equipment::Model {

class EquipmentModel final : public FeatureModel<EquipmentRules, "equipment"> {
public:
    using FeatureModel::FeatureModel;

    // Returns a possible fusion, preferring rare, then unworn, then less upgraded targets.
    std::optional<EquipmentFusionDescriptor> TrySuggestFusion() const;
    // Returns whether a slot can be filled, a worn item upgraded, or replaced by one of a higher fusion level.
    bool HasBetterEquipmentToWear() const;
    // Returns the best item for the slot when it is better than the worn one.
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

private:
    int32_t GetEquipmentScore(EquipmentId id) const;
};

} // namespace Kvd::Features::Equipment::Model

using Kvd::Features::Equipment::Model::EquipmentModel;
