#pragma once
#include "Types/Vector.h"

namespace Engine {
class SceneObject;
}

namespace Gameplay {

// Parts of a body that a hit can tear off.
struct IDetachablePartsView {
    virtual ~IDetachablePartsView() = default;

    virtual void ApplyForce(Vector3 impulse, SceneObject& part) = 0;
};

} // namespace Gameplay
