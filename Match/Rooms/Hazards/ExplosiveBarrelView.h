#pragma once
#include "Physics/Rigidbody.h"
#include "Scene/SceneObject.h"

namespace Kvd::Features::Gameplay::Hazards::Runtime::Presentation {

// The looks of a barrel: whole, burning, and flung away as a wreck.
struct ExplosiveBarrelView final : Component {
    Vector3 ExplosionCenter() const { return _explosionCenter->transform.position(); }

    void StartBurning() { _burnFx->activeSelf(true); }
    void Explode();

    Handle<SceneObject> _normal, _exploded, _explosionCenter, _burnFx, _explosionFx;
    Handle<Rigidbody> _explodedRigidBody;
    float _explosionForceValue = 10;      // the impulse on the wreck
    float _horizontalCoeff = 0.5f;        // how far the impulse may lean from straight up
    float _torqueValue = 100;             // the largest torque impulse about each axis
    float lifeDurationAfterExplosion = 2; // seconds

protected:
    void Awake() override { ShowExploded(false); }

private:
    void ShowExploded(bool isExploded);
};
DESCRIBED(ExplosiveBarrelView)

} // namespace Kvd::Features::Gameplay::Hazards::Runtime::Presentation
