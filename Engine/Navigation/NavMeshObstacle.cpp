#include "Navigation/NavMeshObstacle.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavMeshObstacle, BASE(Component) FIELDS(center, radius, height))

NavCylinder NavMeshObstacle::Cylinder() {
    constexpr float moveThreshold = 0.25f;
    const Vector3 middle = Object().transform.position() + center;
    if (!_carvedAt || Distance(*_carvedAt, middle) > moveThreshold) _carvedAt = middle;
    return {*_carvedAt, radius, height};
}

} // namespace Engine
