/*
 * Searches the player's equipment and heroes through the rules and stores the find in fields that
 * DESCRIBE lists. Each Run does its whole search in one call and returns whether it found
 * something. The searches differ in how they order the candidates: by a rank of six numbers, by
 * fusion level, by the model's own suggestion, by pairs within a category, or simply by the order
 * of the heroes.
 */
#include "Records/Equipment.h"
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

// Actions that choose the item or the hero for a lesson. They fail when there is none.
namespace Kvd::Tutorial::BehaviourTree {

DESCRIBE(BtTutorialFusionSuggestionData)

namespace {

// The best item that would improve a slot.
struct BtTutorialCacheBetterEquipment final : InstantAction {
    std::optional<EquipmentId> betterEquipment;

    bool Run() override {
        // Clears the find of an earlier run, which would otherwise compete with the items of this
        // one.
        betterEquipment.reset();
        for (const EquipmentSlotId slot : equipment().GetEquipmentSlots())
            if (const auto item = game().equipmentModel->CanReceiveUpgrade(slot))
                if (!betterEquipment || Rank(*item) > Rank(*betterEquipment)) betterEquipment = item;
        return betterEquipment.has_value();
    }

private:
    // Arrays compare from the front, so a later number counts only when all before it are equal:
    // {3, 1, 0, 0, 0, 0} beats {2, 9, 9, 9, 9, 9}. An equal rank doesn't replace the item found
    // first.
    std::array<int32_t, 6> Rank(EquipmentId id) const {
        const EquipmentItemRef& item = *equipment().GetItemRef(id);
        return {equipment().GetFusionStepRef(id)->rarity->sortingOrder, item.grade->sortingOrder,
            equipment().GetFusionLevelIndex(id), item.category->sortingOrder, item.sortingOrder,
            equipment().GetUpgradeLevelIndex(id)};
    }
};
DESCRIBE(BtTutorialCacheBetterEquipment, BASE(ActionTask) FIELDS(betterEquipment))

// The rarest item that can be upgraded now, with its present upgrade level.
struct BtTutorialCacheUpgradableEquipment final : InstantAction {
    std::optional<EquipmentId> upgradeEquipmentId;
    // Holds the upgrade level index, not the grade that belongs to the item's record; -1 stands
    // for no item.
    int32_t equipmentItemGrade = -1;

    bool Run() override {
        std::optional<EquipmentId> best;
        // Rarity is judged by the fusion level alone, and a tie keeps the earlier item: of
        // upgradable items with the levels 2, 4 and 4, the second is chosen.
        for (const EquipmentId item : equipment().GetAll())
            if (equipment().CanUpgradeLevel(item) &&
                (!best || equipment().GetFusionLevelIndex(item) > equipment().GetFusionLevelIndex(*best)))
                best = item;
        // Assigned even when nothing was found, so that no item from an earlier run remains.
        upgradeEquipmentId = best;
        equipmentItemGrade = best ? equipment().GetUpgradeLevelIndex(*best) : -1;
        return best.has_value();
    }
};
DESCRIBE(BtTutorialCacheUpgradableEquipment, BASE(ActionTask) FIELDS(upgradeEquipmentId, equipmentItemGrade))

struct BtTutorialCacheFusionableEquipment final : InstantAction {
    BtTutorialFusionSuggestionData fusionableEquipment;
    int32_t initialFusionLevel = 0;

    bool Run() override {
        auto fusion = game().equipmentModel->TrySuggestFusion();
        if (!fusion) return false;
        // Reads the level the item has before the fusion takes place.
        initialFusionLevel = equipment().GetFusionLevelIndex(fusion->equipmentId);
        // Copies of the suggestion share one component list through the pointer.
        fusionableEquipment = {
            fusion->equipmentId, std::make_shared<List<EquipmentId>>(std::move(fusion->componentIds))};
        return true;
    }
};
DESCRIBE(BtTutorialCacheFusionableEquipment, BASE(ActionTask) FIELDS(fusionableEquipment, initialFusionLevel))

// A spare item that is worth upgrading, and a commoner one of its category whose upgrades can be taken back. Not used
// by the game.
struct BtTutorialDowngradePrepare final : InstantAction {
    std::optional<EquipmentId> betterRarityEquipmentId, downgradableEquipmentId;

    bool Run() override {
        // Both items of a pair must be of one category, so the items are grouped by it first, and
        // within it by whether they are equipped.
        Map<Ref<EquipmentItemCategoryRef>, CategoryEquipments> categories;
        for (const EquipmentId item : equipment().GetAll()) {
            CategoryEquipments& category = categories.GetOrAdd(equipment().GetItemRef(item)->category);
            (equipment().IsEquipped(item) ? category.equipped : category.spare).push_back(item);
        }
        for (const auto& [record, category] : categories)
            if (FindPair(category)) return true;
        return false;
    }

private:
    using Items = std::vector<EquipmentId>;
    struct CategoryEquipments {
        Items equipped, spare;
    };

    // Takes the level as a pointer to a rules method, so one function serves both orders. The sort
    // is stable: items of equal level keep their order.
    Items Descending(Items items, int32_t (EquipmentRules::*level)(EquipmentId) const) const {
        std::ranges::stable_sort(items, std::greater(), [&](EquipmentId item) { return (equipment().*level)(item); });
        return items;
    }

    // The donors are listed with the equipped items first and searched from the back. Equipped
    // upgrade levels 5 and 2 with spare levels 7 and 1 give the list 5, 2, 7, 1, tried as 1, 7, 2,
    // 5. So spare items are taken before equipped ones, and the least upgraded first in each
    // group.
    bool FindPair(const CategoryEquipments& category) {
        Items donors = Descending(category.equipped, &EquipmentRules::GetUpgradeLevelIndex);
        std::ranges::copy(
            Descending(category.spare, &EquipmentRules::GetUpgradeLevelIndex), std::back_inserter(donors));
        // Targets are tried from the highest fusion level down; one at its upgrade limit has
        // nothing left to teach and is passed over.
        for (const EquipmentId target : Descending(category.spare, &EquipmentRules::GetFusionLevelIndex)) {
            if (equipment().IsMaxUpgradeLevel(target)) continue;
            // A spare target is among the donors too, but the strict comparison of fusion levels
            // keeps it from being paired with itself.
            const auto donor = std::find_if(donors.rbegin(), donors.rend(), [&](EquipmentId item) {
                return equipment().CanDowngradeLevel(item) &&
                       equipment().GetFusionLevelIndex(item) < equipment().GetFusionLevelIndex(target);
            });
            if (donor == donors.rend()) continue;
            betterRarityEquipmentId = target;
            downgradableEquipmentId = *donor;
            return true;
        }
        return false;
    }
};
DESCRIBE(BtTutorialDowngradePrepare, BASE(ActionTask) FIELDS(betterRarityEquipmentId, downgradableEquipmentId))

// The first hero who can be equipped, or unlocked by an evolution.
struct BtTutorialCacheBetterHero final : InstantAction {
    std::optional<HeroId> betterHero;

    bool Run() override {
        for (const HeroId hero : heroes().GetAllHeroes()) {
            const CantEquipHeroReason reason = heroes().CanEquipHero(hero);
            // A locked hero passes only if an evolution is possible now; any other reason against
            // equipping rules the hero out.
            if (reason != CantEquipHeroReason::None &&
                (reason != CantEquipHeroReason::IsLocked || !heroes().CanEvoluteHero(hero)))
                continue;
            betterHero = hero;
            return true;
        }
        return false;
    }
};
DESCRIBE(BtTutorialCacheBetterHero, BASE(ActionTask) FIELDS(betterHero))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
