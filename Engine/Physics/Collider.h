#pragma once
#include "Physics/RoundedBox.h"
#include "Scene/Component.h"
#include "Scene/Transform.h"

struct btDbvtNode;

namespace Engine {

class Rigidbody;
namespace Physics {
class World;
}

// A shape that casts, characters and bodies hit; the layer of its object decides which of them do. It is a box whose
// surface is pushed out by the radius: a ball has no size, and a capsule has only a height.
class Collider : public Component, private TransformWatcher {
public:
    // Centre of the shape in the object's local space.
    Vector3 center() const { return _center; }
    void center(Vector3 value);
    Vector3 size() const { return _size; }
    void size(Vector3 value);
    float radius() const { return _radius; }
    void radius(float value);

    // A trigger stops nothing and no query finds it. It reports overlaps to ITrigger.
    bool isTrigger() const { return _isTrigger; }
    void isTrigger(bool value);

    // Used for simulated bodies. Two bodies multiply their values; against a static collider the body's own apply.
    float bounciness = 0, friction = 0.6f;

    // Returns the shape and its bounds in world space, also while disabled.
    const Physics::RoundedBox& Shape() const;
    const Physics::Aabb& Bounds() const;
    // Returns the nearest point of the solid: the point itself when it lies inside.
    Vector3 ClosestPoint(Vector3 point) const;
    // Returns the rigid body on its object or the nearest one above it; nullptr for a static collider.
    Rigidbody* Body() const;

    // Grows in the order in which colliders were enabled. It decides ties, so that results are reproducible.
    int64_t serial() const { return _serial; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void TransformChanged() final;
    virtual Physics::RoundedBox ComputeShape() const;

private:
    friend class Physics::World;

    Vector3 _center, _size;
    float _radius = 0;
    bool _isTrigger = false;

    mutable Physics::RoundedBox _shape;
    mutable Physics::Aabb _bounds;
    mutable bool _isShapeCached = false;

    // The collider's entry in the world.
    int64_t _serial = 0;
    btDbvtNode* _leaf = nullptr;
    int32_t _leafLayer = 0, _changedIndex = -1;
};
DESCRIBED(Collider)

} // namespace Engine
