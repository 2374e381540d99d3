#pragma once
#include "Current/Gameplay.h"
#include "Records/CounterTasks.h"
#include "Records/GameFlow.h"
#include "Records/GameplayConfig.h"
#include "Rules/PlayRules.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::GameplayMetrics::Rules {

// Lifetime counters over all finished runs, in total and per gameplay type.
class GameplayStatisticsRules final : public IStartupRules {
public:
    explicit GameplayStatisticsRules(PlayRules& rules);

    int32_t GetGamesPlayed() const { return _totals->gamesPlayed; }
    int32_t GetGamesAbandoned() const { return _totals->gamesAbandoned; }
    int32_t GetGamesWinTotal() const { return _totals->gamesWinTotal; }
    int32_t GetGamesWinInRow() const { return _totals->gamesWinInRow; }
    int32_t GetGamesLoseTotal() const { return _totals->gamesLoseTotal; }
    int32_t GetGamesLoseInRow() const { return _totals->gamesLoseInRow; }
    int32_t GetCampaignPlayed() const { return _totals->campaignPlayed; }
    int32_t GetBossRoomsCleared() const { return _totals->bossRoomsCleared; }
    int32_t GetBattleRoomsCleared() const { return _totals->battleRoomsCleared; }
    int32_t GetBossesKilled() const { return _totals->bossesKilled; }
    int32_t GetEnemiesKilled(Ref<EntityRef> enemy) const;
    int64_t GetAllEnemiesKilled() const;
    int32_t GetEnemiesKilledWithHeadshot() const { return _totals->enemiesKilledWithHeadshot; }
    int64_t GetTimeInGameplaySeconds() const { return _totals->timeInGameplaySeconds; }

    int32_t GetGamesAbandoned(GameplayType type) const { return RunsOf(type).gamesAbandoned; }
    int32_t GetGamesWinTotal(GameplayType type) const { return RunsOf(type).winTotal; }
    int32_t GetGamesWinInRow(GameplayType type) const { return RunsOf(type).winStreak; }
    int32_t GetGamesLoseTotal(GameplayType type) const { return RunsOf(type).loseTotal; }
    int32_t GetGamesLoseInRow(GameplayType type) const { return RunsOf(type).loseStreak; }

    // An abandoned run counts as played and adds its head shots and time, nothing else.
    void TrackGameplayFinished(const GameResultForPlayerPayload& result);
    void UpdateGameplayRunStats(GameplayType type, GameResultStatus status);

private:
    void Start() override;

    void AddTasks(TaskRules& tasks);
    void AddConditions(PlayRules& rules);
    const GameplayRunStatsState& RunsOf(GameplayType type) const {
        return _runs.GetOrDefault(&GameplayRunStatsState::gameplayType, type);
    }
    int64_t GetRunCount(RunCountType type) const;
    void TrackProgress(const GameResultForPlayerPayload& result);

    Tracked<GameplayStatisticsState> _totals;
    TrackedTable<GameplayRunStatsState> _runs;
    TrackedTable<GameplayEnemyKilledStatsState> _kills;
};

} // namespace Kvd::Features::GameplayMetrics::Rules

using Kvd::Features::GameplayMetrics::Rules::GameplayStatisticsRules;
