/*
 * Offers the steps of the rating prompt as commands: it was shown, its reward is collected, the
 * player has rated.
 */
#pragma once
#include "Feedback/RateMeRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::RateMe::Model {

class RateMeModel final : public FeatureModel<RateMeRules, "rateMe"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(OnShowComplete);
    COMMAND(GivePendingReward);
    COMMAND(OnRated);
};

} // namespace Kvd::Features::RateMe::Model

using Kvd::Features::RateMe::Model::RateMeModel;
