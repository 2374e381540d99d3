#pragma once
#include "Records/CounterTasks.h"
#include "Records/GameFlow.h"
#include "Rules/Rows.h"

namespace Kvd::Features::GameplayMetrics::Rules {

// Throws for a status that no run can have.
inline void CheckRunStatus(GameResultStatus status) {
    if (status < GameResultStatus::Win || status > GameResultStatus::Abandoned)
        throw ArgumentOutOfRangeException("status");
}

// Counts a run in a row of run counters. A win ends a losing streak and the other way round.
template<class Row> void CountRun(Tracked<Row> row, GameResultStatus status) {
    CheckRunStatus(status);
    if (status == GameResultStatus::Abandoned) Increase(row, &Row::gamesAbandoned);
    if (status != GameResultStatus::Win && status != GameResultStatus::Loose) return;
    const bool isWin = status == GameResultStatus::Win;
    Increase(row, isWin ? &Row::winTotal : &Row::loseTotal);
    Increase(row, isWin ? &Row::winStreak : &Row::loseStreak);
    row.Set(isWin ? &Row::loseStreak : &Row::winStreak, 0);
}

// Reads a row of run counters. `All` counts wins and losses, not abandoned runs.
template<class Row> int64_t RunCountOf(const Row& row, RunCountType type) {
    switch (type) {
    case RunCountType::All: return int64_t{row.winTotal} + row.loseTotal;
    case RunCountType::WinTotal: return row.winTotal;
    case RunCountType::WinInRow: return row.winStreak;
    case RunCountType::LoseTotal: return row.loseTotal;
    case RunCountType::LoseInRow: return row.loseStreak;
    }
    throw ArgumentOutOfRangeException("countType");
}

} // namespace Kvd::Features::GameplayMetrics::Rules
