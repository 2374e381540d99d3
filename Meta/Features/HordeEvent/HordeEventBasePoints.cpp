#include "HordeEvent/HordeEventBasePoints.h"

#include "Records/Bots.h"

namespace Kvd::Features::HordeEvent::Rules {

int32_t PointsForKill(const HordeEventDifficultyRef& difficulty, Ref<BotAssemblyRef> bot) {
    const int32_t* points = difficulty.pointsForEnemy.Find(bot);
    return points ? *points : difficulty.defaultPointsForEnemy;
}

int32_t BasePoints(
    const HordeEventDifficultyRef& difficulty, bool isWin, const IHordeEventPointsCalculator::KilledBots& killedBots) {
    int64_t points = isWin ? difficulty.basePointsMissionSuccess : difficulty.basePointsMissionFail;
    for (const auto& [bot, count] : killedBots) points += int64_t{PointsForKill(difficulty, bot)} * count;
    return std::clamp<int64_t>(points, 0, std::numeric_limits<int32_t>::max());
}

} // namespace Kvd::Features::HordeEvent::Rules
