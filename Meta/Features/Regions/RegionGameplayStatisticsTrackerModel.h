#pragma once
#include "Regions/RegionGameplayStatisticsTrackerRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Regions::GameplayStatistics::Model {

class RegionGameplayStatisticsTrackerModel final
    : public FeatureModel<RegionGameplayStatisticsTrackerRules, "regionGameplayStatisticsTracker"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(TrackGameplayFinished, results);
};

} // namespace Kvd::Features::Regions::GameplayStatistics::Model

using Kvd::Features::Regions::GameplayStatistics::Model::RegionGameplayStatisticsTrackerModel;
