#pragma once
#include "Physics/Collider.h"

namespace Engine {

// Callbacks for components on the object of a trigger, and on that of the character controller or rigid body that
// overlaps it. They come after each physics step; the exit also comes at once when either collider is disabled.
struct ITrigger {
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    virtual void OnTriggerStay(Collider& /*other*/) {} // in each later step
    virtual void OnTriggerExit(Collider& /*other*/) {}

protected:
    ~ITrigger() = default;
};

// A contact between a simulated body and another collider.
struct Collision {
    Collider& other;
    int32_t otherLayer;    // when the contact began
    Vector3 point, normal; // the normal points away from the other collider
    Vector3 impulse;       // received in the first step, in kg m/s
};

// Callbacks for components on the objects of both colliders and of their bodies, at the same times as ITrigger's.
struct ICollision {
    virtual void OnCollisionEnter(const Collision&) {}
    virtual void OnCollisionExit(const Collision&) {}

protected:
    ~ICollision() = default;
};

namespace Physics {

// Switches contacts and trigger overlaps between two colliders off, or on again. It lasts until either is disabled.
void IgnoreCollision(Collider& a, Collider& b, bool ignore = true);

} // namespace Physics

} // namespace Engine
