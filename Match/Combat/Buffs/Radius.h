#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// Returns the radius with the buffs of the character; the base radius when there is no such character.
float GetRadius(Contexts& contexts, EntityId characterId, float baseRadius, RadiusOwnerType type);

} // namespace Gameplay
