#pragma once
#include "PlayerLevel/PlayerLevelRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::PlayerLevel::Model {

class PlayerLevelModel final : public FeatureModel<PlayerLevelRules, "playerLevel"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(ClaimLevel);
};

} // namespace Kvd::Features::PlayerLevel::Model

using Kvd::Features::PlayerLevel::Model::PlayerLevelModel;
