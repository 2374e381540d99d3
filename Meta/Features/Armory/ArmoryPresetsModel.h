#pragma once
#include "Armory/ArmoryPresetsRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::ArmoryPresets::Model {

class ArmoryPresetsModel final : public FeatureModel<ArmoryPresetsRules, "armoryPresets"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(SetAutoPresetEnabled, enabled);
    COMMAND(Start);
};

} // namespace Kvd::Features::ArmoryPresets::Model

using Kvd::Features::ArmoryPresets::Model::ArmoryPresetsModel;
