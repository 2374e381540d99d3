/*
 * Offers a single command, which reports that the recommendation question was shown and so starts
 * its cooldown.
 */
#pragma once
#include "Feedback/NetPromoterScoreRules.h"
#include "Rules/Command.h"

namespace Kvd::NetPromoterScore::Model {

class NetPromoterScoreModel final : public FeatureModel<NetPromoterScoreRules, "netPromoterScore"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(SetPromoterShowed);
};

} // namespace Kvd::NetPromoterScore::Model

using Kvd::NetPromoterScore::Model::NetPromoterScoreModel;
