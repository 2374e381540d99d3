#include "Physics/Rigidbody.h"

#include "Physics/World.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(
    Rigidbody, BASE(Component) FIELDS(mass, drag, angularDrag, useGravity, isKinematic, isFrozen, detectsCollisions))
DESCRIBE(Joint, BASE(Component) FIELDS(connectedBody, anchor, axis, swing, twist))

static Collider* FindSolidCollider(const SceneObject& object) {
    for (const auto& component : object.Components())
        if (auto* collider = component->As<Collider>(); collider && collider->IsActive() && !collider->isTrigger())
            return collider;
    for (const auto& child : object.Children())
        if (Collider* found = child->GetComponent<Rigidbody>() ? nullptr : FindSolidCollider(*child)) return found;
    return nullptr;
}

Collider* Rigidbody::MainCollider() const { return FindSolidCollider(Object()); }

void Rigidbody::AddImpulse(Vector3 impulse) {
    if (!isKinematic && mass > 0) velocity += impulse / mass;
}

void Rigidbody::AddImpulse(Vector3 impulse, Vector3 point) {
    AddImpulse(impulse);
    if (const Collider* collider = MainCollider()) AddTorqueImpulse(Cross(point - collider->Shape().center, impulse));
}

void Rigidbody::AddTorqueImpulse(Vector3 impulse) {
    if (!isKinematic) _torqueImpulse += impulse;
}

void Rigidbody::AddAcceleration(Vector3 acceleration) {
    if (!isKinematic) _acceleration += acceleration;
}

void Rigidbody::MovePosition(Vector3 position) { Object().transform.position(position); }

void Rigidbody::ResetInertia() { angularVelocity = _torqueImpulse = _acceleration = {}; }

void Rigidbody::OnEnable() { Physics::World::Get().Add(*this); }
void Rigidbody::OnDisable() { Physics::World::Get().Remove(*this); }

} // namespace Engine
