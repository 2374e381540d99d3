#pragma once
#include "Physics/RoundedBox.h"

namespace Engine {

// The size of a walker: lengths in metres, the steepest slope in degrees.
struct NavAgent {
    float radius = 0.5f, height = 2;
    float highestStep = 0.3f, steepestSlope = 45;
};
DESCRIBED(NavAgent)

enum class NavPathStatus {
    Invalid, // the start or the goal is not near the mesh; there are no corners
    Partial, // ends at the reachable point nearest to the goal
    Complete,
};

// A path over the mesh, straight from corner to corner. The first corner is the start; a straight path has two. The
// ends of a link are two consecutive corners.
struct NavPath {
    std::vector<Vector3> corners;
    NavPathStatus status = NavPathStatus::Invalid;

    bool IsValid() const { return status != NavPathStatus::Invalid; }
    bool IsComplete() const { return status == NavPathStatus::Complete; }
};

// The sum of the distances from corner to corner.
float PathLength(std::span<const Vector3> corners);

// The edges of one mesh polygon that have no neighbour.
struct NavWalls {
    struct Edge {
        Vector3 from, to;
    };
    std::array<Edge, 6> edges;
    int32_t count = 0;

    const Edge* begin() const { return edges.data(); }
    const Edge* end() const { return edges.data() + count; }
};

// What a mesh is built from.
struct NavGeometry {
    std::vector<Physics::RoundedBox> solids;
    std::vector<Physics::RoundedBox> unwalkable; // volumes in which no ground is walkable
};

// An upright cylinder that is carved out of a mesh.
struct NavCylinder {
    Vector3 center;
    float radius = 0, height = 0;

    friend bool operator==(const NavCylinder&, const NavCylinder&) = default;
};

// A one-way connection between two points of a mesh.
struct NavConnection {
    Vector3 start, end;
    float radius = 0; // how far from the mesh the ends may lie
    int32_t area = 0;
    float cost = 1; // multiplies the length in path searches
};

} // namespace Engine
