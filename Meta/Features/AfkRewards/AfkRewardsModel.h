#pragma once
#include "AfkRewards/AfkRewardRules.h"
#include "Rules/Command.h"

namespace Kvd::AfkRewards::Model {

class AfkRewardsModel final : public FeatureModel<AfkRewardRules, "afkRewards"> {
public:
    using FeatureModel::FeatureModel;

    bool isBadgeTimeoutPassed() const {
        return rules.clampedAfkTime() >= rules.afkRewardConfigRef()->badgeMinTimeoutSeconds * TimeSpan::Second;
    }
    bool isBadgeVisible() const {
        return rules.IsFeatureAvailable() && (rules.IsFreeBoostAvailable() || isBadgeTimeoutPassed());
    }

    COMMAND(Consume);
};

} // namespace Kvd::AfkRewards::Model

using Kvd::AfkRewards::Model::AfkRewardsModel;
