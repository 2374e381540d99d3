#pragma once
#include "Rules/Numbers/RandomHelper.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Randomizer::Rules {

// Chance for rules. Each draw takes the next seed of one chain in the saved state, so that player and server draw the
// same.
class RandomizerRules {
public:
    explicit RandomizerRules(PlayRules& rules) : _rules(rules), _state(rules.state) {}

    // The upper end never comes, but when both are equal.
    int64_t Range(int64_t from, int64_t to) { return RandomHelper::Range(from, to, NextSeed()); }

    // Returns one of the items, each with its weight's share of the chance, or nullptr when there are none.
    template<class Items, class Weight> auto RollItem(const Items& items, Weight weight) -> decltype(&*items.begin()) {
        if (items.Count() < 2) return items.IsEmpty() ? nullptr : &*items.begin();
        int64_t total = 0;
        for (const auto& item : items) total += weight(item);
        const auto* drawn = RandomHelper::RollItem(items, NextSeed(), total, weight);
        return drawn ? drawn : &*items.begin();
    }

private:
    using RandomHelper = Arithmetics::Rules::RandomHelper;

    int32_t NextSeed();

    const PlayRules& _rules;
    Tracked<RandomizerState> _state;
};

} // namespace Kvd::Features::Randomizer::Rules

using Kvd::Features::Randomizer::Rules::RandomizerRules;
