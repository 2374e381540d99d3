#pragma once
#include "Scene/Transform.h"
#include "Types/Rotations.h"

namespace Engine {

// Turns a transform about its own axes. The result is normalized, so it may be called in every frame.
inline void RotateLocally(Transform& transform, const Quaternion& turn) {
    transform.localRotation(Nlerp({}, transform.localRotation() * turn, 1));
}

} // namespace Engine
