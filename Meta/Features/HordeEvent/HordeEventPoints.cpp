#include "Current/HordeEvents.h"
#include "GameplayStatistics/RunCounters.h"
#include "HordeEvent/HordeEventBasePoints.h"
#include "HordeEvent/HordeEventRules.h"
#include "Portable/Math.h"
#include "Records/Bots.h"
#include "Records/FeatureConditions.h"
#include "Records/GameFlow.h"
#include "Records/HordeEvents.h"
#include "Records/Store.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/IHordeEventPointsCalculator.h"
#include "Text/Format.h"

namespace Kvd::Features::HordeEvent::Rules {

static int32_t ClampPoints(int64_t points) {
    return std::clamp<int64_t>(points, 0, std::numeric_limits<int32_t>::max());
}

Tracked<HordeEventRunTrackerState> HordeEventRules::FindRuns(
    Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
    return _runs.Find(
        [=](const HordeEventRunTrackerState& row) { return row.eventRef == event && row.difficultyRef == difficulty; });
}

HordeEventRunTrackerState HordeEventRules::RunsOf(
    Ref<HordeEventRef> event, Ref<HordeEventDifficultyRef> difficulty) const {
    const auto runs = FindRuns(event, difficulty);
    return runs ? *runs : HordeEventRunTrackerState();
}

int32_t HordeEventRules::GetTotalProgress(HordeEventId id) const {
    return ClampPoints(_leaderboards.GetOwnValueForLeaderboard(GetEventRef(id)->leaderboardRef).value_or(0));
}

// Both bonuses are taken of the base points; they do not compound.
PointsCalculationReport HordeEventRules::AddBonuses(HordeEventId id, int32_t basePoints, int32_t winStreak) const {
    const auto bonus = [=](int64_t percent) { return Math::FloorToInt(float(basePoints) * float(percent) / 100); };
    PointsCalculationReport report{
        .pointsForWinStreak = bonus(int64_t{winStreak} * GetEventRef(id)->winStreakRewardBonusStepPercents),
        .basePoints = basePoints};
    const int32_t battlePassBonus = bonus(GetPremiumBonusPointsPercent(id));
    if (IsPremiumPurchased(id))
        report.pointsForBattlePass = battlePassBonus;
    else
        report.pendingPointsForBattlePass = battlePassBonus;
    report.totalPoints = ClampPoints(int64_t{basePoints} + report.pointsForWinStreak + report.pointsForBattlePass);
    return report;
}

PointsCalculationReport HordeEventRules::GetMissionSuccessPoints(
    HordeEventDifficultyId id, const KilledBots& killedBots, int32_t winStreak) const {
    return AddBonuses(id.eventId, BasePoints(*GetDifficultyRef(id), true, killedBots), winStreak);
}

PointsCalculationReport HordeEventRules::GetMissionFailPoints(
    HordeEventDifficultyId id, const KilledBots& killedBots) const {
    return AddBonuses(id.eventId, BasePoints(*GetDifficultyRef(id), false, killedBots), 0);
}

int32_t HordeEventRules::GetPointsForKilledBots(HordeEventDifficultyId id, Ref<BotAssemblyRef> bot) const {
    // The event may have ended during the run.
    return _events.Find(id.eventId) ? PointsForKill(*GetDifficultyRef(id), bot) : 0;
}

PointsCalculationReport HordeEventRules::CalculatePoints(
    const GameResultForPlayerPayload& result, HordeEventDifficultyId id, int32_t winStreak) const {
    KilledBots killedBots;
    for (const auto& [enemy, amount] : result.enemiesKilled)
        if (const Ref<BotAssemblyRef> bot = enemy.As<BotAssemblyRef>()) killedBots.GetOrAdd(bot) += amount;
    return result.status == GameResultStatus::Win ? GetMissionSuccessPoints(id, killedBots, winStreak)
                                                  : GetMissionFailPoints(id, killedBots);
}

int32_t HordeEventRules::CalculateNewWinStreak(const GameResultForPlayerPayload& result, HordeEventId id) const {
    return result.status == GameResultStatus::Win
               ? std::min(_events.Get(id)->currentWinStreak + 1, GetWinStreakLimit(id))
               : 0;
}

int32_t HordeEventRules::CalculatePointsFromGameResult(
    const GameResultForPlayerPayload& result, HordeEventDifficultyId id) const {
    return CalculatePoints(result, id, CalculateNewWinStreak(result, id.eventId)).totalPoints;
}

bool HordeEventRules::IsAwaitedResult(const GameResultForPlayerPayload& result) const {
    if (!result.hordeEventDifficultyId || !result.hordeEventMatchId) return false;
    const Row row = _events.Find(result.hordeEventDifficultyId->eventId);
    if (!row || !row->matchId) return false;
    if (row->matchId != result.hordeEventMatchId)
        throw InvalidOperationException(Format(
            "Passed match id {0} doesn't match id in state {1}", result.hordeEventMatchId->id, row->matchId->id));
    // A run that ends after the period earns nothing.
    return GetDifficultyRef(*result.hordeEventDifficultyId) && row->status == HordeEventStatus::Started;
}

void HordeEventRules::ApplyGameplayResults(const GameResultForPlayerPayload& result) {
    if (!IsAwaitedResult(result)) return;
    const HordeEventDifficultyId id = *result.hordeEventDifficultyId;
    Row row = _events.Get(id.eventId);
    const PointsCalculationReport points = CalculatePoints(result, id, row->currentWinStreak);
    row.Set(&HordeEventState::pendingPointsForBattlePass, points.pendingPointsForBattlePass);
    AddPoints(row->eventRef, points.totalPoints);
    const int32_t streak = CalculateNewWinStreak(result, id.eventId);
    row.Set(&HordeEventState::currentWinStreak, streak);
    row.Set(&HordeEventState::winStreakResetTime,
        _rules.utcTime() + (streak ? row->eventRef->winStreakActiveTime : TimeSpan()));
    row.Set(&HordeEventState::matchId, std::nullopt);

    Tracked<HordeEventRunTrackerState> runs = FindRuns(row->eventRef, GetDifficultyRef(id));
    if (!runs) {
        runs = _runs.Add();
        runs.Set(&HordeEventRunTrackerState::eventRef, row->eventRef);
        runs.Set(&HordeEventRunTrackerState::difficultyRef, GetDifficultyRef(id));
    }
    GameplayMetrics::Rules::CountRun(runs, result.status);
}

void HordeEventRules::AddPoints(Ref<HordeEventRef> event, int32_t points) {
    if (_leaderboards.IsLeaderboardActive(event->leaderboardRef))
        _leaderboards.IncrementValueForLeaderboard(event->leaderboardRef, points);
}

// The premium that is bought right after a run counts for that run, too.
void HordeEventRules::PayHeldBackPoints(Ref<StoreProductRef> product) {
    for (Row row : _events.All())
        if (product && row->eventRef->gameplayPremiumProductRef == product) {
            AddPoints(row->eventRef, row->pendingPointsForBattlePass);
            row.Set(&HordeEventState::pendingPointsForBattlePass, 0);
            return;
        }
}

} // namespace Kvd::Features::HordeEvent::Rules
