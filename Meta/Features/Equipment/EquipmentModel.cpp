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
    const List<EquipmentId> items = rules.GetAll();
    return std::ranges::any_of(rules.GetEquipmentSlots(), [&](EquipmentSlotId slot) {
        const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
        if (worn && rules.CanUpgradeLevel(*worn)) return true;
        return std::ranges::any_of(items, [&](EquipmentId id) {
            return rules.IsSlotForEquipment(slot, id) &&
                   (!worn || rules.GetFusionLevelIndex(id) > rules.GetFusionLevelIndex(*worn));
        });
    });
}

std::optional<EquipmentId> EquipmentModel::CanReceiveUpgrade(EquipmentSlotId slot) const {
    const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
    int32_t bestScore = worn ? GetEquipmentScore(*worn) : -1;
    std::optional<EquipmentId> best;
    for (const EquipmentId id : rules.GetAll())
        if (rules.IsSlotForEquipment(slot, id) && GetEquipmentScore(id) > bestScore) {
            best = id;
            bestScore = GetEquipmentScore(id);
        }
    return best;
}

EquipmentStat EquipmentModel::GetMaxLevelStat(EquipmentId id) const {
    return {rules.GetConfigRef()->statTypesRef->maxLevelShort, rules.GetItemRef(id), rules.GetFusionLevelIndex(id),
        rules.GetUpgradeLevelIndex(id)};
}

int32_t EquipmentModel::GetEquipmentScore(EquipmentId id) const {
    const Ref<EquipmentItemGradeRef> grade = rules.GetItemRef(id)->grade;
    return rules.GetFusionLevelIndex(id) * 10000 + (grade ? grade->sortingOrder * 100 : 0) +
           rules.GetUpgradeLevelIndex(id);
}

} // namespace Kvd::Features::Equipment::Model
