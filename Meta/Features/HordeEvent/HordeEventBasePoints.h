#pragma once
#include "Records/HordeEvents.h"
#include "Reference/Reference.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/IHordeEventPointsCalculator.h"

namespace Kvd::Features::HordeEvent::Rules {

// Returns the points for one kill.
int32_t PointsForKill(const HordeEventDifficultyRef& difficulty, Ref<BotAssemblyRef> bot);
// Returns the points for the outcome and the kills, before any bonus; never below 0.
int32_t BasePoints(
    const HordeEventDifficultyRef& difficulty, bool isWin, const IHordeEventPointsCalculator::KilledBots& killedBots);

// Calculates points for matches that run without a game state: uses the first event of the static data and adds no
// bonuses.
class HordeEventPointsCalculatorDummy final : public IHordeEventPointsCalculator {
public:
    explicit HordeEventPointsCalculatorDummy(std::shared_ptr<const IReference> reference)
        : _reference(std::move(reference)) {}

    PointsCalculationReport GetMissionSuccessPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots, int32_t) const override {
        return {BasePoints(DifficultyOf(id), true, killedBots)};
    }
    PointsCalculationReport GetMissionFailPoints(
        HordeEventDifficultyId id, const KilledBots& killedBots) const override {
        return {BasePoints(DifficultyOf(id), false, killedBots)};
    }
    int32_t GetPointsForKilledBots(HordeEventDifficultyId id, Ref<BotAssemblyRef> bot) const override {
        return PointsForKill(DifficultyOf(id), bot);
    }

private:
    const HordeEventDifficultyRef& DifficultyOf(HordeEventDifficultyId id) const {
        return *_reference->GetAll<HordeEventRef>()[0]->difficulties[id.index];
    }

    std::shared_ptr<const IReference> _reference;
};

} // namespace Kvd::Features::HordeEvent::Rules

using Kvd::Features::HordeEvent::Rules::HordeEventPointsCalculatorDummy;
