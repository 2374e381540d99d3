#include "Equipment/EquipmentModel.h"

#include "Records/Equipment.h"

namespace Kvd::Features::Equipment::Model {

std::optional<EquipmentFusionDescriptor> EquipmentModel::TrySuggestFusion() const {
    List<EquipmentId> targets = rules.GetAll();
    std::ranges::stable_sort(targets, {}, [this](EquipmentId id) {
        return std::tuple(
            -rules.GetFusionStepRef(id)->rarity->sortingOrder, rules.IsEquipped(id), rules.GetUpgradeLevelIndex(id));
    });
    List<EquipmentId> components;
    for (const EquipmentId target : targets)
        if (rules.TryGetFusionComponentsFor(target, components))
            return EquipmentFusionDescriptor{target, std::move(components)};
    return {};
}

bool EquipmentModel::HasBetterEquipmentToWear() const {
    return std::ranges::any_of(rules.GetEquipmentSlots(), [this](EquipmentSlotId slot) {
        const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
        return (worn && rules.CanUpgradeLevel(*worn)) || CanReceiveUpgrade(slot);
    });
}

std::optional<EquipmentId> EquipmentModel::CanReceiveUpgrade(EquipmentSlotId slot) const {
    const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
    int32_t bestScore = worn ? rules.GetGearScoreWith(*worn) : -1;
    std::optional<EquipmentId> best;
    for (const EquipmentId id : rules.GetAll()) {
        if (id == worn || !rules.IsSlotForEquipment(slot, id)) continue;
        const int32_t score = rules.GetGearScoreWith(id);
        if (score <= bestScore) continue;
        best = id;
        bestScore = score;
    }
    return best;
}

EquipmentStat EquipmentModel::GetMaxLevelStat(EquipmentId id) const {
    return {rules.GetConfigRef()->statTypesRef->maxLevelShort, rules.GetItemRef(id), rules.GetFusionLevelIndex(id),
        rules.GetUpgradeLevelIndex(id)};
}

} // namespace Kvd::Features::Equipment::Model
