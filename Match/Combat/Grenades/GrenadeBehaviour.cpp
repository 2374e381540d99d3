#include "Combat/Grenades/GrenadeBehaviour.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(GrenadeBehaviour, BASE(Component) FIELDS(rigidbodyLink, grenadeCollider, bounce))

void GrenadeBehaviour::Init(float hitPartVelocityMultiplier) {
    RestoreDrag();
    _drag = rigidbodyLink->drag;
    _hitPartVelocityMultiplier = hitPartVelocityMultiplier;
    _collisionCounter = _collisionHitPartsCounter = 0;
    _hitPartObject = nullptr;
    _stopApplied = false;
    rigidbodyLink->isFrozen = false;
    ClearCollisionIgnores();
}

void GrenadeBehaviour::AddCollisionIgnore(Collider& collider) {
    Physics::IgnoreCollision(*grenadeCollider, collider);
    _collisionIgnoreList.emplace_back(&collider);
}

void GrenadeBehaviour::ClearCollisionIgnores() {
    for (const Handle<Collider>& collider : std::exchange(_collisionIgnoreList, {}))
        if (collider) Physics::IgnoreCollision(*grenadeCollider, *collider, false);
}

void GrenadeBehaviour::OnCollisionEnter(const Collision& collision) {
    if (bounce) bounce->Play();
    if (1 << collision.otherLayer & Common::LayerConsts::ShootMask) {
        _collisionCounter++;
        return;
    }
    _collisionHitPartsCounter++;
    _hitPartObject = &collision.other.Object();
    if (std::exchange(_stopApplied, true)) return;
    rigidbodyLink->ResetInertia();
    rigidbodyLink->velocity *= _hitPartVelocityMultiplier;
}

void GrenadeBehaviour::OnCollisionExit(const Collision& collision) {
    (1 << collision.otherLayer & Common::LayerConsts::ShootMask ? _collisionCounter : _collisionHitPartsCounter)--;
}

} // namespace Gameplay
