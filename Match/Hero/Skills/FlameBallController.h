#pragma once
#include "Combat/Skills/IFlameBallController.h"
#include "Core/Forward.h"
#include "Physics/Contacts.h"
#include "Physics/Rigidbody.h"
#include "Types/Curve.h"

namespace Gameplay {

struct FlameBallConfig {
    Curve damageSphereScale;        // radius in metres by age in seconds
    Curve moveSpeed;                // metres per second by age
    Curve moveSpeedCollisionFactor; // by the distance travelled until a collision
};
DESCRIBED(FlameBallConfig)

// The pooled body of a flame ball: it flies straight, and is reflected by what it hits.
class FlameBallController final : public Component, public IFlameBallController, public ICollision {
public:
    Handle<Rigidbody> rigidBody;

    void Init(Vector3 position, Vector3 direction, float moveSphereScale) override;
    void SetVelocity(float speed) override { rigidBody->velocity = _direction * speed; }
    Vector3 position() const override;
    bool hasCollided() const override { return _hasCollided; }
    bool hasCollidedLastFrame() const override;
    Vector3 collisionImpulse() const override { return _impulse; }
    Vector3 collisionNormal() const override { return _normal; }
    Vector3 collisionPoint() const override { return _point; }

private:
    void OnCollisionEnter(const Collision& collision) override;

    Vector3 _direction, _impulse, _normal, _point;
    bool _hasCollided = false;
    int64_t _collisionFrame = -1;
};
DESCRIBED(FlameBallController)

} // namespace Gameplay
