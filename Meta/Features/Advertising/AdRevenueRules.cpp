#include "Advertising/AdRevenueRules.h"

#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Rules/Rows.h"

namespace Kvd::Features::Advertising::Rules {

void AdRevenueRules::TrackRevenue(int64_t micros) {
    Increase(_state, &AdRevenueState::revenueTrackCounter);
    Increase(_state, &AdRevenueState::intermediateAccumulatedRevenueMicros, micros);
    if (_state->revenueTrackCounter < _rules.configRef.advertisingFeatureConfig->intermediateRevenueTrackingCount)
        return;
    _rules.analytics->LogIntermediateAccumulatedAdsRevenue(_state->intermediateAccumulatedRevenueMicros);
    _state.Set(&AdRevenueState::revenueTrackCounter, 0);
    _state.Set(&AdRevenueState::intermediateAccumulatedRevenueMicros, 0);
}

} // namespace Kvd::Features::Advertising::Rules
