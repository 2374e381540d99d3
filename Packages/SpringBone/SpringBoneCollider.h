#pragma once
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Kvd::SpringBone {

enum class BoundSpace : int32_t { Inside, Outside };
DESCRIBED(BoundSpace)

// Keeps the particles of spring bones on one side of a surface.
struct SpringBoneCollider : Component {
    Vector3 center; // in its object
    BoundSpace boundSpace = BoundSpace::Inside;

    // Returns whether it has moved the particle.
    virtual bool Collide(Vector3& position, float particleRadius) const = 0;
};
DESCRIBED(SpringBoneCollider)

// Not used by the game.
struct SpringBoneColliderSphere final : SpringBoneCollider {
    float radius = 0;

    bool Collide(Vector3& position, float particleRadius) const override;
};
DESCRIBED(SpringBoneColliderSphere)

struct SpringBoneColliderPlane final : SpringBoneCollider {
    enum class Axis : int32_t { X, Y, Z };
    Axis axis = Axis::X; // of its object, that points to the outside

    bool Collide(Vector3& position, float particleRadius) const override;
};
DESCRIBED(SpringBoneColliderPlane::Axis)
DESCRIBED(SpringBoneColliderPlane)

} // namespace Kvd::SpringBone
