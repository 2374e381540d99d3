#include "Regions/RegionGameplayStatisticsTrackerRules.h"

#include "Records/Campaign.h"
#include "Records/GameplayConfig.h"
#include "Regions/RegionGameplayStatisticsTrackerModel.h"
#include "Rules/MetaFeature.h"
#include "Rules/Runs/VerifyGameplayResult.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

static const MetaFeature<RegionGameplayStatisticsTrackerRules, RegionGameplayStatisticsTrackerModel>
    regionGameplayStatisticsTrackerFeature;

RegionGameplayStatisticsTrackerRules::RegionGameplayStatisticsTrackerRules(PlayRules& rules)
    : _rules(rules), _regions(rules.Get<RegionsRules>()), _statistics(rules.Get<RegionGameplayStatisticsRules>()),
      _finished(rules.Get<RegionFinishedConditionRules>()) {}

void RegionGameplayStatisticsTrackerRules::TrackVerifiedResult(const GameResultForPlayerPayload& result) {
    _statistics.Track(result);
    UpdateRegionConditions();
}

void RegionGameplayStatisticsTrackerRules::TrackGameplayFinished(const GameResultForPlayerPayload& result) {
    VerifyGameplayResult(result, _rules.configRef);
    TrackVerifiedResult(result);
}

void RegionGameplayStatisticsTrackerRules::UpdateRegionConditions() {
    FinishAndCleanupRegionConditions();
    for (const Ref<RegionRef> region : _rules.reference->GetAll<RegionRef>()) {
        if (region->gameplayType != GameplayType::Campaign || !_regions.IsUnlocked(region)) continue;
        for (const Ref<RegionConditionRef> condition : region->conditions)
            if (_regions.IsConditionsEnabled(region->actRef) && !_finished.IsFinished(condition))
                _statistics.CreateStatistics(condition);
    }
}

void RegionGameplayStatisticsTrackerRules::FinishAndCleanupRegionConditions() {
    _statistics.CleanUpEmptyConditionStatistics();
    for (const Ref<RegionRef> region : _rules.reference->GetAll<RegionRef>())
        for (const Ref<RegionConditionRef> condition : region->conditions) {
            if (!_statistics.StatisticsExists(condition)) continue;
            if (!_regions.IsUnlocked(region)) {
                _statistics.RemoveStatistics(condition);
            } else if (_rules.conditionRules.IsMet(condition)) {
                _statistics.RemoveStatistics(condition);
                _finished.SetFinished(condition);
            }
        }
}

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules
