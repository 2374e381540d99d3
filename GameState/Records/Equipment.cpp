/*
 * Lists the fields of the equipment records and builds the id under which a piece of a given
 * rarity is kept. Items lead to their category, grade, set, perks, stats and the steps of upgrade
 * and fusion; the config record ties slots, stat types and the default rarity together. The types
 * live in three scopes, and each is described in the one where the header declares it.
 */
#include "Records/Equipment.h"

#include "Text/Format.h"
#include "Types/Describe.h"

// Stands outside the namespaces because the header declares this enum at global scope.
DESCRIBE(EquipmentItemIconContainerTypes, VALUES(Square, Wide))

namespace Kvd::Features::Equipment::Reference {

// Only composes the id and does not look up whether such a record exists. Both refs must lead to a
// record, since their ids are read without a check.
EntityRefId EquipmentInventoryRef::AssembleEquipmentInventoryRefId(
    Ref<EquipmentItemRef> itemRef, Ref<EquipmentRarityGroupRef> rarity, int32_t rarityOffset) {
    // The order is item, rarity, offset, and the offset is written even when it is 0. Item "helm"
    // with rarity "rare" and offset 1 gives "id_equipmentInventory_helm_rare_1".
    return EntityRefId(Format("id_equipmentInventory_{0}_{1}_{2}", itemRef->id.id, rarity->id.id, rarityOffset));
}

// Several links are held on both sides: an item lists its perks and stats while these name the
// item, and a set lists its items and bonuses while these name the set. A change to one side needs
// the same change on the other.
DESCRIBE(
    EquipmentItemRef, BASE(InventoryRef) FIELDS(category, equipmentSetRef, fusionPathTag, fusionSteps,
                          fusionUpgradeCapsPathTag, gameplayPrefabFemale, gameplayPrefabMale, grade, iconContainerType,
                          iconPath, itemDescriptionLid, itemNameLid, metaPrefabFemale, metaPrefabMale, perks,
                          sortingOrder, statRefs, storeDescriptionLid, upgradeCaps, upgradePathTag, upgradeSteps))
DESCRIBE(EquipmentItemCategoryRef, BASE(EntityRef) FIELDS(iconPath, partsRef, recommendedBannerLid, sortingOrder, tags))
DESCRIBE(EquipmentItemGradeRef,
    BASE(EntityRef) FIELDS(autoFuseAllowed, icon, isSuperiorGrade, itemBorderPath, lidName, sortingOrder))
DESCRIBE(EquipmentRarityGroupRef,
    BASE(EntityRef) FIELDS(autoFuseAllowed, badgeBackColor, color, fxBaseColor, fxFlameCenterColor, fxFlameColor, icon,
        lidRarityLevelDescription, lidRarityLevelName, lineColor, markerColor, mysteryBoxBackgroundEffectColor,
        mysteryBoxBackgroundMainColor, rarityStarts, rewardBackgroundColor, rewardTitleColor, sortingOrder, textColor,
        titleColor, typeFrameColor))
DESCRIBE(EquipmentSlotRef, BASE(EntityRef) FIELDS(matchedCategory))
DESCRIBE(
    EquipmentSetRef, BASE(EntityRef) FIELDS(bonusRefs, icon, itemRefs, lidName, minActivityItemsCount, sortingOrder))
DESCRIBE(EquipmentSetBonusRef, BASE(EntityRef) FIELDS(equipmentSetRef, itemsCount, lidDescription, modifierRefs))
DESCRIBE(EquipmentPerkRef, BASE(EntityRef) FIELDS(descriptionLid, fusionLevelIndex, modifiers, rarity, sourceItem))
DESCRIBE(EquipmentStatRef,
    BASE(EntityRef) FIELDS(baseValue, isDisplayed, itemRef, perLevelValue, statDescriptionLid, statNameLid, typeRef))
DESCRIBE(EquipmentStatTypeRef, BASE(EntityRef) FIELDS(analyticsStatName, icon, sortingOrder, statDisplayNameLid))
DESCRIBE(EquipmentStatTypesRef, BASE(EntityRef) FIELDS(attack, attackPercent, category, equipmentSet, health,
                                    healthPercent, level, maxLevel, maxLevelShort, rarity))
DESCRIBE(EquipmentConfigRef, BASE(LockableFeatureConfigRef) FIELDS(LockedFuseAllHintLid, defaultRarity,
                                 fallbackConfigRef, fusionBlankSlotSpriteName, headSlot, healthInfoTooltipRef,
                                 powerInfoTooltipRef, slot1, slot2, slot3, slot4, slot5, slot6, statTypesRef))
DESCRIBE(MissingEquipmentConfigRef, BASE(EntityRef) FIELDS(grenadeIfMissing))
DESCRIBE(ConditionalModifiersRef, BASE(EntityRef) FIELDS(conditionRef, modifierRefs))
DESCRIBE(EquipmentInventoryRef, BASE(InventoryRef) FIELDS(itemRef, rarity, rarityOffset))

} // namespace Kvd::Features::Equipment::Reference

namespace Portable::Reference {

// The drop holds its weights twice, by rarity and by position. With rarities A and B and
// rarityWeights 3 and 1, rarityToWeight must hold A as 3 and B as 1.
DESCRIBE(
    CheckEquipmentRef, BASE(EntityRef) FIELDS(activityCondition, checkEquipmentWindow, fight, inventory, maxCheckCount))
DESCRIBE(
    RandomRarityEquipmentDropRef, BASE(InventoryRef) FIELDS(equipment, icon, rarities, rarityToWeight, rarityWeights))

} // namespace Portable::Reference
