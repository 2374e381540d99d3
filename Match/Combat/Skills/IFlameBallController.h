#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Types/List.h"
#include "Types/Vector.h"

namespace Gameplay {

// What a flame ball knows of the flamethrower that it came from.
struct FlamethrowerSkillData {
    Ref<FlamethrowerSkillRef> skillRef;
    EntityId invokerEntityCharacterId;
    Ref<FlamethrowerAttackRef> attackRef;
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
};

// The body of a ball of flame.
struct IFlameBallController {
    virtual ~IFlameBallController() = default;

    virtual void Init(Vector3 position, Vector3 direction, float moveSphereScale) = 0;
    // Sets the speed along the ball's direction, in metres per second.
    virtual void SetVelocity(float speed) = 0;
    virtual Vector3 position() const = 0;
    virtual bool hasCollided() const = 0;
    // Normal and point of the last collision.
    virtual Vector3 collisionNormal() const = 0;
    virtual Vector3 collisionPoint() const = 0;
    // Did the ball collide in the last frame, and which way did that push it?
    virtual bool hasCollidedLastFrame() const = 0;
    virtual Vector3 collisionImpulse() const = 0;
};

} // namespace Gameplay
