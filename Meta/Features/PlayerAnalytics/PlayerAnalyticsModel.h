#pragma once
#include "PlayerAnalytics/PlayerAnalyticsRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::PlayerAnalytics::Model {

class PlayerAnalyticsModel final : public FeatureModel<PlayerAnalyticsRules, "playerAnalytics"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(SetItemEquipMetaDialogState, stateIndex);
    COMMAND(SetMetaBannerState, stateIndex);
    COMMAND(SetLastRunId, runId);
};

} // namespace Kvd::Features::PlayerAnalytics::Model

using Kvd::Features::PlayerAnalytics::Model::PlayerAnalyticsModel;
