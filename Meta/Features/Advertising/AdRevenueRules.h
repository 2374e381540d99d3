#pragma once
#include "Current/Advertising.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Advertising::Rules {

// Sums the revenue of adverts and reports the sum after a configured number of them.
class AdRevenueRules {
public:
    explicit AdRevenueRules(PlayRules& rules) : _rules(rules), _state(rules.state) {}

    // Adds revenue, in millionths of its currency unit.
    void TrackRevenue(int64_t micros);

private:
    const PlayRules& _rules;
    Tracked<AdRevenueState> _state;
};

} // namespace Kvd::Features::Advertising::Rules

using Kvd::Features::Advertising::Rules::AdRevenueRules;
