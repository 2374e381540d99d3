#include "Navigation/NavMesh.h"

#include "Tasks/Workers.h"

#include <recastnavigation/DetourNavMeshQuery.h>

namespace Engine {

namespace {

constexpr int32_t MostCorners = 64, MostPathPolygons = 512, MostSearchNodes = 4096, MostPolygonsInTile = 256;

bool IsFinite(Vector3 point) { return std::isfinite(point.x + point.y + point.z); }

void CheckDetour(dtStatus status) {
    if (dtStatusFailed(status)) throw InvalidOperationException("The navigation mesh could not be put together.");
}

bool HaveSamePlace(const NavConnection& a, const NavConnection& b) {
    return a.start == b.start && a.end == b.end && a.radius == b.radius && a.area == b.area;
}

} // namespace

NavMesh::NavMesh(std::shared_ptr<NavHeightfields> ground, int32_t area)
    : _ground(std::move(ground)), _area(area), _changedTiles(_ground->tileCount()), _tileData(_ground->tileCount()),
      _uncarvedTileData(_ground->tileCount()), _mesh(std::make_unique<dtNavMesh>()),
      _query(std::make_unique<dtNavMeshQuery>()), _groundFilter(std::make_unique<dtQueryFilter>()),
      _pathFilter(std::make_unique<dtQueryFilter>()) {
    if (area < 0 || area > 15) throw ArgumentOutOfRangeException("area");
    const Vector3 origin = _ground->origin();
    const dtNavMeshParams grid = {{origin.x, origin.y, origin.z}, _ground->tileSize(), _ground->tileSize(),
        std::max(_ground->tileCount(), 1), MostPolygonsInTile};
    CheckDetour(_mesh->init(&grid));
    CheckDetour(_query->init(_mesh.get(), MostSearchNodes));
    _groundFilter->setIncludeFlags(1 << area);
    std::iota(_changedTiles.begin(), _changedTiles.end(), 0);
}

NavMesh::~NavMesh() = default;

void NavMesh::MarkChanged(Vector3 point, float radius) {
    for (const int32_t tile : _ground->TilesAround(point, radius))
        if (std::ranges::find(_changedTiles, tile) == _changedTiles.end()) _changedTiles.push_back(tile);
}

void NavMesh::SetObstacles(std::vector<NavCylinder> obstacles) {
    if (obstacles == _obstacles) return;
    const auto markMissing = [&](const std::vector<NavCylinder>& from, const std::vector<NavCylinder>& in) {
        for (const NavCylinder& obstacle : from)
            if (std::ranges::find(in, obstacle) == in.end()) MarkChanged(obstacle.center, CarvedRadius(obstacle));
    };
    markMissing(obstacles, _obstacles);
    markMissing(_obstacles, obstacles);
    _obstacles = std::move(obstacles);
}

void NavMesh::SetLinks(std::vector<NavConnection> links) {
    // Tiles know a link by its index, so any change of the list rebuilds the tiles of all links.
    if (!std::ranges::equal(links, _links, HaveSamePlace)) {
        std::ranges::fill(_uncarvedTileData, std::nullopt);
        for (const auto* list : {&links, &_links})
            for (const NavConnection& link : *list) {
                MarkChanged(link.start, 0);
                MarkChanged(link.end, 0);
            }
    }
    _links = std::move(links);
    _haveCostsChanged = true;
}

// Thread-safe for different tiles.
std::vector<uint8_t> NavMesh::BuildTile(int32_t tile) {
    const bool isCarved = std::ranges::any_of(_obstacles, [&](const NavCylinder& obstacle) {
        return std::ranges::count(_ground->TilesAround(obstacle.center, CarvedRadius(obstacle)), tile) > 0;
    });
    if (isCarved) return _ground->BuildTile(tile, _area, _obstacles, _links);
    std::optional<std::vector<uint8_t>>& cached = _uncarvedTileData[tile];
    if (!cached) cached = _ground->BuildTile(tile, _area, {}, _links);
    return *cached;
}

void NavMesh::Refresh() {
    if (!_changedTiles.empty()) {
        std::vector<std::vector<uint8_t>> built(_changedTiles.size());
        ParallelFor(built.size(), 1, [&](int32_t first, int32_t end) {
            for (int32_t i = first; i < end; i++) built[i] = BuildTile(_changedTiles[i]);
        });
        for (size_t i = 0; i < built.size(); i++) {
            const int32_t tile = _changedTiles[i], columns = _ground->columns();
            if (const dtTileRef old = _mesh->getTileRefAt(tile % columns, tile / columns, 0))
                CheckDetour(_mesh->removeTile(old, nullptr, nullptr));
            std::vector<uint8_t>& data = _tileData[tile] = std::move(built[i]);
            if (!data.empty()) CheckDetour(_mesh->addTile(data.data(), data.size(), 0, 0, nullptr));
        }
        _changedTiles.clear();
        _haveCostsChanged = true;
    }
    if (std::exchange(_haveCostsChanged, false) && !_links.empty()) ApplyLinkCosts();
}

// Detour keeps costs by polygon area, so each distinct cost gets an area of its own. Area 0 costs 1.
void NavMesh::ApplyLinkCosts() {
    std::vector<float> costs = {1};
    for (int32_t i = 0; i < _mesh->getMaxTiles(); i++) {
        const dtMeshTile* tile = std::as_const(*_mesh).getTile(i);
        for (int32_t j = 0; tile->header && j < tile->header->offMeshConCount; j++) {
            const dtOffMeshConnection& link = tile->offMeshCons[j];
            const float cost = _links[link.userId].cost;
            const size_t area = std::ranges::find(costs, cost) - costs.begin();
            if (area == costs.size()) costs.push_back(cost);
            if (area >= DT_MAX_AREAS) throw InvalidOperationException("The links have too many different costs.");
            _pathFilter->setAreaCost(area, cost);
            _mesh->setPolyArea(_mesh->getPolyRefBase(tile) | link.poly, area);
        }
    }
}

NavMesh::Location NavMesh::Locate(Vector3 point, Vector3 reach) const {
    Location found;
    if (IsFinite(point) && IsFinite(reach))
        _query->findNearestPoly(&point.x, &reach.x, _groundFilter.get(), &found.polygon, &found.point.x);
    return found;
}

// Nearly every point lies on the mesh, where a narrow search is enough.
NavMesh::Location NavMesh::LocatePathEnd(Vector3 point) const {
    const NavAgent& agent = _ground->agent();
    const Location near = Locate(point, {0.01f, 0.5f, 0.01f});
    if (near.polygon && Distance(near.point, point) < 0.1f) return near;
    const float reach = 2 * agent.radius + 1;
    return Locate(point, {reach, agent.height, reach});
}

std::optional<Vector3> NavMesh::Sample(Vector3 point, float maxDistance) const {
    if (!(maxDistance >= 0)) return std::nullopt;
    for (const float reach : {std::min(maxDistance, 0.01f), std::min(maxDistance, 1000.0f)}) {
        // The search box is taller than the distance, because a polygon's bounds leave out its detail mesh.
        const Location found = Locate(point, {reach, reach + 0.5f, reach});
        const float allowed = reach < maxDistance ? std::min(maxDistance, 0.1f) : maxDistance;
        if (found.polygon && Distance(point, found.point) <= allowed) return found.point;
    }
    return std::nullopt;
}

// Path corners lie exactly on the boundary, where rounding decides whether a ray is inside. So the ray starts a
// millimetre inside its polygon, and a hit just before its end doesn't count.
NavMesh::Cast NavMesh::CastFrom(const Location& start, Vector3 to) const {
    const dtMeshTile* tile = nullptr;
    const dtPoly* polygon = nullptr;
    _mesh->getTileAndPolyByRefUnsafe(start.polygon, &tile, &polygon);
    Vector3 sum;
    for (int32_t i = 0; i < polygon->vertCount; i++) {
        const float* corner = &tile->verts[polygon->verts[i] * 3];
        sum += {corner[0], corner[1], corner[2]};
    }
    const Vector3 from = start.point + Normalize(sum / polygon->vertCount - start.point) * 0.001f;

    std::array<dtPolyRef, MostPathPolygons> polygons;
    float t = 0;
    int count = 0;
    Vector3 normal;
    _query->raycast(
        start.polygon, &from.x, &to.x, _groundFilter.get(), &t, &normal.x, polygons.data(), &count, MostPathPolygons);
    Cast cast = {.lastPolygon = count > 0 ? polygons[count - 1] : start.polygon};
    if (t < 1 && (1 - t) * std::hypot(to.x - from.x, to.z - from.z) > 0.02f) {
        const Vector3 hit = from + (to - from) * t;
        _query->closestPointOnPoly(cast.lastPolygon, &hit.x, &cast.hit.emplace().x, nullptr);
    }
    return cast;
}

std::optional<Vector3> NavMesh::Raycast(Vector3 from, Vector3 to) const {
    const Location start = LocatePathEnd(from);
    return start.polygon && IsFinite(to) ? CastFrom(start, to).hit : from;
}

NavWalls NavMesh::Walls(Vector3 point, float maxDistance) const {
    NavWalls walls;
    const Location found = Locate(point, {maxDistance, maxDistance + 0.5f, maxDistance});
    if (!found.polygon) return walls;
    const dtMeshTile* tile = nullptr;
    const dtPoly* polygon = nullptr;
    _mesh->getTileAndPolyByRefUnsafe(found.polygon, &tile, &polygon);
    uint32_t openEdges = 0;
    for (uint32_t i = polygon->firstLink; i != DT_NULL_LINK; i = tile->links[i].next)
        if (tile->links[i].edge < polygon->vertCount) openEdges |= 1u << tile->links[i].edge;
    const auto corner = [&](int32_t index) {
        const float* vertex = &tile->verts[polygon->verts[index % polygon->vertCount] * 3];
        return Vector3{vertex[0], vertex[1], vertex[2]};
    };
    for (int32_t i = 0; i < polygon->vertCount; i++)
        if (!(openEdges >> i & 1)) walls.edges[walls.count++] = {corner(i), corner(i + 1)};
    return walls;
}

// The ray ignores heights, so it must also end on the goal's floor.
bool NavMesh::IsStraight(const Location& start, Vector3 goal) const {
    const Cast cast = CastFrom(start, goal);
    if (cast.hit) return false;
    Vector3 end;
    _query->closestPointOnPoly(cast.lastPolygon, &goal.x, &end.x, nullptr);
    return Distance(end, goal) < 0.2f;
}

NavPath NavMesh::FindPath(Vector3 from, Vector3 to, int32_t areaMask) {
    const Location start = LocatePathEnd(from), goal = LocatePathEnd(to);
    if (!start.polygon || !goal.polygon) return {};
    if (Distance(start.point, goal.point) < 0.001f) return {{start.point}, NavPathStatus::Complete};
    // The search over polygons bends some straight ways at tile borders.
    if (IsStraight(start, goal.point)) return {{start.point, goal.point}, NavPathStatus::Complete};

    std::array<dtPolyRef, MostPathPolygons> polygons;
    int count = 0;
    _pathFilter->setIncludeFlags(areaMask);
    _query->findPath(start.polygon, goal.polygon, &start.point.x, &goal.point.x, _pathFilter.get(), polygons.data(),
        &count, MostPathPolygons);
    if (count == 0) return {};
    const bool isComplete = polygons[count - 1] == goal.polygon;
    Vector3 end = goal.point;
    if (!isComplete) _query->closestPointOnPoly(polygons[count - 1], &goal.point.x, &end.x, nullptr);

    std::array<Vector3, MostCorners> corners;
    int cornerCount = 0;
    _query->findStraightPath(
        &start.point.x, &end.x, polygons.data(), count, &corners[0].x, nullptr, nullptr, &cornerCount, MostCorners);
    if (cornerCount == 0) return {};
    return {{corners.begin(), corners.begin() + cornerCount},
        isComplete ? NavPathStatus::Complete : NavPathStatus::Partial};
}

std::vector<Vector3> NavMesh::Triangulate() const {
    std::vector<Vector3> corners;
    const dtNavMesh& mesh = *_mesh;
    for (int32_t i = 0; i < mesh.getMaxTiles(); i++) {
        const dtMeshTile& tile = *mesh.getTile(i);
        if (!tile.header) continue;
        for (const dtPoly& polygon : std::span(tile.polys, tile.header->polyCount))
            for (int32_t last = 2; last < polygon.vertCount; last++)
                for (const int32_t corner : {0, last - 1, last}) {
                    const float* point = &tile.verts[3 * polygon.verts[corner]];
                    corners.push_back({point[0], point[1], point[2]});
                }
    }
    return corners;
}

} // namespace Engine
