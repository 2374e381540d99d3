/*
 * Answers whether a reward can yield a given item, by walking recursively through containers,
 * packs and substitution rewards, and resolves formulas into plain items. The two public searches
 * call each other: one tries the entries of a reward, the other opens a single entry according to
 * its type. Armory state prunes the walk, so an answer can change once a skin or rarity is
 * unlocked.
 */
#include "Inventory/InventoryModel.h"

#include "Armory/ArmoryRules.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Heroes.h"
#include "Records/Inventory.h"
#include "Records/RandomDrops.h"
#include "Rules/Drops/EvaluableRewardRules.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/Nesting.h"

namespace Kvd::Inventory::Model {

static const MetaScopeEntry inventoryModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<InventoryModel>(); });

// An empty price is free too, as is one whose entries are all zero.
bool InventoryModel::IsFree(const InventoryItemsPrice& price) {
    return std::ranges::all_of(price.items, [](const auto& entry) { return entry.value == 0; });
}

bool InventoryModel::CanDropFrom(const InventoryRewards& source, Ref<InventoryRef> item) const {
    return std::ranges::any_of(source.AsDictionary(), [&](const auto& entry) { return CanDropFrom(entry.key, item); });
}

bool InventoryModel::CanDropFrom(Ref<InventoryRef> source, Ref<InventoryRef> item) const {
    // Substitution rewards lead back here through the other overload, so the depth is kept in the
    // model and not in a parameter.
    const Meta::Nesting nesting(_depth);
    const auto canDrop = [&](Ref<InventoryRef> inner) { return CanDropFrom(inner, item); };
    const auto canDropSimple = [&](Ref<InventoryRef> entry) {
        const Ref<SimpleDropRef> drop = entry.As<SimpleDropRef>();
        // Box entries of another type, or without an item, count as no match.
        return drop && drop->item && canDrop(drop->item);
    };
    bool isInside = false;
    if (const auto box = source.As<RandomDropCollectionRef>()) {
        isInside = std::ranges::any_of(box->dropItems, canDropSimple);
    } else if (const auto queue = source.As<RandomDropQueueRef>()) {
        isInside = std::ranges::any_of(queue->dropItems, canDrop);
    } else if (const auto pack = source.As<RegionPackRef>()) {
        isInside = canDrop(pack->rewardRef);
    } else if (const auto formula = source.As<EvaluableRewardRef>()) {
        // Returns at once: only the ids listed in the formula count, neither the formula itself
        // nor the contents of a listed container.
        return item && formula->rewards.items.Contains(item->id);
    } else if (const auto hero = source.As<HeroRef>()) {
        isInside = CanDropFrom(hero->substitutionReward, item);
    } else if (const auto skin = source.As<WeaponSkinRef>()) {
        const auto& armory = _rules.Get<ArmoryRules>();
        // This tests the skin that is sought, not the source. Once it is unlocked, even a source
        // equal to it gives false.
        if (const auto wanted = item.As<WeaponSkinRef>(); wanted && armory.IsUnlocked(armory.GetSkinByRef(wanted)))
            return false;
        isInside = CanDropFrom(skin->substitutionReward, item);
    } else if (const auto weapon = source.As<RareWeaponRewardRef>()) {
        isInside = CanDropFromRareWeapon(*weapon, item);
    }
    return isInside || source == item;
}

bool InventoryModel::CanDropFromRareWeapon(const RareWeaponRewardRef& source, Ref<InventoryRef> item) const {
    // The substitution comes first because it may hold the item whatever the state of the skin.
    if (CanDropFrom(source.substitutionReward, item)) return true;
    if (item.As<WeaponSkinRef>() != source.weaponSkinRef) return false;
    const auto& armory = _rules.Get<ArmoryRules>();
    const WeaponSkinId skin = armory.GetSkinByRef(source.weaponSkinRef);
    // An owned skin still counts while this rarity of it is locked.
    return !armory.IsUnlocked(skin) || armory.IsRarityLocked({skin, source.rarityRef});
}

InventoryRewards InventoryModel::EvaluateReward(const InventoryRewards& reward) const {
    InventoryRewards evaluated;
    for (const auto& [item, count] : reward.AsDictionary()) {
        if (const auto formula = item.As<EvaluableRewardRef>())
            InventoryUtils::MergeInto(
                _rules.Get<EvaluableRewardRules>().ToCommonValue(*formula, count).AsDictionary(), evaluated._items);
        else
            evaluated._items.GetOrAdd(item) += count;
    }
    return evaluated;
}

} // namespace Kvd::Inventory::Model
