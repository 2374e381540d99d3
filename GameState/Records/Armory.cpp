#include "Records/Armory.h"

#include "Types/Describe.h"

namespace Kvd::Features::Armory::Reference {

DESCRIBE(WeaponsCategoryRef, BASE(EntityRef) FIELDS(equipLabel, equippedLabel, multipleSkinSelectionEnabled, nameLid,
                                 sortingOrder, weaponGroups))
DESCRIBE(WeaponGroupRef, BASE(EntityRef) FIELDS(categoryRef, icon, skins, sortingOrder))
DESCRIBE(WeaponSkinRef,
    BASE(InventoryRef) FIELDS(armoryHQPrefabPath, armoryLQPrefabPath, autoEquip, battlePassPrefab, battlePassPrefab2D,
        contourIcon, description, dropMultiplier, elementalDamageTagRefs, fanfarePrefabPath, groupRef, icon,
        magnifiedIcon, name, outOfStockLabel, outlineIcon, perkUpgradesCategory, rarityRef, rarityUpgradesCategory,
        revokeTaskRef, skinPreviewHQPrefabPath, sortingOrder, substitutionReward, unlockTaskLid,
        unlockTaskProgressFormat, unlockTaskRef, visualStats, weaponPerkRefs, weaponVariants))
DESCRIBE(WeaponsConfigRef,
    BASE(EntityRef) FIELDS(armoryTooltipRarities, baseWeaponTooltipRef, categories, defaultPerkRarity, defaultRarity,
        dynamicGameplaySidearmRarity, enableUnlockFanfare, initialEquippedWeaponSkinRef, missingPerkDescriptionLid,
        missingPerkIcon, purchaseNotAvailableYetLid, sidearmCategory, totalMaxStats, totalMinStats,
        unlockPreviousPerkHintLid, upgradeTokenRef, weaponLockedPerkHintLid))
DESCRIBE(WeaponPerkRarityRef,
    BASE(EntityRef) FIELDS(backgroundColor, borderColor, flareEnabled, gearColor, gearIcon, lidTitleCommon))
DESCRIBE(PerkRewardRef, BASE(InventoryRef) FIELDS(weaponPerkRef, weaponSkinRef))
DESCRIBE(RareWeaponRewardRef, BASE(InventoryRef) FIELDS(perkRefs, rarityRef, substitutionReward, weaponSkinRef))

} // namespace Kvd::Features::Armory::Reference

namespace Kvd::Features::ArmoryPresets::Reference {

DESCRIBE(ArmoryPresetsConfigRef, BASE(EntityRef) FIELDS(defaultEnabled, lidHintDisabled, lidHintEnabled))

} // namespace Kvd::Features::ArmoryPresets::Reference
