#include "Armory/ArmoryPresetsRules.h"

#include "Armory/ArmoryPresetsModel.h"
#include "Records/Armory.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::ArmoryPresets::Rules {

static const MetaFeature<ArmoryPresetsRules, ArmoryPresetsModel> armoryPresetsFeature;

ArmoryPresetsRules::ArmoryPresetsRules(PlayRules& rules)
    : _config(rules.configRef.armoryPresetsConfigRef), _state(rules.state) {}

bool ArmoryPresetsRules::IsAutoPresetEnabled() const {
    return _state->autoPresetEnabled.value_or(_config && _config->defaultEnabled);
}

} // namespace Kvd::Features::ArmoryPresets::Rules
