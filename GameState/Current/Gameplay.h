#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/InventoryRewards.h"

namespace Kvd::GameFlow::Rules {

struct GameFlowState {
    std::shared_ptr<InventoryRewards> lastMissionReward; // what the last run gave
    int32_t totalRunCount = 0;
    int32_t forceRegionSkipUsedCount = 0;
    bool isConditionRewardWaiting = false; // the extra reward of the last run can be taken
};

} // namespace Kvd::GameFlow::Rules

namespace Kvd::Features::GameplayMetrics::State {

struct GameplayStatisticsState {
    int32_t roomsCleared = 0;
    int32_t bossRoomsCleared = 0;
    int32_t battleRoomsCleared = 0;
    int32_t bossesKilled = 0;
    int32_t gamesPlayed = 0;
    int32_t campaignPlayed = 0;
    int32_t gamesAbandoned = 0;
    int32_t gamesWinTotal = 0;
    int32_t gamesWinInRow = 0;
    int32_t gamesLoseTotal = 0;
    int32_t gamesLoseInRow = 0;
    int32_t enemiesKilledWithHeadshot = 0;
    int64_t timeInGameplaySeconds = 0;
};

struct GameplayRunStatsState {
    std::optional<GameplayType> gameplayType;
    int32_t gamesAbandoned = 0;
    int32_t winStreak = 0;
    int32_t winTotal = 0;
    int32_t loseStreak = 0;
    int32_t loseTotal = 0;
};

struct GameplayEnemyKilledStatsState {
    Ref<EntityRef> enemyRef;
    int32_t killCounter = 0;
};

} // namespace Kvd::Features::GameplayMetrics::State
