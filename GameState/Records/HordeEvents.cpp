/*
 * Gives the records of a horde event their descriptions: for each, the record it is based on and
 * its own fields by name. HordeEventRef is the root, from which references lead to the
 * difficulties with their regions, the milestones, the rewards by rank, the points, the premium
 * and the badge. The premium refers back to the event, so code that follows references must expect
 * a circle. HordeEventWindowConfigRef stands apart; none of the other records here refers to it. A
 * field added to a struct has to be added to its list too, or the description won't name it.
 */
#include "Records/HordeEvents.h"

#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Reference {

// Names are sorted by character code, capitals before small letters, which is why milestoneTags
// stands before milestones.
DESCRIBE(HordeEventRef,
    BASE(EntityRef) FIELDS(adsRevive, allAbilitiesForAds, commonRevive, currencyExchangeDialogLid, difficulties,
        dlcGate, energyCurrency, eventCurrency, eventRewards, exchangeConfigRef, gameplayPremiumProductRef,
        hordeEventBadgeRef, hudBackground, hudBorderColor, hudCornerColor, hudIcon, lastCallBackground, lastCallImage,
        lastCallWindowRef, leaderboardRef, mainPageBackground, mainPageImage, milestoneTags, milestones,
        offersCategoryRef, pointsRef, premiumRef, rerollAbilitiesLimit, rewardsAtEventStart,
        rewardsClaimDeadlineTimeSpan, rewardsDialogLid, roomItemsDrops, scheduleRef, startCondition, startPopupImage,
        storeCategoryRef, subscriptionRevive, superRevive, winStreakActiveTime, winStreakLimit,
        winStreakRewardBonusStepPercents))
DESCRIBE(HordeEventDifficultyRef,
    BASE(EntityRef) FIELDS(basePointsMissionFail, basePointsMissionSuccess, defaultPointsForEnemy, gameplayPrice,
        iconColor, iconPath, mutatorCollectionRefs, mutatorsChangeInterval, nameLid, pointsForEnemy, regionRefs,
        rewardsForMissionFail, rewardsForMissionSuccess))
DESCRIBE(HordeEventRegionRef, BASE(RegionRef) FIELDS(enableCondition))
DESCRIBE(HordeEventMilestoneRef, BASE(EntityRef) FIELDS(commonRewards, isChased, premiumRewards, tag, targetProgress))
DESCRIBE(HordeEventRewardRef, BASE(EntityRef) FIELDS(chaseReward, endRank, rewards, startRank))
DESCRIBE(HordeEventPointsRef, BASE(EntityRef) FIELDS(icon, iconMany, locDescription, locName))
DESCRIBE(HordeEventPremiumRef, BASE(InventoryRef) FIELDS(bonusPointsPercent, eventRef, iconActive, iconInactive,
                                   lidDescription, lidName, rewardIcon))
DESCRIBE(HordeEventBadgeRef,
    BASE(EntityRef) FIELDS(canShowStoreBadgeInActiveState, canShowStoreBadgeInLastCallState, storeBadgeCurrencyCount))
DESCRIBE(HordeEventWindowConfigRef,
    BASE(EntityRef) FIELDS(energyStoreCategory, energyStoreTitleLid, leaderboardMaintenanceWindowRef,
        leaderboardPageSize, lidClaimRewardWindowCaption, lidHintAlreadyClaimed, lidHintCantClaim, lidHintNotReached,
        lidHintNothingToClaim, lidHintPremiumNotPurchased, lidRulesDialogBody, lidRulesDialogButton,
        lidRulesDialogTitle, winStreakTooltipRef))

} // namespace Kvd::Features::HordeEvent::Reference
