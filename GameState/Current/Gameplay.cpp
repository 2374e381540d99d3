#include "Current/Gameplay.h"

#include "Types/Describe.h"

namespace Kvd::GameFlow::Rules {

DESCRIBE(GameFlowState, FIELDS(lastMissionReward, totalRunCount, forceRegionSkipUsedCount, isConditionRewardWaiting))

} // namespace Kvd::GameFlow::Rules

namespace Kvd::Features::GameplayMetrics::State {

DESCRIBE(GameplayStatisticsState, FIELDS(roomsCleared, bossRoomsCleared, battleRoomsCleared, bossesKilled, gamesPlayed,
                                      campaignPlayed, gamesAbandoned, gamesWinTotal, gamesWinInRow, gamesLoseTotal,
                                      gamesLoseInRow, enemiesKilledWithHeadshot, timeInGameplaySeconds))
DESCRIBE(GameplayRunStatsState,
    FIELDS(gameplayType, gamesAbandoned, winStreak, winTotal, loseStreak, loseTotal) UNIQUE(gameplayType))
DESCRIBE(GameplayEnemyKilledStatsState, FIELDS(enemyRef, killCounter) UNIQUE(enemyRef))

} // namespace Kvd::Features::GameplayMetrics::State
