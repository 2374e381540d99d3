#pragma once
#include "Records/Campaign.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::HordeEvent::Reference {

// A season of runs for points, with a currency of its own that is exchanged at the end.
struct HordeEventRef : EntityRef {
    Ref<ReviveRef> adsRevive;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    Ref<ReviveRef> commonRevive;
    LocalizedStringId currencyExchangeDialogLid;
    List<Ref<HordeEventDifficultyRef>> difficulties;
    Ref<DlcGateRef> dlcGate;
    Ref<CurrencyRef> energyCurrency; // begins at 0
    Ref<CurrencyRef> eventCurrency;
    List<Ref<HordeEventRewardRef>> eventRewards; // by rank; the first that fits
    Ref<ExchangeConfigRef> exchangeConfigRef;
    Ref<StoreProductRef> gameplayPremiumProductRef; // bought after a run, it counts for that run as well
    Ref<HordeEventBadgeRef> hordeEventBadgeRef;
    String hudBackground;
    Ref<ColorRef> hudBorderColor;
    Ref<ColorRef> hudCornerColor;
    String hudIcon;
    String lastCallBackground;
    String lastCallImage;
    Ref<GenericWindowRef> lastCallWindowRef;
    Ref<LeaderboardRef> leaderboardRef;
    String mainPageBackground;
    String mainPageImage;
    List<String> milestoneTags;
    List<Ref<HordeEventMilestoneRef>> milestones; // the easiest first
    Ref<StoreCategoryRef> offersCategoryRef;
    Ref<HordeEventPointsRef> pointsRef;
    Ref<HordeEventPremiumRef> premiumRef;
    int32_t rerollAbilitiesLimit = 0; // most rerolls in one run; 0 is no limit
    InventoryRewards rewardsAtEventStart;
    TimeSpan rewardsClaimDeadlineTimeSpan; // time after the end in which rewards can be claimed
    LocalizedStringId rewardsDialogLid;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops; // by the index of the room
    Ref<ScheduleRef> scheduleRef;
    Ref<ConditionRef> startCondition;
    String startPopupImage;
    Ref<StoreCategoryRef> storeCategoryRef;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
    TimeSpan winStreakActiveTime;                 // time from one run to the next in which a streak goes on
    int32_t winStreakLimit = 0;                   // more wins add nothing
    int32_t winStreakRewardBonusStepPercents = 0; // percent of the run's points that each win of the streak adds
};

struct HordeEventDifficultyRef : EntityRef {
    int32_t basePointsMissionFail = 0;
    int32_t basePointsMissionSuccess = 0;
    int32_t defaultPointsForEnemy = 0; // points for a bot that pointsForEnemy doesn't name
    InventoryItemsPrice gameplayPrice;
    Ref<ColorRef> iconColor;
    String iconPath;
    List<Ref<MutatorCollectionRef>> mutatorCollectionRefs; // by turns
    TimeSpan mutatorsChangeInterval;
    LocalizedStringId nameLid;
    Map<Ref<BotAssemblyRef>, int32_t> pointsForEnemy;
    List<Ref<HordeEventRegionRef>> regionRefs; // the last whose condition is met
    InventoryRewards rewardsForMissionFail;
    InventoryRewards rewardsForMissionSuccess;
};

struct HordeEventRegionRef : RegionRef {
    Ref<ConditionRef> enableCondition;
};

struct HordeEventMilestoneRef : EntityRef {
    InventoryRewards commonRewards;
    bool isChased = false;
    InventoryRewards premiumRewards; // for owners of the premium
    String tag;
    int32_t targetProgress = 0;
};

// Rewards for a range of ranks, both ends included.
struct HordeEventRewardRef : EntityRef {
    InventoryRewards chaseReward;
    int32_t endRank = 0;
    InventoryRewards rewards;
    int32_t startRank = 0;
};

struct HordeEventPointsRef : EntityRef {
    String icon;
    String iconMany;
    LocalizedStringId locDescription;
    LocalizedStringId locName;
};

struct HordeEventPremiumRef : InventoryRef {
    int32_t bonusPointsPercent = 0; // points that are added, in percent of the run's own
    Ref<HordeEventRef> eventRef;
    String iconActive;
    String iconInactive;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    String rewardIcon;
};

// When the event's store has a badge.
struct HordeEventBadgeRef : EntityRef {
    bool canShowStoreBadgeInActiveState = false;
    bool canShowStoreBadgeInLastCallState = false;
    int32_t storeBadgeCurrencyCount = 0; // least amount of the event's currency with which the badge is shown
};

struct HordeEventWindowConfigRef : EntityRef {
    Ref<StoreCategoryRef> energyStoreCategory;
    LocalizedStringId energyStoreTitleLid;
    Ref<GenericWindowRef> leaderboardMaintenanceWindowRef;
    int32_t leaderboardPageSize = 0;
    LocalizedStringId lidClaimRewardWindowCaption;
    LocalizedStringId lidHintAlreadyClaimed;
    LocalizedStringId lidHintCantClaim;
    LocalizedStringId lidHintNotReached;
    LocalizedStringId lidHintNothingToClaim;
    LocalizedStringId lidHintPremiumNotPurchased;
    LocalizedStringId lidRulesDialogBody;
    LocalizedStringId lidRulesDialogButton;
    LocalizedStringId lidRulesDialogTitle;
    Ref<NameWithDescriptionTooltipRef> winStreakTooltipRef;
};

} // namespace Kvd::Features::HordeEvent::Reference
