#pragma once
#include "Advertising/InterstitialAdRules.h"
#include "Rules/Command.h"

namespace Kvd::Advertising::Model {

class InterstitialAdModel final : public FeatureModel<InterstitialAdRules, "interstitialAdShow"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(OnShowStarted, id);
    COMMAND(OnShowEnded, id, revenueMicros);
    COMMAND(Reset, id);
};

} // namespace Kvd::Advertising::Model

using Kvd::Advertising::Model::InterstitialAdModel;
