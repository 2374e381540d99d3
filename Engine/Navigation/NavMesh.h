#pragma once
#include "Render/Mesh.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace Engine {

// Who walks: lengths in units, the steepest slope in degrees.
struct NavAgent {
    float radius = 0.5f, height = 2;
    float highestStep = 0.4f, steepestSlope = 45;
};

// A way over the ground: straight from corner to corner.
struct NavPath {
    std::vector<Vector3> corners; // from the start to the end; none when one can't even stand near the start
    bool isComplete = false;      // otherwise it ends as near as one can come
};

// Where an agent can stand and walk in a level.
class NavMesh {
public:
    // Of all triangles of the level, in the world. An error when it is too large.
    NavMesh(const MeshData& level, const NavAgent& agent);
    ~NavMesh();

    // The nearest place to stand on within this distance.
    std::optional<Vector3> Sample(Vector3 point, float maxDistance) const;
    NavPath FindPath(Vector3 from, Vector3 to) const;
    // How far one can walk straight towards a point.
    Vector3 Raycast(Vector3 from, Vector3 to) const;

private:
    // The number of the nearest polygon, and the point on it; 0 when there is none near.
    std::pair<uint32_t, Vector3> FindPolygon(Vector3 point, float maxDistance) const;

    float _reach; // how far off the ground one may be to start or end a way there
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> _mesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
};

} // namespace Engine
