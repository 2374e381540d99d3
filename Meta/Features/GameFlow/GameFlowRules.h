#pragma once
#include "Current/Gameplay.h"
#include "Records/GameFlow.h"
#include "Regions/RegionsRules.h"
#include "Rules/PlayRules.h"
#include "Rules/Protocol/CompressedData.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/Loadout.h"

namespace Kvd::GameFlow::Rules {

struct ApplyGameplayResultsReport {
    InventoryGiveReport gameRewards;
};
DESCRIBED(ApplyGameplayResultsReport)

// The start and the end of runs: takes the price, pays the result and passes it on to every feature that counts runs.
class GameFlowRules final : public IUpdateRules {
public:
    using CompressedResult = ServerProtocol::CompressedData<GameResultForPlayerPayload>;

    explicit GameFlowRules(PlayRules& rules);

    Ref<GameFlowConfigRef> gameFlowConfigRef() const;
    // Returns whether the player has the energy for a new run. Throws when something else is missing.
    bool CanStartGameplay() const;
    // Resumed runs and tutorials are free.
    const InventoryItemsPrice& GetStartPrice(bool isNewRun = true, bool isTutorial = false) const;
    EquipmentData GenerateEquipmentData() const;
    // Returns the abilities that require a region and whose region is unlocked.
    Set<EntityRefId> GetAvailableAbilities() const;
    // What the last run gave; nullptr before the first.
    std::shared_ptr<const InventoryRewards> GetLastMissionReward() const { return _state->lastMissionReward; }
    int32_t GetTotalRunCount() const { return _state->totalRunCount; }
    // Returns whether this run's result was the last one applied.
    bool IsAlreadyApplied(const GameResultForPlayerPayload& result) const;

    // Extra rewards repeat a part of what the last run gave.
    bool IsExtraRewardAvailable(Ref<ExtraMatchRewardConfigBaseRef> config, GameResultStatus status) const;
    bool IsExtraRewardReady(Ref<ExtraMatchRewardConditionConfigRef> config) const {
        return _rules.conditionRules.IsMet(config->condition);
    }
    InventoryRewards CalculateExtraReward(Ref<ExtraMatchRewardConfigBaseRef> config) const;

    bool CanForceCompleteRegion(Ref<RegionRef> region) const;
    int32_t GetForceRegionSkipUsedCount() const { return _state->forceRegionSkipUsedCount; }

    // Throws when the price can't be paid.
    void StartGameplay(Ref<RegionRef> region, bool isNewRun);
    // Throws for a result that is malformed, has a wrong hash or belongs to another run of a horde event. It would be
    // refused whenever it comes.
    void CheckResult(const GameResultForPlayerPayload& result) const;
    // The result is trusted, but it is refused when it fails the check or was just applied.
    ApplyGameplayResultsReport ApplyGameplayResults(const CompressedResult& resultsForPlayer);
    // Completes a region for the price of a run.
    void ForceCompleteRegion(Ref<RegionRef> region);

private:
    void Update() override { GiveConditionRewardIfWaiting(); }

    InventoryGiveReport PayResult(const GameResultForPlayerPayload& result);
    void RecordResult(const GameResultForPlayerPayload& result);
    void GiveConditionRewardIfWaiting();

    PlayRules& _rules;
    RegionsRules& _regions;
    Tracked<GameFlowState> _state;
};

} // namespace Kvd::GameFlow::Rules

using Kvd::GameFlow::Rules::ApplyGameplayResultsReport;
using Kvd::GameFlow::Rules::GameFlowRules;
