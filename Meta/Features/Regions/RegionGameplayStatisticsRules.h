#pragma once
#include "Current/Campaign.h"
#include "Regions/RegionFinishedConditionRules.h"
#include "Rules/ByClass.h"
#include "Rules/PlayRules.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

// The running value of each tracked region objective: a count, or a best time in seconds.
class RegionGameplayStatisticsRules {
public:
    explicit RegionGameplayStatisticsRules(PlayRules& rules);

    bool StatisticsExists(Ref<RegionConditionRef> condition) const { return bool(Find(condition)); }
    bool StatisticsExists(Ref<RegionRef> region) const;
    // Returns 0 for an objective that is not tracked.
    int32_t GetStatisticsValue(Ref<RegionConditionRef> condition) const;

    void CreateStatistics(Ref<RegionConditionRef> condition);
    void RemoveStatistics(Ref<RegionConditionRef> condition);
    // Removes the rows of objectives that have left the static data.
    void CleanUpEmptyConditionStatistics();
    // Updates the tracked objectives of the played region, if it is a campaign region.
    void Track(const GameResultForPlayerPayload& result);

private:
    using Result = GameResultForPlayerPayload;
    using Row = Tracked<RegionGameplayStatisticsState>;

    Row Find(Ref<RegionConditionRef> condition) const;
    void AddWinObjectives();
    void AddKillObjectives();
    template<class T, class F> void AddCounter(F countOf);
    template<class T, class F> void AddWinCounter(F countOf);
    template<class T, class F> void AddKillCounter(F counts);
    template<class T, class F> void AddBestTime(F secondsOf);

    PlayRules& _rules;
    const RegionFinishedConditionRules& _finished;
    TrackedTable<RegionGameplayStatisticsState> _statistics;
    Kvd::Meta::ByClass<std::function<void(const RegionConditionRef&, Row, const Result&)>> _trackers;
};

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules

using Kvd::Features::Regions::GameplayStatistics::Rules::RegionGameplayStatisticsRules;
