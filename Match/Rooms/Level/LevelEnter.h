#pragma once
#include "Scene/Component.h"

namespace Gameplay {

// Marks where the hero enters the level. He faces along the object's Z axis.
struct LevelEnter final : Component {};
DESCRIBED(LevelEnter)

} // namespace Gameplay
