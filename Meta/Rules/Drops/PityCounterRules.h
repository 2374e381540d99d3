#pragma once
#include "Records/RandomDrops.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Drop::Rules {

// Whether the item is all of what the player waits for.
bool MatchesAll(const InventoryRef& item, const List<Ref<PityCounterMatcherBaseRef>>& matchers);

// Counts the drops until the player gets what he waits for.
class PityCounterRules {
public:
    explicit PityCounterRules(PlayRules& rules) : _counters(rules.state) {}

    // The next drop is sure.
    bool IsReady(const PityCounterRef& counter) const;
    int32_t GetCountLeft(const PityCounterRef& counter) const;

    void CountDrop(const PityCounterRef& counter, const InventoryRef& item);

private:
    TrackedTable<PityCounterState> _counters;
};

} // namespace Kvd::Features::Drop::Rules

using Kvd::Features::Drop::Rules::PityCounterRules;
