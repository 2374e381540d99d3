#pragma once
#include "GameFlow/GameFlowRules.h"
#include "Rules/Command.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/Loadout.h"

namespace Kvd::GameFlow::Model {

// Starts campaign runs and applies the results of all runs.
class GameFlowModel final : public FeatureModel<GameFlowRules, "gameFlow"> {
public:
    using FeatureModel::FeatureModel;

    int64_t totalRunCount() const { return rules.GetTotalRunCount(); }
    EquipmentData GenerateEquipmentData() const { return rules.GenerateEquipmentData(); }

    // Pays at once and throws when it can't. Returns the task of the server's answer, which a run awaits before its
    // first room.
    Async<> StartGameplay(Ref<RegionRef> region, bool isNewRun) const {
        return _startGameplay.Confirmed(region, isNewRun);
    }
    // Pays at once, and completes when the server has saved the result. Does nothing for a result without a reward
    // list, or for the run that was applied last.
    Async<> ApplyGameplayResults(String runId, GameResultForPlayerPayload result) const;

private:
    const Command<&Rules::StartGameplay, "StartGameplay", "regionRef, isNewRun"> _startGameplay{meta};
    const Command<&Rules::ApplyGameplayResults, "ApplyGameplayResults", "resultsForPlayer"> _applyGameplayResults{meta};
};

} // namespace Kvd::GameFlow::Model

using Kvd::GameFlow::Model::GameFlowModel;
