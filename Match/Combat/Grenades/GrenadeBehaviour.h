#pragma once
#include "Audio/AudioSource.h"
#include "Physics/Contacts.h"
#include "Physics/Rigidbody.h"

namespace Gameplay {

// Counts what the pooled body of a grenade touches.
struct GrenadeBehaviour final : Component, ICollision {
    Handle<Rigidbody> rigidbodyLink;
    Handle<Collider> grenadeCollider;
    Handle<AudioSource> bounce; // heard at each contact

    // Prepares it for another flight. The first body part that it hits multiplies its velocity by this factor.
    void Init(float hitPartVelocityMultiplier);
    void AddCollisionIgnore(Collider& collider);
    void ClearCollisionIgnores();
    void Freeze() { rigidbodyLink->isFrozen = true; }
    void RestoreDrag() { rigidbodyLink->drag = _drag.value_or(rigidbodyLink->drag); }

    bool isColliding() const { return _collisionCounter > 0; }
    bool isCollidingHitParts() const { return _collisionHitPartsCounter > 0; }
    Handle<SceneObject> hitPartObject() const { return _hitPartObject; }

private:
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionExit(const Collision& collision) override;

    float _hitPartVelocityMultiplier = 0.1f;
    int32_t _collisionCounter = 0, _collisionHitPartsCounter = 0;
    Handle<SceneObject> _hitPartObject;
    bool _stopApplied = false;
    std::optional<float> _drag; // of the template
    std::vector<Handle<Collider>> _collisionIgnoreList;
};
DESCRIBED(GrenadeBehaviour)

} // namespace Gameplay
