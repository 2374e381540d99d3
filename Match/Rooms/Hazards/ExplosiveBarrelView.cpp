/*
 * Switches a barrel between its whole and its exploded look, and throws the wreck upwards with a
 * random lean and spin.
 */
#include "Rooms/Hazards/ExplosiveBarrelView.h"

#include "Particles/ParticleSystem.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Kvd::Features::Gameplay::Hazards::Runtime::Presentation {

DESCRIBE(ExplosiveBarrelView,
    BASE(Component) FIELDS(_normal, _exploded, _explosionCenter, _burnFx, _explosionFx, _explodedRigidBody,
        _explosionForceValue, _horizontalCoeff, _torqueValue, lifeDurationAfterExplosion))

void ExplosiveBarrelView::ShowExploded(bool isExploded) {
    // While the barrel is whole, the body is kinematic, so physics doesn't move the hidden wreck.
    _explodedRigidBody->isKinematic = !isExploded;
    _normal->activeSelf(!isExploded);
    _exploded->activeSelf(isExploded);
    _burnFx->activeSelf(false);
    _explosionFx->activeSelf(isExploded);
}

void ExplosiveBarrelView::Explode() {
    // Must come before the impulses, because a kinematic body doesn't react to them.
    ShowExploded(true);
    if (auto* particles = _explosionFx->GetComponent<ParticleSystem>()) particles->Play();
    const Vector2 lean = Random::InsideUnitCircle() * _horizontalCoeff;
    // Normalizing keeps the strength the same for every lean. A coefficient of 0.5 allows about 27
    // degrees from straight up.
    _explodedRigidBody->AddImpulse(Normalize(Vector3{lean.x, 1, lean.y}) * _explosionForceValue);
    const auto torque = [this] { return Random::Range(-_torqueValue, _torqueValue); };
    _explodedRigidBody->AddTorqueImpulse({torque(), torque(), torque()});
}

} // namespace Kvd::Features::Gameplay::Hazards::Runtime::Presentation
