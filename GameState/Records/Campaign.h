#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"
#include "Reference/Expressions.h"

namespace Kvd::Feature::Regions::Reference {

// A row of rooms. How strong its enemies are depends on the player: lockPower, redPower and orangePower are the highest
// gear scores for their colours.
struct RegionRef : EntityRef {
    Ref<CampaignActRef> actRef;
    String bossImage;
    List<Ref<RegionConditionRef>> conditions;
    Ref<DlcGateRef> dlcGate;
    Map<Ref<ElementalDamageTagRef>, int32_t> elementalTags; // elements and their weights; the first one is the default
    Ref<EquipmentRarityGroupRef> equipmentRewardRarityRef;
    String fanfareBackgroundImage;
    List<Ref<AbilityRef>> featuredAbilities;
    List<Ref<BotAssemblyRef>> featuredMonsters;
    GameplayType gameplayType{};
    int32_t greenPower = 0;     // shown as recommended; 0 is none
    int32_t indexInAct = 0;     // from 0
    bool keepDirection = false; // rooms are entered as the first one was
    int32_t lockPower = 0;
    Ref<MasteryProgressionRef> masteryProgressionRef;
    List<Ref<MutatorRef>> mutators; // besides those of a challenge or event
    String nameLid;
    float orangeATKCoeff = 0;
    float orangeHPCoeff = 0;
    int32_t orangePower = 0;
    int32_t orderN = 0;             // from 1, in the whole campaign
    String playersBeatenExpression; // share of players, by the stage that was reached
    String previewImage;
    float redATKCoeff = 0;
    float redHPCoeff = 0;
    int32_t redPower = 0;
    Ref<RegionRef> requiredRef;       // must be completed before
    int32_t rerollAbilitiesLimit = 0; // most rerolls in one run; 0 is no limit
    bool rollOnlyNewOrBetterWeapons = false;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops; // by the index of the room
    List<Ref<RoomRef>> rooms;
    List<InventoryRewards> runRewards;      // by the number of the run; the last one serves for all later runs
    Ref<StoreProductRef> skipRegionProduct; // completes the region without a run
    float superATKCoeff = 0;
    float superHPCoeff = 0;
    int32_t superPower = 0; // lowest gear score at which the region is Super; 0 is never

    // The element that the region stands for, or none.
    Ref<ElementalDamageTagRef> GetDefaultElementalDamageTagRef() const;
};

// A group of regions.
struct CampaignActRef : EntityRef {
    String characterImage;
    Ref<DlcGateRef> dlcGate;
    String fanfareBackgroundImage;
    bool isNoFanfare = false;
    LocalizedStringId nameLid;
    int32_t order = 0;
    int32_t regionConditionsCount = 0; // finished goals with which the act is complete
    List<Ref<RegionRef>> regions;
    List<Ref<CampaignActRewardBoxRef>> rewardBoxes; // the easiest first
};

struct CampaignActRewardBoxRef : EntityRef {
    Ref<CampaignActRef> actRef;
    String boxPrefab;
    int32_t conditionsCount = 0; // finished goals of the act that open it
    int32_t index = 0;           // saves know an opened box by it: never change it
    RewardsExpression rewards;
};

struct CampaignFeatureConfigRef : EntityRef {
    LocalizedStringId boxRewardsTitle;
    LocalizedStringId conditionsLockedTitle;
    LocalizedStringId lockedHintText;
    List<int32_t> unlockTrackedRegionIndexes; // from 0; reported to analytics
};

// Completes the campaign up to a region.
struct CampaignProgressInventoryRef : InventoryRef {
    Ref<RegionRef> unlockUpToRegionRef;
};

// Completes a region.
struct CompleteRegionRewardRef : InventoryRef {
    Ref<RegionRef> regionRef;
};

// What is shown as the reward of a run. Not used by the game.
struct RegionRunRewardsRef : EntityRef {
    Ref<RegionRef> regionRef;
    int32_t run = 0;
    InventoryRewards visualRewards;
};

} // namespace Kvd::Feature::Regions::Reference

namespace Kvd::RegionPacks::Reference {

// Gives more the further the player has come.
struct RegionPackRef : InventoryRef {
    String badgeLid;
    String descriptionLid;
    String icon;
    String nameLid;
    Ref<RegionPackRarityRef> rarity;
    List<int32_t> regionalAmounts; // amounts in one pack, by the number of completed regions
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
