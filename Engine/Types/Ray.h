#pragma once
#include "Types/Handle.h"
#include "Types/Vector.h"

namespace Engine {

class Collider;

// From a point on, in a direction of length 1.
struct Ray {
    Vector3 origin, direction;
};

// Where a ray met something; without a collider it met nothing.
struct RaycastHit {
    Handle<Collider> collider;
    Vector3 point, normal;
    float distance = 0;
};

} // namespace Engine
