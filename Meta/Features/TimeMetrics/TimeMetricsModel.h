#pragma once
#include "Rules/Command.h"
#include "TimeMetrics/TimeMetricsRules.h"

namespace Kvd::Features::TimeMetrics::Model {

class TimeMetricsModel final : public FeatureModel<TimeMetricsRules, "timeMetrics"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(HeartBeat);
};

} // namespace Kvd::Features::TimeMetrics::Model

using Kvd::Features::TimeMetrics::Model::TimeMetricsModel;
