#pragma once
#include "Records/GameFlow.h"
#include "Records/GameplayConfig.h"
#include "Rules/Drops/GameplayDrop.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::DropCounters::Rules {

// Drop counters that last beyond a run.
class DropCounterRules {
public:
    explicit DropCounterRules(PlayRules& rules) : _rules(rules), _saved(rules.state) {}

    // Returns the saved counters that count at this place of a run.
    DropCounters GetActiveCountersForRun(const RegionRef& region, int32_t roomIndex, GameplayType gameplayType) const;

    void SaveCountersAfterGameplay(const DropCounters& counters, GameResultStatus status);

private:
    PlayRules& _rules;
    TrackedTable<DropCounterState> _saved;
};

} // namespace Kvd::Features::DropCounters::Rules

using Kvd::Features::DropCounters::Rules::DropCounterRules;
