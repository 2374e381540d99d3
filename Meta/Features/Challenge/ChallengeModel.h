#pragma once
#include "Challenge/ChallengeRules.h"
#include "Rules/Command.h"

namespace Kvd::Challenge::Model {

class ChallengeModel final : public FeatureModel<ChallengeRules, "challenge"> {
public:
    using FeatureModel::FeatureModel;

    // Returns the task of the server's answer, which a run awaits before its first room.
    Async<> StartGameplayWithResponse(ChallengeId id) const { return StartGameplay.Confirmed(id); }

    COMMAND(ClaimReward, difficultyId);
    COMMAND(StartGameplay, id);
    COMMAND(ClaimExpiredChallenges);
};

} // namespace Kvd::Challenge::Model

using Kvd::Challenge::Model::ChallengeModel;
