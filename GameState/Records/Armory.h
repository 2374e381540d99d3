#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::Armory::Reference {

struct WeaponsCategoryRef : EntityRef {
    String equipLabel;
    String equippedLabel;
    bool multipleSkinSelectionEnabled = false; // each group has its own skin equipped; else there is one for all
    String nameLid;
    int32_t sortingOrder = 0;
    Set<Ref<WeaponGroupRef>> weaponGroups;
};

// A weapon in all its skins.
struct WeaponGroupRef : EntityRef {
    Ref<WeaponsCategoryRef> categoryRef;
    String icon;
    List<Ref<WeaponSkinRef>> skins;
    int32_t sortingOrder = 0;
};

// What the player unlocks and improves: one weapon for each rarity.
struct WeaponSkinRef : InventoryRef {
    String armoryHQPrefabPath;
    String armoryLQPrefabPath;
    bool autoEquip = false;
    String battlePassPrefab;
    String battlePassPrefab2D;
    String contourIcon;
    LocalizedStringId description;
    Decimal dropMultiplier; // factor of the weapon's weight among the drops
    List<Ref<ElementalDamageTagRef>> elementalDamageTagRefs;
    String fanfarePrefabPath;
    Ref<WeaponGroupRef> groupRef;
    String icon;
    String magnifiedIcon;
    LocalizedStringId name;
    LocalizedStringId outOfStockLabel;
    String outlineIcon;
    Ref<StoreCategoryRef> perkUpgradesCategory;
    Ref<WeaponRarityRef> rarityRef; // rarity that the weapon begins with
    Ref<StoreCategoryRef> rarityUpgradesCategory;
    Ref<TaskRef> revokeTaskRef; // takes the skin away again when it completes
    String skinPreviewHQPrefabPath;
    int32_t sortingOrder = 0;
    InventoryRewards substitutionReward; // given instead of a skin that the player has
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
    bool dynamicGameplaySidearmRarity = false; // chosen anew with each change of weapon
    bool enableUnlockFanfare = false;
    Ref<WeaponSkinRef> initialEquippedWeaponSkinRef;
    String missingPerkDescriptionLid;
    String missingPerkIcon;
    String purchaseNotAvailableYetLid;
    Ref<WeaponsCategoryRef> sidearmCategory;
    Map<Ref<VisualStatRef>, double> totalMaxStats; // values at which the bars of the stats end
    Map<Ref<VisualStatRef>, double> totalMinStats; // values at which the bars of the stats begin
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

// Unlocks a perk of a weapon.
struct PerkRewardRef : InventoryRef {
    Ref<WeaponPerkRef> weaponPerkRef;
    Ref<WeaponSkinRef> weaponSkinRef;
};

// Gives a weapon with its perks.
struct RareWeaponRewardRef : InventoryRef {
    List<Ref<WeaponPerkRef>> perkRefs;
    Ref<WeaponRarityRef> rarityRef;
    InventoryRewards substitutionReward; // given instead of a weapon when the player has one that is as good
    Ref<WeaponSkinRef> weaponSkinRef;
};

} // namespace Kvd::Features::Armory::Reference

namespace Kvd::Features::ArmoryPresets::Reference {

// Whether the game picks the weapons.
struct ArmoryPresetsConfigRef : EntityRef {
    bool defaultEnabled = false;
    LocalizedStringId lidHintDisabled;
    LocalizedStringId lidHintEnabled;
};

} // namespace Kvd::Features::ArmoryPresets::Reference
