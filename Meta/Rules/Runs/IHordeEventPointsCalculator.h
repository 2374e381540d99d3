#pragma once
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::HordeEvent::Rules {

// The points of one run in a horde event.
struct PointsCalculationReport {
    int32_t totalPoints = 0;
    int32_t pointsForBattlePass = 0;        // the premium's bonus, included in the total
    int32_t pendingPointsForBattlePass = 0; // the bonus that the premium would have added
    int32_t pointsForWinStreak = 0;         // included in the total
    int32_t basePoints = 0;                 // for the outcome and the kills
};
DESCRIBED(PointsCalculationReport)

class IHordeEventPointsCalculator {
public:
    using KilledBots = Map<Ref<BotAssemblyRef>, int32_t>;

    virtual ~IHordeEventPointsCalculator() = default;

    virtual PointsCalculationReport GetMissionSuccessPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots, int32_t winStreak) const = 0;
    virtual PointsCalculationReport GetMissionFailPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots) const = 0;
    // Returns the points for one kill.
    virtual int32_t GetPointsForKilledBots(HordeEventDifficultyId id, Ref<BotAssemblyRef> bot) const = 0;
};

} // namespace Kvd::Features::HordeEvent::Rules

using Kvd::Features::HordeEvent::Rules::IHordeEventPointsCalculator;
using Kvd::Features::HordeEvent::Rules::PointsCalculationReport;
