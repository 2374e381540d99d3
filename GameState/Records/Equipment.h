#pragma once
#include "Records/Features.h"
#include "Records/Inventory.h"

enum class EquipmentItemIconContainerTypes : int32_t { Square, Wide };

namespace Kvd::Features::Equipment::Reference {

struct EquipmentItemRef : InventoryRef {
    Ref<EquipmentItemCategoryRef> category;
    Ref<EquipmentSetRef> equipmentSetRef;
    String fusionPathTag;
    List<Ref<EquipmentFusionStepRef>> fusionSteps;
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
    List<int32_t> upgradeCaps;
    String upgradePathTag;
    List<Ref<EquipmentUpgradeStepRef>> upgradeSteps;
};

struct EquipmentItemCategoryRef : EntityRef {
    String iconPath;
    Ref<CurrencyRef> partsRef;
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
    int32_t sortingOrder = 0;
};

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
    int32_t rarityStarts = 0;
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    int32_t sortingOrder = 0;
    Ref<ColorRef> textColor;
    Ref<ColorRef> titleColor;
    Ref<ColorRef> typeFrameColor;
};

struct EquipmentSlotRef : EntityRef {
    Ref<EquipmentItemCategoryRef> matchedCategory;
};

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
    int32_t itemsCount = 0;
    String lidDescription;
    List<Ref<ModifierRef>> modifierRefs;
};

struct EquipmentPerkRef : EntityRef {
    LocalizedStringId descriptionLid;
    int32_t fusionLevelIndex = 0;
    List<Ref<ModifierRef>> modifiers;
    Ref<EquipmentRarityGroupRef> rarity;
    Ref<EquipmentItemRef> sourceItem;
};

struct EquipmentStatRef : EntityRef {
    int32_t baseValue = 0;
    bool isDisplayed = false;
    Ref<EquipmentItemRef> itemRef;
    int32_t perLevelValue = 0;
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
    Ref<MissingEquipmentConfigRef> fallbackConfigRef;
    String fusionBlankSlotSpriteName;
    Ref<EquipmentSlotRef> headSlot;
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

struct ConditionalModifiersRef : EntityRef {
    Ref<ConditionRef> conditionRef;
    List<Ref<ModifierRef>> modifierRefs;
};

struct EquipmentInventoryRef : InventoryRef {
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarity;
    int32_t rarityOffset = 0;

    // The id of the record for an item of this rarity.
    static EntityRefId AssembleEquipmentInventoryRefId(
        Ref<EquipmentItemRef> itemRef, Ref<EquipmentRarityGroupRef> rarity, int32_t rarityOffset);
};

} // namespace Kvd::Features::Equipment::Reference

namespace Portable::Reference {

struct CheckEquipmentRef : EntityRef {
    Ref<ConditionRef> activityCondition;
    Ref<GenericWindowRef> checkEquipmentWindow;
    Ref<GenericWindowResultRef> fight;
    Ref<GenericWindowResultRef> inventory;
    int32_t maxCheckCount = 0;
};

struct RandomRarityEquipmentDropRef : InventoryRef {
    Ref<EquipmentItemRef> equipment;
    String icon;
    List<Ref<EquipmentRarityGroupRef>> rarities;
    Map<Ref<EquipmentRarityGroupRef>, int32_t> rarityToWeight;
    List<int32_t> rarityWeights;
};

} // namespace Portable::Reference
