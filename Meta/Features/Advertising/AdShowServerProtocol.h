#pragma once
#include "Advertising/AdShowRules.h"
#include "Rules/Command.h"

namespace Kvd::Advertising::Model {

class AdShowServerProtocol final : public FeatureModel<AdShowRules, "adShow"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(BeginAdShow, adPlacementRef, pendingRewardId);
    COMMAND(EndAdShow, adShowId, isSucceeded, revenueMicros);
    COMMAND(SkipAdShow, placementRef);
    COMMAND(GetLastAdShowTime);
    COMMAND(GetAdShowInfo, adShowId);
};

} // namespace Kvd::Advertising::Model

using Kvd::Advertising::Model::AdShowServerProtocol;
