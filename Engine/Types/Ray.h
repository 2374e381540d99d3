#pragma once
#include "Types/Handle.h"
#include "Types/Vector.h"

namespace Engine {

class Collider;

// An origin and a unit direction.
struct Ray {
    Vector3 origin, direction;
};

// The result of a cast; a miss has no collider.
struct RaycastHit {
    Handle<Collider> collider;
    Vector3 point, normal;
    float distance = 0;
};

} // namespace Engine
