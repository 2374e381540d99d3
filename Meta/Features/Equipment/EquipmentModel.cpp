/*
 * Answers advisory questions about equipment: what to fuse, what to wear and how far an upgrade
 * can be paid. The methods read from the rules and change nothing. Suggestions for a slot combine
 * a ranking of the single item with `WeakensOutfit`, which compares whole outfits.
 */
#include "Equipment/EquipmentModel.h"

#include "Records/Equipment.h"

namespace Kvd::Features::Equipment::Model {

std::optional<EquipmentFusionDescriptor> EquipmentModel::TrySuggestFusion() const {
    List<EquipmentId> targets = rules.GetAll();
    // Tuples compare from left to right and false sorts before true, so rarity decides first, then
    // unworn before worn, then the lower upgrade level. Full ties keep the order of `GetAll`.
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
        if (worn && rules.CanUpgradeLevel(*worn)) return true;
        return std::ranges::any_of(rules.GetAll(), [&](EquipmentId id) { return IsRecommended(id, slot); });
    });
}

bool EquipmentModel::IsRecommended(EquipmentId id, EquipmentSlotId slot) const {
    if (!rules.IsSlotForEquipment(slot, id)) return false;
    const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
    // The worn item is never recommended for its own slot, since its fusion level isn't higher
    // than itself.
    return !worn || (rules.GetFusionLevelIndex(id) > rules.GetFusionLevelIndex(*worn) && !WeakensOutfit(id, slot));
}

std::optional<EquipmentId> EquipmentModel::CanReceiveUpgrade(EquipmentSlotId slot) const {
    const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
    // -1 lets an item with a score of 0 win an empty slot.
    int32_t bestScore = worn ? GetEquipmentScore(*worn) : -1;
    std::optional<EquipmentId> best;
    for (const EquipmentId id : rules.GetAll()) {
        const int32_t score = GetEquipmentScore(id);
        // The strict comparison keeps the first of equal items and rules out the worn one. The
        // outfit check comes last because it sums up two whole outfits.
        if (score <= bestScore || !rules.IsSlotForEquipment(slot, id) || WeakensOutfit(id, slot)) continue;
        best = id;
        bestScore = score;
    }
    return best;
}

EquipmentStat EquipmentModel::GetMaxLevelStat(EquipmentId id) const {
    return {rules.GetConfigRef()->statTypesRef->maxLevelShort, rules.GetItemRef(id), rules.GetFusionLevelIndex(id),
        rules.GetUpgradeLevelIndex(id)};
}

int32_t EquipmentModel::GetAffordableLevelIndex(EquipmentId id) const {
    const int32_t maxLevel = rules.GetMaxUpgradeLevelIndex(id);
    // The next level is returned even if it can't be paid. Further levels are tested by their
    // total price: from level 4 with step prices of 100, 120 and 150 and 250 in hand, 220 reaches
    // level 6 and 370 is too much.
    int32_t level = std::min(rules.GetUpgradeLevelIndex(id) + 1, maxLevel);
    while (level < maxLevel && meta.rules.inventory.CanTake(GetPriceUpToLevel(id, level + 1))) level++;
    return level;
}

// The step at index n holds the price from level n to n + 1. A target level at or below the
// current one gives an empty price.
InventoryItemsPrice EquipmentModel::GetPriceUpToLevel(EquipmentId id, int32_t levelIndex) const {
    InventoryItemsPrice sum;
    for (int32_t level = rules.GetUpgradeLevelIndex(id); level < levelIndex; level++)
        for (const auto& [item, count] : ClampedAt(rules.GetItemRef(id)->upgradeSteps, level)->price.items)
            sum.items.GetOrAdd(item) += count;
    return sum;
}

bool EquipmentModel::WeakensOutfit(EquipmentId id, EquipmentSlotId slot) const {
    const std::optional<EquipmentId> worn = rules.GetSlotContent(slot);
    return worn && rules.GetGearScoreWith(id) < rules.GetGearScoreWith(*worn);
}

int32_t EquipmentModel::GetEquipmentScore(EquipmentId id) const {
    const Ref<EquipmentItemGradeRef> grade = rules.GetItemRef(id)->grade;
    // Fusion level 2, grade order 3 and upgrade level 15 give 20315. The fields keep their
    // priority as long as grade orders and upgrade levels stay below 100. An item without a grade
    // counts as order 0.
    return rules.GetFusionLevelIndex(id) * 10000 + (grade ? grade->sortingOrder * 100 : 0) +
           rules.GetUpgradeLevelIndex(id);
}

} // namespace Kvd::Features::Equipment::Model
