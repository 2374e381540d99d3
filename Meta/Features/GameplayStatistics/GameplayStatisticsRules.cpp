#include "GameplayStatistics/GameplayStatisticsRules.h"

#include "GameplayStatistics/RunCounters.h"
#include "Records/Bots.h"
#include "Records/PlayerConditions.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"

namespace Kvd::Features::GameplayMetrics::Rules {

using Totals = GameplayStatisticsState;

static const MetaFeature<GameplayStatisticsRules> gameplayStatisticsFeature;

GameplayStatisticsRules::GameplayStatisticsRules(PlayRules& rules)
    : _totals(rules.state), _runs(rules.state), _kills(rules.state) {
    AddTasks(rules.taskRules);
    AddConditions(rules);
}

void GameplayStatisticsRules::AddTasks(TaskRules& tasks) {
    tasks.Add<ClearBossesRoomsTaskRef>([this](const auto&) { return GetBossRoomsCleared(); });
    tasks.Add<ClearRoomsTaskRef>([this](const auto&) { return GetBattleRoomsCleared(); });
    tasks.Add<KillBossesTaskRef>([this](const auto&) { return GetBossesKilled(); });
    tasks.Add<KillEnemiesTaskRef>([this](const auto&) { return GetAllEnemiesKilled(); });
    tasks.Add<KillEnemiesWithHeadshotTaskRef>([this](const auto&) { return GetEnemiesKilledWithHeadshot(); });
    tasks.Add<KillBotTaskRef>([this](const auto& task) { return GetEnemiesKilled(task.botAssemblyRef); });
    tasks.Add<StartCampaignTaskRef>([this](const auto&) { return GetCampaignPlayed(); });
    tasks.Add<TimeInGameplayTaskRef>([this](const auto&) { return GetTimeInGameplaySeconds(); });
    tasks.Add<StartGameplayTaskRef>(
        [this](const auto& task) { return GetGamesPlayed() - (task.needCountsAbandoned ? 0 : GetGamesAbandoned()); });
    tasks.Add<GameplayCountTaskRef>([this](const auto& task) { return GetRunCount(task.runCountType); });
    tasks.Add<GameplayTypeRunCountTaskRef>(
        [this](const auto& task) { return RunCountOf(RunsOf(task.gameplayType), task.countType); });
}

void GameplayStatisticsRules::AddConditions(PlayRules& rules) {
    ConditionRules& conditions = rules.conditionRules;
    conditions.Add<GameplayCountConditionRef>([this, &rules](const auto& condition) {
        return GetGamesPlayed() >= rules.evaluator.Evaluate(condition.count).Truncate();
    });
    conditions.Add<GameplayRunCountConditionRef>([this](const auto& condition) {
        return GetRunCount(condition.countType);
    }, &GameplayRunCountConditionRef::count);
    conditions.Add<GameplayTypeRunCountConditionRef>([this](const auto& condition) {
        return RunCountOf(RunsOf(condition.gameplayType), condition.countType);
    }, &GameplayTypeRunCountConditionRef::count);
    conditions.Add<TimeInGameplayConditionRef>(
        [this](const auto&) { return GetTimeInGameplaySeconds(); }, &TimeInGameplayConditionRef::totalTime);
}

int32_t GameplayStatisticsRules::GetEnemiesKilled(Ref<EntityRef> enemy) const {
    return _kills.GetOrDefault(&GameplayEnemyKilledStatsState::enemyRef, enemy).killCounter;
}

int64_t GameplayStatisticsRules::GetAllEnemiesKilled() const {
    int64_t kills = 0;
    for (const auto& enemy : _kills.All()) kills += enemy->killCounter;
    return kills;
}

// Over all gameplay types, `All` includes abandoned runs.
int64_t GameplayStatisticsRules::GetRunCount(RunCountType type) const {
    if (type == RunCountType::All) return GetGamesPlayed();
    const GameplayRunStatsState runs{.winStreak = GetGamesWinInRow(),
        .winTotal = GetGamesWinTotal(),
        .loseStreak = GetGamesLoseInRow(),
        .loseTotal = GetGamesLoseTotal()};
    return RunCountOf(runs, type);
}

void GameplayStatisticsRules::TrackGameplayFinished(const GameResultForPlayerPayload& result) {
    CheckRunStatus(result.status);
    if (result.gameplayType == GameplayType::Campaign) Increase(_totals, &Totals::campaignPlayed);
    Increase(_totals, &Totals::gamesPlayed);
    if (result.status == GameResultStatus::Abandoned)
        Increase(_totals, &Totals::gamesAbandoned);
    else
        TrackProgress(result);
    Increase(_totals, &Totals::enemiesKilledWithHeadshot, result.enemiesKilledWithHeadshot);
    Increase(_totals, &Totals::timeInGameplaySeconds, result.timeInGameplaySeconds);
}

void GameplayStatisticsRules::TrackProgress(const GameResultForPlayerPayload& result) {
    Increase(_totals, &Totals::roomsCleared, result.lastPassedRoomIndex);
    Increase(_totals, &Totals::bossesKilled, result.bossesKilledCount);
    Increase(_totals, &Totals::bossRoomsCleared, result.bossRoomsCleared);
    Increase(_totals, &Totals::battleRoomsCleared, result.battleRoomsCleared);
    for (const auto& [enemy, amount] : result.enemiesKilled)
        if (enemy)
            Increase(_kills.GetOrAdd(&GameplayEnemyKilledStatsState::enemyRef, enemy),
                &GameplayEnemyKilledStatsState::killCounter, amount);
    if (result.status == GameResultStatus::Saved) return;
    const bool isWin = result.status == GameResultStatus::Win;
    Increase(_totals, isWin ? &Totals::gamesWinTotal : &Totals::gamesLoseTotal);
    Increase(_totals, isWin ? &Totals::gamesWinInRow : &Totals::gamesLoseInRow);
    _totals.Set(isWin ? &Totals::gamesLoseInRow : &Totals::gamesWinInRow, 0);
}

void GameplayStatisticsRules::UpdateGameplayRunStats(GameplayType type, GameResultStatus status) {
    CountRun(_runs.GetOrAdd(&GameplayRunStatsState::gameplayType, type), status);
}

void GameplayStatisticsRules::Start() {
    using enum GameplayType;
    for (const GameplayType type : {Campaign, Challenge, Trials, HordeEvent, Tutorial})
        _runs.GetOrAdd(&GameplayRunStatsState::gameplayType, type);
}

} // namespace Kvd::Features::GameplayMetrics::Rules
