#pragma once
#include "Records/Campaign.h"
#include "Regions/RegionPackRules.h"
#include "Rules/Command.h"

namespace Kvd::RegionPacks::Model {

// Packs have no commands.
class RegionPackModel final : public FeatureModel<RegionPackRules, "regionPack"> {
public:
    using FeatureModel::FeatureModel;
};

} // namespace Kvd::RegionPacks::Model

using Kvd::RegionPacks::Model::RegionPackModel;
