#pragma once
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Engine {

class Collider;
namespace Physics {
class Simulation;
}

// Lets gravity, impulses and contacts move its object in each physics step. Its shape is its first solid collider.
// Writing the object's position or rotation teleports it.
class Rigidbody : public Component {
public:
    float mass = 1;                      // kg
    float drag = 0, angularDrag = 0.05f; // the fraction of the velocity that is lost in a second
    bool useGravity = true;
    bool isKinematic = false;      // moved by scripts only; other bodies still hit it
    bool isFrozen = false;         // neither moves nor turns, but keeps its contacts
    bool detectsCollisions = true; // false: passes through bodies, static colliders and triggers

    // Velocities in world space: metres and radians per second.
    Vector3 velocity, angularVelocity;

    // Impulses are in kg m/s and in world space. A kinematic body ignores them.
    void AddImpulse(Vector3 impulse);
    void AddImpulse(Vector3 impulse, Vector3 point);
    void AddTorqueImpulse(Vector3 impulse);
    // Accelerates the body in the next physics step, in metres per second squared.
    void AddAcceleration(Vector3 acceleration);
    void MovePosition(Vector3 position);
    // Stops its spin, and drops the torques and accelerations that wait for the next step.
    void ResetInertia();
    // A body at rest falls asleep. Writes and changes of the colliders near it wake it without this call.
    void WakeUp() { _mustWake = true; }

    // Returns the first enabled collider on its object or below that is no trigger and belongs to no other body.
    Collider* MainCollider() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Physics::Simulation;

    Vector3 _torqueImpulse, _acceleration;
    bool _mustWake = false;
};
DESCRIBED(Rigidbody)

// Ties the rigid body of its object to another one, like a shoulder. It holds while both are simulated; its angles
// count from their pose when that began. The two bodies do not collide with each other.
class Joint : public Component {
public:
    Handle<Rigidbody> connectedBody;
    Vector3 anchor, axis = {0, 1, 0}; // in the object's local space; the axis is that of the twist
    float swing = 45, twist = 20;     // limits to either side, in degrees
};
DESCRIBED(Joint)

} // namespace Engine
