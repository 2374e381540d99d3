#pragma once
#include "Core/RunData/GameplayOptions.h"
#include "DamageCheck/DPSCheckingConfig.h"
#include "Rules/PlayRules.h"
#include "Shell/BlendShapes/BlendShapesProvider.h"

// Turns a configuration into the input of a test match against one standing bot.
namespace Kvd::Features::DPSChecking {

// Returns the totals and perks that a player with this build would have.
EquipmentData CreateEquipmentData(const DPSCheckingConfig& config, PlayRules& rules);

// Throws when the static data lacks the test map or the test room.
::Gameplay::GameplayOptions CreateOptions(const DPSCheckingConfig& config, PlayRules& rules,
    const Gameplay::BlendShapes::Runtime::BlendShapesProvider& blendShapes);

} // namespace Kvd::Features::DPSChecking
