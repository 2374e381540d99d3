#pragma once
#include "Types/Vector.h"

namespace Gameplay {

// The body of a ball of flame.
struct IFlameBallController {
    virtual ~IFlameBallController() = default;

    virtual Vector3 position() const = 0;
    // With what it collided in the last frame, it was pushed this way.
    virtual bool hasCollidedLastFrame() const = 0;
    virtual Vector3 collisionImpulse() const = 0;
};

} // namespace Gameplay
