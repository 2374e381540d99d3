#include "Current/GameState.h"

namespace Kvd::Meta::Rules {

const String GameState::Version = "2.4.1";

GameState GameState::Create(DateTime utcTime) {
    GameState state;
    state.version = Version;
    state.creationTime = state.lastRequestTime = utcTime;
    return state;
}

DESCRIBE(SessionPreferencesData, FIELDS(cheatTrustDeviceTimeUsed))
DESCRIBE(ServerGameState, FIELDS(received))
DESCRIBE(GameState,
    PROPERTIES(version, currentPlatform, currentDeviceName, currentPartner, lastRequestTime, ABTestingReference) FIELDS(
        creationTime, sessionPreferencesData, nickname, adRevenueState, interstitialPlacementStateTable,
        weaponPerksStateTable, weaponSkinStateTable, armoryPresetState, conditionRewardsStateTable, currencyStateTable,
        dailyBonusState, pityCounterStateTable, randomDropElementStateTable, randomDropQueueStateTable,
        randomDropCollectionTrackerStateTable, equipmentCommonState, equipmentItemStateTable, equipmentSlotStateTable,
        gameplayEnemyKilledStatsTable, gameplayRunStatsStateTable, gameplayStatisticsState, geoIpState,
        heroTalentStateTable, heroTalentsState, hordeEventCompleteReportStateTable, hordeEventMilestoneStateTable,
        hordeEventRunTrackerStateTable, hordeEventStateTable, leaderboardStateTable, persistentTokenStateTable,
        playerLevelState, playerNicknameState, playerTalentStateTable, playerTalentsState, randomizerState, rateMeState,
        rateMeTriggerStateTable, regionConditionFinishedStateTable, regionGameplayStatisticsStateTable,
        subscriptionsCommonState, subscriptionStateTable, talentsReminderState, timeMetricsState,
        trialsChapterStateTable, trialsSectorStateTable, dropCounterStateTable, adPlacementStateTable, adShowStateTable,
        adShowTrackerState, interstitialAdShowState, afkRewardStateTable, battlePassCompleteStateTable,
        battlePassMilestoneStateTable, battlePassStateTable, challengeTrackerStateTable,
        challengeDifficultyTrackerStateTable, challengeDifficultyStateTable, challengeStateTable,
        currencyTrackerStateTable, currencyForAdsState, exchangeEventCompleteReportStateTable, exchangeEventStateTable,
        featureUnlockStateTable, gameFlowState, heroSkinStateTable, heroStateTable, heroesState, inquirerStateTable,
        netPromoterScoreState, questStateTable, questTrackerStateTable, campaignActRewardBoxClaimedStateTable,
        campaignActStateTable, campaignsState, regionStateTable, skillSurveyState, iapTrackersCommonState,
        storeCommonState, storePendingRewardStateTable, storePopupCommonState, storePopupStateTable,
        storeProductStateTable, storeProductTrackerStateTable, iapTrackerStateTable,
        completedTutorialScenarioStateTable, finishedTutorialStepStateTable, analyticsPlayerState, clockState,
        visitedPeriodStateTable, serverGameState))

} // namespace Kvd::Meta::Rules
