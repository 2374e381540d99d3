#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Conditions.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Heroes::Reference {

struct HeroRef : InventoryRef {
    Ref<HeroSkinRef> defaultSkinRef;
    List<Ref<HeroEvolutionRef>> evolutionRefs; // by index
    bool isUnavailable = false;                // can't be chosen
    List<Ref<HeroLevelRef>> levelsRefs;        // by index
    List<Ref<ModifierRef>> modifiers;
    Ref<HeroPartRef> partRef;
    List<Ref<SkillRef>> skillRefs;
    List<Ref<HeroSkinRef>> skinRefs;
    Ref<HeroStatsRef> statsRef;
    InventoryRewards substitutionReward; // given instead of a hero that the player has
    InventoryItemsPrice unlockPrice;
    Ref<HeroVisualRef> visualRef;
};

struct HeroSkinRef : InventoryRef {
    Ref<HeroRef> heroRef;
    String icon;
    String lidName;
};

// What a hero is improved with.
struct HeroPartRef : InventoryRef {
    Ref<HeroRef> heroRef;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
};

struct BaseHeroLevelRef : EntityRef {
    Ref<HeroRef> heroRef;
    int32_t index = 0;
    List<Ref<HeroPerkRef>> perkRefs; // perks of this hero
    InventoryItemsPrice price;       // price of this level for a hero of the one before
    Ref<HeroPerkRef> sharedPerkRef;  // a perk of all heroes
};

struct HeroLevelRef : BaseHeroLevelRef {
    bool isMilestone = false;
};

struct HeroEvolutionRef : BaseHeroLevelRef {};

struct HeroPerkRef : EntityRef {
    String icon;
    List<String> lidDescriptions;
    String lidName;
    List<Ref<ModifierRef>> modifierRefs;
};

// What a hero has without any equipment.
struct HeroStatsRef : EntityRef {
    int32_t attack = 0;
    int32_t hp = 0;
    float speedForward = 0;
};

// How a hero looks everywhere.
struct HeroVisualRef : EntityRef {
    String background2d;
    String battlePassPrefab;
    bool femaleHands = false; // decides on the models of the equipment
    String gameplayCharacterAsset;
    String gameplayRootObjectName;
    String hubCharacterAsset;
    String icon;
    String imageLandscape;
    String imagePortrait;
    String imageSpeechBubblePortrait;
    LocalizedStringId lidBio;
    LocalizedStringId lidName;
    String lidUnlockTaskDescription;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    Ref<ColorRef> offerBackgroundColor;
    String offerBackgroundText;
    Ref<ColorRef> offerBackgroundTextColor;
    Ref<ColorRef> offerBorderColor;
    String offerCharacter2DImage;
    String offerCharacterAsset;
    Ref<ColorRef> offerTitleLineColor;
    Ref<ColorRef> offerTitleTextColor;
    float order = 0;
    String portrait;
    String portraitBattlePass;
    String portraitLanding;
    String portraitReward;
    Ref<ColorRef> rewardBackgroundColor;
    int32_t rewardPriority = 0; // higher ones are shown first
    Ref<ColorRef> rewardTitleColor;
    Ref<SkillRef> uniqueSkillRef;
    String unlockedFanfareCharacterAsset;
};

struct HeroesConfigRef : EntityRef {
    Ref<HeroRef> defaultHeroRef;
    Ref<HeroSkinRef> defaultHeroSkinRef;
    Ref<ConditionRef> levelUpUnlockCondition;
    String lidHeroUnavailable;
    String lidLevelUpLocked;
    bool lockLevelUpByPlayerLevel = false; // no hero is above the player's own level
    bool showBadgeOnEvolutionAvailable = false;
    bool showBadgeOnLevelUpAvailable = false;
};

} // namespace Kvd::Heroes::Reference
