/*
 * Offers consuming and cancelling a pending reward as commands on the rules, which throw when the
 * reward's status forbids the step.
 */
#pragma once
#include "Rules/Command.h"
#include "Store/StorePendingRewardsRules.h"

namespace Kvd::Store::Model {

class StorePendingRewardsModel final : public FeatureModel<StorePendingRewardsRules, "storePendingRewards"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(ConsumePendingReward, rewardId);
    COMMAND(CancelPendingReward, storePendingRewardId);
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::StorePendingRewardsModel;
