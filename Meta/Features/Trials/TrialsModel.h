#pragma once
#include "Rules/Command.h"
#include "Trials/TrialsRules.h"

namespace Kvd::Features::Trials::Model {

class TrialsModel final : public FeatureModel<TrialsRules, "trials"> {
public:
    using FeatureModel::FeatureModel;

    bool CanClaimReward(TrialsSectorId id) const {
        return rules.CanClaimSectorRewards(id) == CanClaimSectorRewardErrorCode::None;
    }

    COMMAND(StartSectorGameplay, sectorId);
    COMMAND(ClaimRewards, sectorId);
    COMMAND(ClaimExpiredChapters);
};

} // namespace Kvd::Features::Trials::Model

using Kvd::Features::Trials::Model::TrialsModel;
