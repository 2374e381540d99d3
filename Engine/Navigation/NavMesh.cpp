#include "Navigation/NavMesh.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

namespace Engine {

namespace {

constexpr int32_t LargestGrid = 4000, MostCorners = 256, MostPolygons = 1024;

const dtQueryFilter& AnyGround() {
    static const dtQueryFilter filter;
    return filter;
}

template<class T> using Owned = std::unique_ptr<T, void (*)(T*)>;

void Check(bool isDone) {
    if (!isDone) throw InvalidOperationException("The ground can't be made walkable.");
}

// The polygons of the ground that the agent can stand on, found by cutting the level into small cells; none when there
// is no such ground.
Owned<rcPolyMesh> BuildPolygons(const MeshData& level, const NavAgent& agent, float cell) {
    std::vector<float> places;
    for (const Vertex& vertex : level.vertices)
        places.insert(places.end(), {vertex.position.x, vertex.position.y, vertex.position.z});
    const std::vector<int> corners(level.indices.begin(), level.indices.end());
    const int vertexCount = level.vertices.size(), triangleCount = level.indices.size() / 3;
    if (triangleCount == 0) return {nullptr, rcFreePolyMesh};

    Vector3 min, max;
    rcCalcBounds(places.data(), vertexCount, &min.x, &max.x);
    const Vector3 size = (max - min) / cell;
    if (!(std::max({size.x, size.y, size.z}) < LargestGrid)) throw ArgumentOutOfRangeException("level");
    const int height = std::ceil(agent.height / cell), step = agent.highestStep / cell,
              radius = std::ceil(agent.radius / cell);

    rcContext context(false);
    std::vector<uint8_t> areas(triangleCount);
    rcMarkWalkableTriangles(
        &context, agent.steepestSlope, places.data(), vertexCount, corners.data(), triangleCount, areas.data());
    const Owned<rcHeightfield> solid(rcAllocHeightfield(), rcFreeHeightField);
    Check(rcCreateHeightfield(&context, *solid, size.x + 1, size.z + 1, &min.x, &max.x, cell, cell));
    Check(rcRasterizeTriangles(
        &context, places.data(), vertexCount, corners.data(), areas.data(), triangleCount, *solid, step));
    rcFilterLowHangingWalkableObstacles(&context, step, *solid);
    rcFilterLedgeSpans(&context, height, step, *solid);
    rcFilterWalkableLowHeightSpans(&context, height, *solid);

    const Owned<rcCompactHeightfield> open(rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
    Check(rcBuildCompactHeightfield(&context, height, step, *solid, *open));
    Check(rcErodeWalkableArea(&context, radius, *open));
    Check(rcBuildDistanceField(&context, *open));
    Check(rcBuildRegions(&context, *open, 0, 8, 20));
    const Owned<rcContourSet> contours(rcAllocContourSet(), rcFreeContourSet);
    Check(rcBuildContours(&context, *open, 1.3f, 0, *contours));
    Owned<rcPolyMesh> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
    Check(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons));
    return polygons;
}

} // namespace

NavMesh::NavMesh(const MeshData& level, const NavAgent& agent)
    : _reach(agent.height), _mesh(dtAllocNavMesh(), dtFreeNavMesh), _query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
    const float cell = agent.radius / 3;
    if (!(cell > 0.01f)) throw ArgumentOutOfRangeException("agent");
    const Owned<rcPolyMesh> polygons = BuildPolygons(level, agent, cell);
    if (!polygons || polygons->npolys == 0) return;
    std::fill_n(polygons->flags, polygons->npolys, 1);

    dtNavMeshCreateParams parts{};
    parts.verts = polygons->verts;
    parts.vertCount = polygons->nverts;
    parts.polys = polygons->polys;
    parts.polyAreas = polygons->areas;
    parts.polyFlags = polygons->flags;
    parts.polyCount = polygons->npolys;
    parts.nvp = polygons->nvp;
    std::copy_n(polygons->bmin, 3, parts.bmin);
    std::copy_n(polygons->bmax, 3, parts.bmax);
    parts.walkableHeight = agent.height;
    parts.walkableRadius = agent.radius;
    parts.walkableClimb = agent.highestStep;
    parts.cs = parts.ch = cell;
    parts.buildBvTree = true;
    uint8_t* data = nullptr;
    int size = 0;
    Check(dtCreateNavMeshData(&parts, &data, &size));
    Check(dtStatusSucceed(_mesh->init(data, size, DT_TILE_FREE_DATA)));
    Check(dtStatusSucceed(_query->init(_mesh.get(), 2048)));
}

NavMesh::~NavMesh() = default;

std::pair<uint32_t, Vector3> NavMesh::FindPolygon(Vector3 point, float maxDistance) const {
    const Vector3 reach = {maxDistance, maxDistance, maxDistance};
    dtPolyRef polygon = 0;
    Vector3 nearest;
    if (_query->getAttachedNavMesh()) _query->findNearestPoly(&point.x, &reach.x, &AnyGround(), &polygon, &nearest.x);
    if (!polygon || !(Distance(point, nearest) <= maxDistance)) return {};
    return {polygon, nearest};
}

std::optional<Vector3> NavMesh::Sample(Vector3 point, float maxDistance) const {
    const auto [polygon, nearest] = FindPolygon(point, maxDistance);
    return polygon ? std::optional(nearest) : std::nullopt;
}

NavPath NavMesh::FindPath(Vector3 from, Vector3 to) const {
    const auto [first, start] = FindPolygon(from, _reach);
    auto [last, end] = FindPolygon(to, _reach);
    if (!first || !last) return {};
    std::array<dtPolyRef, MostPolygons> polygons;
    int count = 0;
    _query->findPath(first, last, &start.x, &end.x, &AnyGround(), polygons.data(), &count, MostPolygons);
    if (count == 0) return {};
    const bool isComplete = polygons[count - 1] == last;
    if (!isComplete) _query->closestPointOnPoly(polygons[count - 1], &to.x, &end.x, nullptr);

    NavPath path{std::vector<Vector3>(MostCorners), isComplete};
    int corners = 0;
    _query->findStraightPath(
        &start.x, &end.x, polygons.data(), count, &path.corners[0].x, nullptr, nullptr, &corners, MostCorners);
    path.corners.resize(corners);
    return path;
}

Vector3 NavMesh::Raycast(Vector3 from, Vector3 to) const {
    const auto [first, start] = FindPolygon(from, _reach);
    if (!first) return from;
    float part = 0;
    Vector3 normal;
    std::array<dtPolyRef, MostPolygons> polygons;
    int count = 0;
    _query->raycast(first, &start.x, &to.x, &AnyGround(), &part, &normal.x, polygons.data(), &count, MostPolygons);
    return part >= 1 ? to : start + (to - start) * part;
}

} // namespace Engine
