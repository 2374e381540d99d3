#pragma once
#include "Records/Features.h"
#include "Records/Forward/Combat.h"
#include "Records/Inventory.h"

enum class EquipmentItemIconContainerTypes : int32_t { Square, Wide };

namespace Kvd::Features::Equipment::Reference {

// A kind of equipment. The player owns pieces of it, each with its levels of upgrade and fusion.
struct EquipmentItemRef : InventoryRef {
    Ref<EquipmentItemCategoryRef> category;
    Ref<EquipmentSetRef> equipmentSetRef;
    String fusionPathTag;
    List<Ref<EquipmentFusionStepRef>> fusionSteps; // by the level of fusion
    String fusionUpgradeCapsPathTag;
    String gameplayPrefabFemale;
    String gameplayPrefabMale;
    Ref<EquipmentItemGradeRef> grade;
    EquipmentItemIconContainerTypes iconContainerType{};
    String iconPath;
    LocalizedStringId itemDescriptionLid;
    LocalizedStringId itemNameLid;
    String metaPrefabFemale;
    String metaPrefabMale;
    List<Ref<EquipmentPerkRef>> perks;
    int32_t sortingOrder = 0;
    List<Ref<EquipmentStatRef>> statRefs;
    LocalizedStringId storeDescriptionLid;
    List<int32_t>
        upgradeCaps; // highest level of upgrade, by the level of fusion; the last one serves for all later levels
    String upgradePathTag;
    List<Ref<EquipmentUpgradeStepRef>> upgradeSteps; // by the level of upgrade
};

struct EquipmentItemCategoryRef : EntityRef {
    String iconPath;
    Ref<CurrencyRef> partsRef; // what its items are upgraded with
    String recommendedBannerLid;
    int32_t sortingOrder = 0;
    List<String> tags;
};

struct EquipmentItemGradeRef : EntityRef {
    bool autoFuseAllowed = false;
    String icon;
    bool isSuperiorGrade = false;
    String itemBorderPath;
    String lidName;
    int32_t sortingOrder = 0; // also what fusion compares
};

// How rare a piece is; fusion makes it rarer.
struct EquipmentRarityGroupRef : EntityRef {
    bool autoFuseAllowed = false;
    Ref<ColorRef> badgeBackColor;
    Ref<ColorRef> color;
    Ref<ColorRef> fxBaseColor;
    Ref<ColorRef> fxFlameCenterColor;
    Ref<ColorRef> fxFlameColor;
    String icon;
    LocalizedStringId lidRarityLevelDescription;
    LocalizedStringId lidRarityLevelName;
    Ref<ColorRef> lineColor;
    Ref<ColorRef> markerColor;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStarts = 0; // rank among rewards
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    int32_t sortingOrder = 0; // also what fusion compares
    Ref<ColorRef> textColor;
    Ref<ColorRef> titleColor;
    Ref<ColorRef> typeFrameColor;
};

struct EquipmentSlotRef : EntityRef {
    Ref<EquipmentItemCategoryRef> matchedCategory;
};

// Gives its bonuses while enough of it is worn.
struct EquipmentSetRef : EntityRef {
    List<Ref<EquipmentSetBonusRef>> bonusRefs;
    String icon;
    List<Ref<EquipmentItemRef>> itemRefs;
    String lidName;
    int32_t minActivityItemsCount = 0;
    int32_t sortingOrder = 0;
};

struct EquipmentSetBonusRef : EntityRef {
    Ref<EquipmentSetRef> equipmentSetRef;
    int32_t itemsCount = 0; // pieces of the set that must be worn
    String lidDescription;
    List<Ref<ModifierRef>> modifierRefs;
};

// A strength that comes with a level of fusion.
struct EquipmentPerkRef : EntityRef {
    LocalizedStringId descriptionLid;
    int32_t fusionLevelIndex = 0; // level of fusion from which on the item has the perk
    List<Ref<ModifierRef>> modifiers;
    Ref<EquipmentRarityGroupRef> rarity;
    Ref<EquipmentItemRef> sourceItem;
};

struct EquipmentStatRef : EntityRef {
    int32_t baseValue = 0;
    bool isDisplayed = false;
    Ref<EquipmentItemRef> itemRef;
    int32_t perLevelValue = 0; // value that each level of upgrade adds
    String statDescriptionLid;
    String statNameLid;
    Ref<EquipmentStatTypeRef> typeRef;
};

struct EquipmentStatTypeRef : EntityRef {
    String analyticsStatName;
    String icon;
    int32_t sortingOrder = 0;
    String statDisplayNameLid;
};

// The stats that have a part of their own in the game.
struct EquipmentStatTypesRef : EntityRef {
    Ref<EquipmentStatTypeRef> attack;
    Ref<EquipmentStatTypeRef> attackPercent;
    Ref<EquipmentStatTypeRef> category;
    Ref<EquipmentStatTypeRef> equipmentSet;
    Ref<EquipmentStatTypeRef> health;
    Ref<EquipmentStatTypeRef> healthPercent;
    Ref<EquipmentStatTypeRef> level;
    Ref<EquipmentStatTypeRef> maxLevel;
    Ref<EquipmentStatTypeRef> maxLevelShort;
    Ref<EquipmentStatTypeRef> rarity;
};

struct EquipmentConfigRef : LockableFeatureConfigRef {
    String LockedFuseAllHintLid;
    Ref<EquipmentRarityGroupRef> defaultRarity;
    Ref<MissingEquipmentConfigRef> fallbackConfigRef; // what a match uses in place of missing equipment
    String fusionBlankSlotSpriteName;
    Ref<EquipmentSlotRef> headSlot; // left out of the player's picture when he hides his mask
    Ref<NameWithDescriptionTooltipRef> healthInfoTooltipRef;
    Ref<NameWithDescriptionTooltipRef> powerInfoTooltipRef;
    Ref<EquipmentSlotRef> slot1;
    Ref<EquipmentSlotRef> slot2;
    Ref<EquipmentSlotRef> slot3;
    Ref<EquipmentSlotRef> slot4;
    Ref<EquipmentSlotRef> slot5;
    Ref<EquipmentSlotRef> slot6;
    Ref<EquipmentStatTypesRef> statTypesRef;
};

struct MissingEquipmentConfigRef : EntityRef {
    Ref<ProjectilePropertiesRef> grenadeIfMissing;
};

// Act on the hero while the condition is met.
struct ConditionalModifiersRef : EntityRef {
    Ref<ConditionRef> conditionRef;
    List<Ref<ModifierRef>> modifierRefs;
};

// Gives a piece of equipment at a rarity.
struct EquipmentInventoryRef : InventoryRef {
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarity;
    int32_t rarityOffset = 0; // steps of fusion above the first one of that rarity

    // The id of the record for an item of this rarity.
    static EntityRefId AssembleEquipmentInventoryRefId(
        Ref<EquipmentItemRef> itemRef, Ref<EquipmentRarityGroupRef> rarity, int32_t rarityOffset);
};

} // namespace Kvd::Features::Equipment::Reference

namespace Portable::Reference {

// Reminds the player of his equipment before a run.
struct CheckEquipmentRef : EntityRef {
    Ref<ConditionRef> activityCondition;
    Ref<GenericWindowRef> checkEquipmentWindow;
    Ref<GenericWindowResultRef> fight;     // the answer that starts the run
    Ref<GenericWindowResultRef> inventory; // the answer that leads to the equipment
    int32_t maxCheckCount = 0;             // how often at most
};

// Gives a piece of equipment at a rarity that is drawn for each.
struct RandomRarityEquipmentDropRef : InventoryRef {
    Ref<EquipmentItemRef> equipment;
    String icon;
    List<Ref<EquipmentRarityGroupRef>> rarities;
    Map<Ref<EquipmentRarityGroupRef>, int32_t> rarityToWeight;
    List<int32_t> rarityWeights; // the same, in the order of the rarities
};

} // namespace Portable::Reference
