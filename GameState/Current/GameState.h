#pragma once
#include "Current/Advertising.h"
#include "Current/AfkRewards.h"
#include "Current/Armory.h"
#include "Current/BattlePass.h"
#include "Current/Calendar.h"
#include "Current/Campaign.h"
#include "Current/Challenges.h"
#include "Current/Currencies.h"
#include "Current/DailyBonus.h"
#include "Current/Drops.h"
#include "Current/Equipment.h"
#include "Current/ExchangeEvents.h"
#include "Current/Features.h"
#include "Current/Feedback.h"
#include "Current/Gameplay.h"
#include "Current/Heroes.h"
#include "Current/HordeEvents.h"
#include "Current/InventoryReports.h"
#include "Current/Leaderboards.h"
#include "Current/Player.h"
#include "Current/Quests.h"
#include "Current/StateTable.h"
#include "Current/Store.h"
#include "Current/Subscriptions.h"
#include "Current/Talents.h"
#include "Current/Tasks.h"
#include "Current/Trials.h"
#include "Current/Tutorials.h"
#include "Json/Node.h"

// The player's whole progress: what a save holds, and what the rules change.
namespace Kvd::Meta::Rules {

struct SessionPreferencesData {
    bool cheatTrustDeviceTimeUsed = false;
};
DESCRIBED(SessionPreferencesData)

// The server's own, which no client needs.
struct ServerGameState {
    // Purchases and bonuses that the player has received, by the ids of their sources. None is given twice.
    Set<String> received;
};
DESCRIBED(ServerGameState)

struct GameState {
    // The version of the form in which it is saved.
    static const String Version;

    String version;
    Platform currentPlatform{}; // of the last session, as the next two
    String currentDeviceName;
    Partner currentPartner{};
    DateTime lastRequestTime = DateTime::UnixEpoch; // of the last command
    String ABTestingReference;

    DateTime creationTime = DateTime::UnixEpoch;
    SessionPreferencesData sessionPreferencesData;
    String nickname;

    AdRevenueState adRevenueState;
    StateTable<InterstitialPlacementState> interstitialPlacementStateTable;
    StateTable<WeaponPerkState> weaponPerksStateTable;
    StateTable<WeaponSkinState> weaponSkinStateTable;
    ArmoryPresetState armoryPresetState;
    StateTable<ConditionRewardsState> conditionRewardsStateTable;
    StateTable<CurrencyState> currencyStateTable;
    DailyBonusState dailyBonusState;
    StateTable<PityCounterState> pityCounterStateTable;
    StateTable<RandomDropElementState> randomDropElementStateTable;
    StateTable<RandomDropQueueState> randomDropQueueStateTable;
    StateTable<RandomDropCollectionTrackerState> randomDropCollectionTrackerStateTable;
    EquipmentCommonState equipmentCommonState;
    StateTable<EquipmentItemState> equipmentItemStateTable;
    StateTable<EquipmentSlotState> equipmentSlotStateTable;
    StateTable<GameplayEnemyKilledStatsState> gameplayEnemyKilledStatsTable;
    StateTable<GameplayRunStatsState> gameplayRunStatsStateTable;
    GameplayStatisticsState gameplayStatisticsState;
    GeoIpState geoIpState;
    StateTable<HeroTalentState> heroTalentStateTable;
    HeroTalentsState heroTalentsState;
    StateTable<HordeEventCompleteReportState> hordeEventCompleteReportStateTable;
    StateTable<HordeEventMilestoneState> hordeEventMilestoneStateTable;
    StateTable<HordeEventRunTrackerState> hordeEventRunTrackerStateTable;
    StateTable<HordeEventState> hordeEventStateTable;
    StateTable<LeaderboardState> leaderboardStateTable;
    StateTable<PersistentTokenState> persistentTokenStateTable;
    PlayerLevelState playerLevelState;
    PlayerNicknameState playerNicknameState;
    StateTable<PlayerTalentState> playerTalentStateTable;
    PlayerTalentsState playerTalentsState;
    RandomizerState randomizerState;
    RateMeState rateMeState;
    StateTable<RateMeTriggerState> rateMeTriggerStateTable;
    StateTable<RegionConditionFinishedState> regionConditionFinishedStateTable;
    StateTable<RegionGameplayStatisticsState> regionGameplayStatisticsStateTable;
    SubscriptionsCommonState subscriptionsCommonState;
    StateTable<SubscriptionState> subscriptionStateTable;
    TalentsReminderState talentsReminderState;
    TimeMetricsState timeMetricsState;
    StateTable<TrialsChapterState> trialsChapterStateTable;
    StateTable<TrialsSectorState> trialsSectorStateTable;
    StateTable<DropCounterState> dropCounterStateTable;
    StateTable<AdPlacementState> adPlacementStateTable;
    StateTable<AdShowState> adShowStateTable;
    AdShowTrackerState adShowTrackerState;
    InterstitialAdShowState interstitialAdShowState;
    StateTable<AfkRewardState> afkRewardStateTable;
    StateTable<BattlePassCompleteState> battlePassCompleteStateTable;
    StateTable<BattlePassMilestoneState> battlePassMilestoneStateTable;
    StateTable<BattlePassState> battlePassStateTable;
    StateTable<ChallengeTrackerState> challengeTrackerStateTable;
    StateTable<ChallengeDifficultyTrackerState> challengeDifficultyTrackerStateTable;
    StateTable<ChallengeDifficultyState> challengeDifficultyStateTable;
    StateTable<ChallengeState> challengeStateTable;
    StateTable<CurrencyTrackerState> currencyTrackerStateTable;
    CurrencyForAdsState currencyForAdsState;
    StateTable<ExchangeEventCompleteReportState> exchangeEventCompleteReportStateTable;
    StateTable<ExchangeEventState> exchangeEventStateTable;
    StateTable<FeatureUnlockState> featureUnlockStateTable;
    GameFlowState gameFlowState;
    StateTable<HeroSkinState> heroSkinStateTable;
    StateTable<HeroState> heroStateTable;
    HeroesState heroesState;
    StateTable<InquirerState> inquirerStateTable;
    NetPromoterScoreState netPromoterScoreState;
    StateTable<QuestState> questStateTable;
    StateTable<QuestTrackerState> questTrackerStateTable;
    StateTable<CampaignActRewardBoxClaimedState> campaignActRewardBoxClaimedStateTable;
    StateTable<CampaignActState> campaignActStateTable;
    CampaignsState campaignsState;
    StateTable<RegionState> regionStateTable;
    SkillSurveyState skillSurveyState;
    IapTrackersCommonState iapTrackersCommonState;
    StoreCommonState storeCommonState;
    StateTable<StorePendingRewardState> storePendingRewardStateTable;
    StorePopupCommonState storePopupCommonState;
    StateTable<StorePopupState> storePopupStateTable;
    StateTable<StoreProductState> storeProductStateTable;
    StateTable<StoreProductTrackerState> storeProductTrackerStateTable;
    StateTable<IapTrackerState> iapTrackerStateTable;
    StateTable<CompletedTutorialScenarioState> completedTutorialScenarioStateTable;
    StateTable<FinishedTutorialStepState> finishedTutorialStepStateTable;
    AnalyticsPlayerState analyticsPlayerState;
    ClockState clockState;
    StateTable<VisitedPeriodState> visitedPeriodStateTable;

    ServerGameState serverGameState;

    // Rows of records that the static data lacks now, by their tables. Only StateCodec saves them.
    JSON::NodeMap setAside;

    // Returns the state of a new player.
    static GameState Create(DateTime utcTime);
};
DESCRIBED(GameState)

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::GameState;
