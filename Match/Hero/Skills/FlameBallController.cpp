#include "Hero/Skills/FlameBallController.h"

#include "Core/GameplayGeometry.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(FlameBallConfig, FIELDS(damageSphereScale, moveSpeed, moveSpeedCollisionFactor))
DESCRIBE(FlameBallController, BASE(Component) FIELDS(rigidBody))

void FlameBallController::Init(Vector3 position, Vector3 direction, float moveSphereScale) {
    Transform& transform = Object().transform;
    transform.position(position);
    transform.rotation(Quaternion::LookRotation(direction));
    transform.localScale({moveSphereScale, moveSphereScale, moveSphereScale});
    rigidBody->velocity = rigidBody->angularVelocity = {};
    _direction = ForwardOf(transform);
    _hasCollided = false;
    _collisionFrame = -1;
}

Vector3 FlameBallController::position() const { return Object().transform.position(); }

bool FlameBallController::hasCollidedLastFrame() const { return _collisionFrame == Application::Get().GetTime().frame; }

void FlameBallController::OnCollisionEnter(const Collision& collision) {
    _direction -= collision.normal * (2 * std::min(0.f, Dot(_direction, collision.normal)));
    Object().transform.rotation(Quaternion::LookRotation(_direction));
    rigidBody->angularVelocity = {};
    _hasCollided = true;
    _collisionFrame = Application::Get().GetTime().frame;
    _impulse = collision.impulse;
    _normal = collision.normal;
    _point = collision.point;
}

} // namespace Gameplay
