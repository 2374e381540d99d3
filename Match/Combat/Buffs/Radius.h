#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// As large as the buffs of the character make it; without one, as it is.
float GetRadius(Contexts& contexts, EntityId characterId, float baseRadius, RadiusOwnerType type);

} // namespace Gameplay
