#include "Navigation/Navigation.h"

#include "Navigation/NavMesh.h"
#include "Navigation/NavMeshSurface.h"

namespace Engine::Navigation {

namespace {

NavMeshSurface* FindSurface(int32_t areaMask) {
    NavMeshSurface* newest = nullptr;
    for (NavMeshSurface* surface : NavMeshSurface::All())
        if (surface->IsBuilt() && (areaMask >> surface->area & 1)) newest = surface;
    return newest;
}

const NavMesh* FindMesh(Vector3 point, int32_t areaMask) {
    NavMeshSurface* surface = FindSurface(areaMask);
    if (!surface) return nullptr;
    return IsRaised(point) ? &surface->Refreshed(true) : &surface->Ground();
}

Vector3 LiftOf(Vector3 point) { return {0, IsRaised(point) ? RaisedLayerOffset : 0, 0}; }

std::optional<Vector3> Lifted(std::optional<Vector3> point, Vector3 lift) {
    if (point) *point += lift;
    return point;
}

} // namespace

std::optional<Vector3> Sample(Vector3 point, float maxDistance, int32_t areaMask) {
    const NavMesh* mesh = FindMesh(point, areaMask);
    const Vector3 lift = LiftOf(point);
    return mesh ? Lifted(mesh->Sample(point - lift, maxDistance), lift) : std::nullopt;
}

NavPath FindPath(Vector3 from, Vector3 to, int32_t areaMask) {
    NavMeshSurface* surface = FindSurface(areaMask);
    if (!surface) return {};
    const Vector3 lift = LiftOf(from);
    NavPath path = surface->Refreshed(IsRaised(from)).FindPath(from - lift, to - lift, areaMask);
    for (Vector3& corner : path.corners) corner += lift;
    return path;
}

std::optional<Vector3> Raycast(Vector3 from, Vector3 to, int32_t areaMask) {
    const NavMesh* mesh = FindMesh(from, areaMask);
    const Vector3 lift = LiftOf(from);
    return mesh ? Lifted(mesh->Raycast(from - lift, to - lift), lift) : from;
}

NavWalls Walls(Vector3 point, float maxDistance, int32_t areaMask) {
    const NavMesh* mesh = FindMesh(point, areaMask);
    const Vector3 lift = LiftOf(point);
    NavWalls walls = mesh ? mesh->Walls(point - lift, maxDistance) : NavWalls();
    for (NavWalls::Edge& edge : walls.edges) edge = {edge.from + lift, edge.to + lift};
    return walls;
}

} // namespace Engine::Navigation
