#include "Navigation/NavMeshObstacle.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavMeshObstacle, BASE(Component) FIELDS(center, radius, height))

NavCylinder NavMeshObstacle::Cylinder() {
    constexpr float moveThreshold = 0.25f;
    const Vector3 place = Object().transform.position() + center;
    if (!_carvedAt || Distance(*_carvedAt, place) > moveThreshold) _carvedAt = place;
    return {*_carvedAt, radius, height};
}

} // namespace Engine
