#pragma once
#include "Navigation/NavTypes.h"

// Queries of the navigation meshes. An area mask has a bit for each area that may be used; it picks the mesh of the
// newest active NavMeshSurface with such an area. Without one, nothing is found.
//
// Each mesh has a raised layer: a copy RaisedLayerOffset higher, which has holes where walkers stand still. A query
// goes to the layer that its first point is nearer to.
//
// Sample, Raycast and Walls on the ground layer may be called from worker threads while the main thread waits.
// Everything else is for the main thread.
namespace Engine::Navigation {

constexpr float RaisedLayerOffset = 100;

constexpr bool IsRaised(Vector3 point) { return point.y > RaisedLayerOffset / 2; }

// Returns the nearest point of the mesh within the distance.
std::optional<Vector3> Sample(Vector3 point, float maxDistance, int32_t areaMask);

// Start and goal are moved onto the mesh when they lie within about an agent's size of it.
NavPath FindPath(Vector3 from, Vector3 to, int32_t areaMask);

// Walks straight along the mesh. Returns the point at which a boundary stops the walk, or nothing when the way is
// clear. A start that is not near the mesh is blocked at once.
std::optional<Vector3> Raycast(Vector3 from, Vector3 to, int32_t areaMask);

// Returns the boundary edges of the nearest polygon within the distance.
NavWalls Walls(Vector3 point, float maxDistance, int32_t areaMask);

} // namespace Engine::Navigation
