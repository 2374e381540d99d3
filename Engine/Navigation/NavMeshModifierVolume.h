#pragma once
#include "Navigation/ActiveComponents.h"
#include "Types/Vector.h"

namespace Engine {

// A box in which no ground is walkable in the meshes that are built while it is active.
class NavMeshModifierVolume : public ActiveComponents<NavMeshModifierVolume> {
public:
    Vector3 center, size = {1, 1, 1}; // in the object's space
};
DESCRIBED(NavMeshModifierVolume)

} // namespace Engine
