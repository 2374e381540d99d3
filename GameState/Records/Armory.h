#pragma once
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::Armory::Reference {

struct WeaponsCategoryRef : EntityRef {
    String equipLabel;
    String equippedLabel;
    bool multipleSkinSelectionEnabled = false;
    String nameLid;
    int32_t sortingOrder = 0;
    Set<Ref<WeaponGroupRef>> weaponGroups;
};

struct WeaponGroupRef : EntityRef {
    Ref<WeaponsCategoryRef> categoryRef;
    String icon;
    List<Ref<WeaponSkinRef>> skins;
    int32_t sortingOrder = 0;
};

struct WeaponSkinRef : InventoryRef {
    String armoryHQPrefabPath;
    String armoryLQPrefabPath;
    bool autoEquip = false;
    String battlePassPrefab;
    String battlePassPrefab2D;
    String contourIcon;
    LocalizedStringId description;
    Decimal dropMultiplier;
    List<Ref<ElementalDamageTagRef>> elementalDamageTagRefs;
    String fanfarePrefabPath;
    Ref<WeaponGroupRef> groupRef;
    String icon;
    String magnifiedIcon;
    LocalizedStringId name;
    LocalizedStringId outOfStockLabel;
    String outlineIcon;
    Ref<StoreCategoryRef> perkUpgradesCategory;
    Ref<WeaponRarityRef> rarityRef;
    Ref<StoreCategoryRef> rarityUpgradesCategory;
    Ref<TaskRef> revokeTaskRef;
    String skinPreviewHQPrefabPath;
    int32_t sortingOrder = 0;
    InventoryRewards substitutionReward;
    LocalizedStringId unlockTaskLid;
    LocalizedStringId unlockTaskProgressFormat;
    Ref<TaskRef> unlockTaskRef;
    List<Ref<VisualStatRef>> visualStats;
    List<Ref<WeaponPerkRef>> weaponPerkRefs;
    List<Ref<WeaponRef>> weaponVariants;
};

struct WeaponsConfigRef : EntityRef {
    List<Ref<WeaponRarityRef>> armoryTooltipRarities;
    Ref<NameWithDescriptionTooltipRef> baseWeaponTooltipRef;
    List<Ref<WeaponsCategoryRef>> categories;
    Ref<WeaponPerkRarityRef> defaultPerkRarity;
    Ref<WeaponRarityRef> defaultRarity;
    bool dynamicGameplaySidearmRarity = false;
    bool enableUnlockFanfare = false;
    Ref<WeaponSkinRef> initialEquippedWeaponSkinRef;
    String missingPerkDescriptionLid;
    String missingPerkIcon;
    String purchaseNotAvailableYetLid;
    Ref<WeaponsCategoryRef> sidearmCategory;
    Map<Ref<VisualStatRef>, double> totalMaxStats;
    Map<Ref<VisualStatRef>, double> totalMinStats;
    LocalizedStringId unlockPreviousPerkHintLid;
    Ref<CurrencyRef> upgradeTokenRef;
    LocalizedStringId weaponLockedPerkHintLid;
};

struct WeaponPerkRarityRef : EntityRef {
    Ref<ColorRef> backgroundColor;
    Ref<ColorRef> borderColor;
    bool flareEnabled = false;
    Ref<ColorRef> gearColor;
    String gearIcon;
    LocalizedStringId lidTitleCommon;
};

struct PerkRewardRef : InventoryRef {
    Ref<WeaponPerkRef> weaponPerkRef;
    Ref<WeaponSkinRef> weaponSkinRef;
};

struct RareWeaponRewardRef : InventoryRef {
    List<Ref<WeaponPerkRef>> perkRefs;
    Ref<WeaponRarityRef> rarityRef;
    InventoryRewards substitutionReward;
    Ref<WeaponSkinRef> weaponSkinRef;
};

} // namespace Kvd::Features::Armory::Reference

namespace Kvd::Features::ArmoryPresets::Reference {

struct ArmoryPresetsConfigRef : EntityRef {
    bool defaultEnabled = false;
    LocalizedStringId lidHintDisabled;
    LocalizedStringId lidHintEnabled;
};

} // namespace Kvd::Features::ArmoryPresets::Reference
