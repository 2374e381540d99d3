#pragma once
#include "Regions/RegionFinishedConditionRules.h"
#include "Regions/RegionGameplayStatisticsRules.h"
#include "Regions/RegionsRules.h"
#include "Rules/PlayRules.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

// Finishes the region objectives that are met, and starts to track new ones, after each run and at session start.
class RegionGameplayStatisticsTrackerRules final : public IStartupRules {
public:
    explicit RegionGameplayStatisticsTrackerRules(PlayRules& rules);

    // Tracks the result of a run. The game flow calls it once the result is verified.
    void TrackVerifiedResult(const GameResultForPlayerPayload& result);
    // The command. Throws when hashes are checked and that of the result is wrong.
    void TrackGameplayFinished(const GameResultForPlayerPayload& result);
    // Call it when regions were unlocked without a run.
    void UpdateRegionConditions();

private:
    void Start() override { UpdateRegionConditions(); }

    void FinishAndCleanupRegionConditions();

    PlayRules& _rules;
    const RegionsRules& _regions;
    RegionGameplayStatisticsRules& _statistics;
    RegionFinishedConditionRules& _finished;
};

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules

using Kvd::Features::Regions::GameplayStatistics::Rules::RegionGameplayStatisticsTrackerRules;
