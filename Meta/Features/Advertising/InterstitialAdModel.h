#pragma once
#include "Advertising/InterstitialAdRules.h"
#include "Rules/Command.h"

namespace Kvd::Advertising::Model {

class InterstitialAdModel final : public FeatureModel<InterstitialAdRules, "interstitialAdShow"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(OnShowStarted, interstitialAdId);
    COMMAND(OnShowEnded, interstitialAdId, revenueMicros);
    COMMAND(Reset, interstitialAdId);
};

} // namespace Kvd::Advertising::Model

using Kvd::Advertising::Model::InterstitialAdModel;
