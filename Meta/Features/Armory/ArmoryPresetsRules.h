#pragma once
#include "Current/Armory.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::ArmoryPresets::Rules {

// The switch that makes a run take the strongest unlocked skin of each weapon group instead of the equipped ones.
class ArmoryPresetsRules final : public IStartupRules {
public:
    explicit ArmoryPresetsRules(PlayRules& rules);

    bool IsAutoPresetEnabled() const;
    void SetAutoPresetEnabled(bool enabled) { _state.Set(&ArmoryPresetState::autoPresetEnabled, enabled); }
    // Stores the default unless the player has chosen.
    void Start() override { SetAutoPresetEnabled(IsAutoPresetEnabled()); }

private:
    Ref<ArmoryPresetsConfigRef> _config;
    Tracked<ArmoryPresetState> _state;
};

} // namespace Kvd::Features::ArmoryPresets::Rules

using Kvd::Features::ArmoryPresets::Rules::ArmoryPresetsRules;
