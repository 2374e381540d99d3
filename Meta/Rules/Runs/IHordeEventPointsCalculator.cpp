#include "Rules/Runs/IHordeEventPointsCalculator.h"

#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Rules {

DESCRIBE(PointsCalculationReport,
    FIELDS(totalPoints, pointsForBattlePass, pendingPointsForBattlePass, pointsForWinStreak, basePoints))

} // namespace Kvd::Features::HordeEvent::Rules
