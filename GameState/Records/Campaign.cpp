#include "Records/Campaign.h"

#include "Types/Describe.h"

namespace Kvd::Feature::Regions::Reference {

Ref<ElementalDamageTagRef> RegionRef::GetDefaultElementalDamageTagRef() const {
    return elementalTags.IsEmpty() ? nullptr : elementalTags.begin()->key;
}

DESCRIBE(
    RegionRef, BASE(EntityRef) FIELDS(actRef, bossImage, conditions, dlcGate, elementalTags, equipmentRewardRarityRef,
                   fanfareBackgroundImage, featuredAbilities, featuredMonsters, gameplayType, greenPower, indexInAct,
                   keepDirection, lockPower, masteryProgressionRef, mutators, nameLid, orangeATKCoeff, orangeHPCoeff,
                   orangePower, orderN, playersBeatenExpression, previewImage, redATKCoeff, redHPCoeff, redPower,
                   requiredRef, rerollAbilitiesLimit, rollOnlyNewOrBetterWeapons, roomItemsDrops, rooms, runRewards,
                   skipRegionProduct, superATKCoeff, superHPCoeff, superPower))
DESCRIBE(CampaignActRef, BASE(EntityRef) FIELDS(characterImage, dlcGate, fanfareBackgroundImage, isNoFanfare, nameLid,
                             order, regionConditionsCount, regions, rewardBoxes))
DESCRIBE(CampaignActRewardBoxRef, BASE(EntityRef) FIELDS(actRef, boxPrefab, conditionsCount, index, rewards))
DESCRIBE(CampaignFeatureConfigRef,
    BASE(EntityRef) FIELDS(boxRewardsTitle, conditionsLockedTitle, lockedHintText, unlockTrackedRegionIndexes))
DESCRIBE(CampaignProgressInventoryRef, BASE(InventoryRef) FIELDS(unlockUpToRegionRef))
DESCRIBE(CompleteRegionRewardRef, BASE(InventoryRef) FIELDS(regionRef))
DESCRIBE(RegionRunRewardsRef, BASE(EntityRef) FIELDS(regionRef, run, visualRewards))

} // namespace Kvd::Feature::Regions::Reference

namespace Kvd::RegionPacks::Reference {

DESCRIBE(RegionPackRef,
    BASE(InventoryRef) FIELDS(badgeLid, descriptionLid, icon, nameLid, rarity, regionalAmounts, rewardRef))
DESCRIBE(RegionPackRarityRef,
    BASE(EntityRef) FIELDS(badgeBackColor, color, lineColor, mysteryBoxBackgroundEffectColor,
        mysteryBoxBackgroundMainColor, rarityStarts, rewardBackgroundColor, rewardTitleColor, typeFrameColor))

} // namespace Kvd::RegionPacks::Reference
