#pragma once
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"
#include "Reference/Expressions.h"

namespace Kvd::Feature::Regions::Reference {

struct RegionRef : EntityRef {
    Ref<CampaignActRef> actRef;
    String bossImage;
    List<Ref<RegionConditionRef>> conditions;
    Ref<DlcGateRef> dlcGate;
    Map<Ref<ElementalDamageTagRef>, int32_t> elementalTags;
    Ref<EquipmentRarityGroupRef> equipmentRewardRarityRef;
    String fanfareBackgroundImage;
    List<Ref<AbilityRef>> featuredAbilities;
    List<Ref<BotAssemblyRef>> featuredMonsters;
    GameplayType gameplayType{};
    int32_t greenPower = 0;
    int32_t indexInAct = 0;
    bool keepDirection = false;
    int32_t lockPower = 0;
    Ref<MasteryProgressionRef> masteryProgressionRef;
    List<Ref<MutatorRef>> mutators;
    String nameLid;
    float orangeATKCoeff = 0;
    float orangeHPCoeff = 0;
    int32_t orangePower = 0;
    int32_t orderN = 0;
    String playersBeatenExpression;
    String previewImage;
    float redATKCoeff = 0;
    float redHPCoeff = 0;
    int32_t redPower = 0;
    Ref<RegionRef> requiredRef;
    int32_t rerollAbilitiesLimit = 0;
    bool rollOnlyNewOrBetterWeapons = false;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops;
    List<Ref<RoomRef>> rooms;
    List<InventoryRewards> runRewards;
    Ref<StoreProductRef> skipRegionProduct;
    float superATKCoeff = 0;
    float superHPCoeff = 0;
    int32_t superPower = 0;

    // The element that the region stands for, or none.
    Ref<ElementalDamageTagRef> GetDefaultElementalDamageTagRef() const;
};

struct CampaignActRef : EntityRef {
    String characterImage;
    Ref<DlcGateRef> dlcGate;
    String fanfareBackgroundImage;
    bool isNoFanfare = false;
    LocalizedStringId nameLid;
    int32_t order = 0;
    int32_t regionConditionsCount = 0;
    List<Ref<RegionRef>> regions;
    List<Ref<CampaignActRewardBoxRef>> rewardBoxes;
};

struct CampaignActRewardBoxRef : EntityRef {
    Ref<CampaignActRef> actRef;
    String boxPrefab;
    int32_t conditionsCount = 0;
    int32_t index = 0;
    RewardsExpression rewards;
};

struct CampaignFeatureConfigRef : EntityRef {
    LocalizedStringId boxRewardsTitle;
    LocalizedStringId conditionsLockedTitle;
    LocalizedStringId lockedHintText;
    List<int32_t> unlockTrackedRegionIndexes;
};

struct CampaignProgressInventoryRef : InventoryRef {
    Ref<RegionRef> unlockUpToRegionRef;
};

struct CompleteRegionRewardRef : InventoryRef {
    Ref<RegionRef> regionRef;
};

struct RegionRunRewardsRef : EntityRef {
    Ref<RegionRef> regionRef;
    int32_t run = 0;
    InventoryRewards visualRewards;
};

} // namespace Kvd::Feature::Regions::Reference

namespace Kvd::RegionPacks::Reference {

struct RegionPackRef : InventoryRef {
    String badgeLid;
    String descriptionLid;
    String icon;
    String nameLid;
    Ref<RegionPackRarityRef> rarity;
    List<int32_t> regionalAmounts;
    Ref<InventoryRef> rewardRef;
};

struct RegionPackRarityRef : EntityRef {
    Ref<ColorRef> badgeBackColor;
    Ref<ColorRef> color;
    Ref<ColorRef> lineColor;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStarts = 0;
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
    Ref<ColorRef> typeFrameColor;
};

} // namespace Kvd::RegionPacks::Reference
