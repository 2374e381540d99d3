#pragma once
#include "Navigation/ActiveComponents.h"
#include "Navigation/NavTypes.h"

namespace Engine {

// An upright cylinder that is carved out of all meshes from the next frame on, widened by each agent's radius. With its
// centre Navigation::RaisedLayerOffset above the level it carves the raised layer only; otherwise both layers.
class NavMeshObstacle : public ActiveComponents<NavMeshObstacle> {
public:
    Vector3 center; // from the object's position, along the world's axes
    float radius = 0.5f, height = 2;

    // Returns the shape to carve. It follows the object in steps, so that a slight move rebuilds no tile.
    NavCylinder Cylinder();

private:
    std::optional<Vector3> _carvedAt;
};
DESCRIBED(NavMeshObstacle)

} // namespace Engine
