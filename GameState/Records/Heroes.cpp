#include "Records/Heroes.h"

#include "Types/Describe.h"

namespace Kvd::Heroes::Reference {

DESCRIBE(HeroRef, BASE(InventoryRef) FIELDS(defaultSkinRef, evolutionRefs, isUnavailable, levelsRefs, modifiers,
                      partRef, skillRefs, skinRefs, statsRef, substitutionReward, unlockPrice, visualRef))
DESCRIBE(HeroSkinRef, BASE(InventoryRef) FIELDS(heroRef, icon, lidName))
DESCRIBE(HeroPartRef, BASE(InventoryRef) FIELDS(heroRef, icon, lidDescription, lidName))
DESCRIBE(BaseHeroLevelRef, BASE(EntityRef) FIELDS(heroRef, index, perkRefs, price, sharedPerkRef))
DESCRIBE(HeroLevelRef, BASE(BaseHeroLevelRef) FIELDS(isMilestone))
DESCRIBE(HeroEvolutionRef, BASE(BaseHeroLevelRef))
DESCRIBE(HeroPerkRef, BASE(EntityRef) FIELDS(icon, lidDescriptions, lidName, modifierRefs))
DESCRIBE(HeroStatsRef, BASE(EntityRef) FIELDS(attack, hp, speedForward))
DESCRIBE(HeroVisualRef,
    BASE(EntityRef) FIELDS(background2d, battlePassPrefab, femaleHands, gameplayCharacterAsset, gameplayRootObjectName,
        hubCharacterAsset, icon, imageLandscape, imagePortrait, imageSpeechBubblePortrait, lidBio, lidName,
        lidUnlockTaskDescription, mysteryBoxBackgroundEffectColor, mysteryBoxBackgroundMainColor, offerBackgroundColor,
        offerBackgroundText, offerBackgroundTextColor, offerBorderColor, offerCharacter2DImage, offerCharacterAsset,
        offerTitleLineColor, offerTitleTextColor, order, portrait, portraitBattlePass, portraitLanding, portraitReward,
        rewardBackgroundColor, rewardPriority, rewardTitleColor, uniqueSkillRef, unlockedFanfareCharacterAsset))
DESCRIBE(HeroesConfigRef,
    BASE(EntityRef) FIELDS(defaultHeroRef, defaultHeroSkinRef, levelUpUnlockCondition, lidHeroUnavailable,
        lidLevelUpLocked, lockLevelUpByPlayerLevel, showBadgeOnEvolutionAvailable, showBadgeOnLevelUpAvailable))

} // namespace Kvd::Heroes::Reference
