#pragma once
#include "Records/Campaign.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::HordeEvent::Reference {

struct HordeEventRef : EntityRef {
    Ref<ReviveRef> adsRevive;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    Ref<ReviveRef> commonRevive;
    LocalizedStringId currencyExchangeDialogLid;
    List<Ref<HordeEventDifficultyRef>> difficulties;
    Ref<DlcGateRef> dlcGate;
    Ref<CurrencyRef> energyCurrency;
    Ref<CurrencyRef> eventCurrency;
    List<Ref<HordeEventRewardRef>> eventRewards;
    Ref<ExchangeConfigRef> exchangeConfigRef;
    Ref<StoreProductRef> gameplayPremiumProductRef;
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
    List<Ref<HordeEventMilestoneRef>> milestones;
    Ref<StoreCategoryRef> offersCategoryRef;
    Ref<HordeEventPointsRef> pointsRef;
    Ref<HordeEventPremiumRef> premiumRef;
    int32_t rerollAbilitiesLimit = 0;
    InventoryRewards rewardsAtEventStart;
    TimeSpan rewardsClaimDeadlineTimeSpan;
    LocalizedStringId rewardsDialogLid;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops;
    Ref<ScheduleRef> scheduleRef;
    Ref<ConditionRef> startCondition;
    String startPopupImage;
    Ref<StoreCategoryRef> storeCategoryRef;
    Ref<ReviveRef> subscriptionRevive;
    Ref<ReviveRef> superRevive;
    TimeSpan winStreakActiveTime;
    int32_t winStreakLimit = 0;
    int32_t winStreakRewardBonusStepPercents = 0;
};

struct HordeEventDifficultyRef : EntityRef {
    int32_t basePointsMissionFail = 0;
    int32_t basePointsMissionSuccess = 0;
    int32_t defaultPointsForEnemy = 0;
    InventoryItemsPrice gameplayPrice;
    Ref<ColorRef> iconColor;
    String iconPath;
    List<Ref<MutatorCollectionRef>> mutatorCollectionRefs;
    TimeSpan mutatorsChangeInterval;
    LocalizedStringId nameLid;
    Map<Ref<BotAssemblyRef>, int32_t> pointsForEnemy;
    List<Ref<HordeEventRegionRef>> regionRefs;
    InventoryRewards rewardsForMissionFail;
    InventoryRewards rewardsForMissionSuccess;
};

struct HordeEventRegionRef : RegionRef {
    Ref<ConditionRef> enableCondition;
};

struct HordeEventMilestoneRef : EntityRef {
    InventoryRewards commonRewards;
    bool isChased = false;
    InventoryRewards premiumRewards;
    String tag;
    int32_t targetProgress = 0;
};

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
    int32_t bonusPointsPercent = 0;
    Ref<HordeEventRef> eventRef;
    String iconActive;
    String iconInactive;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    String rewardIcon;
};

struct HordeEventBadgeRef : EntityRef {
    bool canShowStoreBadgeInActiveState = false;
    bool canShowStoreBadgeInLastCallState = false;
    int32_t storeBadgeCurrencyCount = 0;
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
