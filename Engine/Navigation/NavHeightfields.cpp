#include "Navigation/NavHeightfields.h"

#include "Tasks/Workers.h"
#include "Types/Numbers.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

namespace Engine {

namespace {

constexpr float TileMetres = 8, CellHeight = 0.05f, LargestLevel = 500, TallestLevel = 400;
constexpr int32_t SmallestIslandCells = 8, SmallestPocketCells = 16;

template<class T> using RecastPtr = std::unique_ptr<T, void (*)(T*)>;

void CheckRecast(bool succeeded) {
    if (!succeeded) throw InvalidOperationException("The navigation mesh could not be built.");
}

// The links of a tile, in the parallel arrays that Detour takes.
struct LinkArrays {
    std::vector<float> ends, radii;
    std::vector<uint16_t> flags;
    std::vector<uint8_t> areas, directions;
    std::vector<uint32_t> ids;

    explicit LinkArrays(std::span<const NavConnection> links) {
        for (const NavConnection& link : links) {
            ends.insert(ends.end(), {link.start.x, link.start.y, link.start.z, link.end.x, link.end.y, link.end.z});
            radii.push_back(link.radius);
            flags.push_back(1 << link.area);
            areas.push_back(0);
            directions.push_back(0);
            ids.push_back(ids.size());
        }
    }

    void AddTo(dtNavMeshCreateParams& tile) const {
        tile.offMeshConVerts = ends.data();
        tile.offMeshConRad = radii.data();
        tile.offMeshConFlags = flags.data();
        tile.offMeshConAreas = areas.data();
        tile.offMeshConDir = directions.data();
        tile.offMeshConUserID = ids.data();
        tile.offMeshConCount = ids.size();
    }
};

// Returns whether no step or slope joins two heights, so that a polygon's corners say all about its surface.
bool IsLevel(const rcCompactHeightfield& ground) {
    for (int32_t z = 0; z < ground.height; z++)
        for (int32_t x = 0; x < ground.width; x++) {
            const rcCompactCell& column = ground.cells[x + z * ground.width];
            for (uint32_t i = column.index; i < column.index + column.count; i++)
                for (int32_t side = 0; side < 4; side++) {
                    const int32_t joined = rcGetCon(ground.spans[i], side);
                    if (joined == RC_NOT_CONNECTED) continue;
                    const int32_t neighbour = x + rcGetDirOffsetX(side) + (z + rcGetDirOffsetY(side)) * ground.width;
                    if (ground.spans[ground.cells[neighbour].index + joined].y != ground.spans[i].y) return false;
                }
        }
    return true;
}

bool HasArea(const rcPolyMesh& mesh, int32_t polygon) {
    const uint16_t* corners = mesh.polys + polygon * 2 * mesh.nvp;
    int32_t doubleArea = 0;
    for (int32_t i = 2; i < mesh.nvp && corners[i] != RC_MESH_NULL_IDX; i++) {
        const uint16_t *a = mesh.verts + corners[0] * 3, *b = mesh.verts + corners[i - 1] * 3,
                       *c = mesh.verts + corners[i] * 3;
        doubleArea += (b[0] - a[0]) * (c[2] - a[2]) - (b[2] - a[2]) * (c[0] - a[0]);
    }
    return doubleArea != 0;
}

dtNavMeshCreateParams DescribePolygons(const rcPolyMesh& polygons, const rcPolyMeshDetail& detail) {
    dtNavMeshCreateParams tile{};
    tile.verts = polygons.verts;
    tile.vertCount = polygons.nverts;
    tile.polys = polygons.polys;
    tile.polyAreas = polygons.areas;
    tile.polyFlags = polygons.flags;
    tile.polyCount = polygons.npolys;
    tile.nvp = polygons.nvp;
    tile.detailMeshes = detail.meshes;
    tile.detailVerts = detail.verts;
    tile.detailVertsCount = detail.nverts;
    tile.detailTris = detail.tris;
    tile.detailTriCount = detail.ntris;
    std::copy_n(polygons.bmin, 3, tile.bmin);
    std::copy_n(polygons.bmax, 3, tile.bmax);
    tile.cs = polygons.cs;
    tile.ch = polygons.ch;
    return tile;
}

} // namespace

struct NavHeightfields::Tile {
    RecastPtr<rcCompactHeightfield> ground = {nullptr, rcFreeCompactHeightfield};
    std::vector<uint8_t> uncarvedAreas;
    bool isLevel = false;
};

// A box as a prism along its own y axis: four-sided, or eight-sided when it is rounded.
struct NavHeightfields::Solid {
    Physics::RoundedBox box;
    std::vector<Vector3> bottom, top;
    Vector3 min, max;

    explicit Solid(const Physics::RoundedBox& source) : box(source) {
        const Vector3 half = box.halfSize;
        const float radius = box.radius, chamfer = radius * 0.4142f; // tan 22.5°: the octagon encloses the circle
        const Vector3 up = box.rotation * Vector3{0, half.y + radius, 0};
        const auto add = [&](float x, float z) {
            const Vector3 point = box.center + box.rotation * Vector3{x, 0, z};
            bottom.push_back(point - up);
            top.push_back(point + up);
        };
        for (const auto [x, z] : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            const float first = x == z ? chamfer : radius, second = x == z ? radius : chamfer;
            add(x * (half.x + first), z * (half.z + second));
            if (radius > 0) add(x * (half.x + second), z * (half.z + first));
        }
        min = max = top[0];
        for (const auto* ring : {&bottom, &top})
            for (const Vector3& point : *ring) {
                rcVmin(&min.x, &point.x);
                rcVmax(&max.x, &point.x);
            }
    }

    bool Touches(const float* low, const float* high) const {
        return min.x <= high[0] && max.x >= low[0] && min.z <= high[2] && max.z >= low[2];
    }

    bool Contains(Vector3 point) const {
        const Vector3 local = box.rotation.Inverse() * (point - box.center);
        const auto beyond = [](float value, float limit) { return std::max(std::abs(value) - limit, 0.0f); };
        const Vector2 side = {beyond(local.x, box.halfSize.x), beyond(local.z, box.halfSize.z)};
        return std::abs(local.y) <= box.halfSize.y + box.radius && Dot(side, side) <= box.radius * box.radius;
    }

    void Rasterize(rcContext& context, rcHeightfield& field, float leastNormalY, int32_t step) const {
        const auto add = [&](Vector3 a, Vector3 b, Vector3 c) {
            Vector3 normal = Normalize(Cross(b - a, c - a));
            if (Dot(normal, a - box.center) < 0) normal = -normal;
            const uint8_t area = normal.y >= leastNormalY ? RC_WALKABLE_AREA : RC_NULL_AREA;
            CheckRecast(rcRasterizeTriangle(&context, &a.x, &b.x, &c.x, area, field, step));
        };
        for (size_t i = 0; i < top.size(); i++) {
            const size_t next = (i + 1) % top.size();
            add(bottom[i], top[i], top[next]);
            add(bottom[i], top[next], bottom[next]);
            if (i == 0 || next == 0) continue;
            add(top[0], top[i], top[next]);
            add(bottom[0], bottom[next], bottom[i]);
        }
    }

    // Removes the ground inside. Recast sees only surfaces, so it leaves the floor inside a tall box walkable.
    void RemoveGround(rcCompactHeightfield& ground) const {
        const auto cell = [&](float value, int32_t axis, int32_t count) {
            return std::clamp(static_cast<int32_t>((value - ground.bmin[axis]) / ground.cs), 0, count - 1);
        };
        for (int32_t z = cell(min.z, 2, ground.height); z <= cell(max.z, 2, ground.height); z++)
            for (int32_t x = cell(min.x, 0, ground.width); x <= cell(max.x, 0, ground.width); x++) {
                const rcCompactCell& column = ground.cells[x + z * ground.width];
                for (uint32_t i = column.index; i < column.index + column.count; i++) {
                    const Vector3 point = {ground.bmin[0] + (x + 0.5f) * ground.cs,
                        ground.bmin[1] + (ground.spans[i].y + 1) * ground.ch, ground.bmin[2] + (z + 0.5f) * ground.cs};
                    if (point.y <= max.y && Contains(point)) ground.areas[i] = RC_NULL_AREA;
                }
            }
    }
};

NavHeightfields::NavHeightfields(const NavGeometry& geometry, const NavAgent& agent)
    : _agent(agent), _cellSize(agent.radius / (agent.radius > 0.5f ? 3 : 2)) {
    if (!(agent.radius >= 0.1f && agent.radius <= TileMetres && agent.height >= 0.2f && agent.height <= 10))
        throw ArgumentOutOfRangeException("agent");
    _tileCells = std::lround(TileMetres / _cellSize);
    _radiusCells = std::lround(agent.radius / _cellSize);
    _borderCells = _radiusCells + 3;

    const std::vector<Solid> solids(geometry.solids.begin(), geometry.solids.end());
    const std::vector<Solid> unwalkable(geometry.unwalkable.begin(), geometry.unwalkable.end());
    if (solids.empty()) return;
    _min = _max = solids[0].min;
    for (const Solid& solid : solids) {
        rcVmin(&_min.x, &solid.min.x);
        rcVmax(&_max.x, &solid.max.x);
    }
    const Vector3 size = _max - _min;
    if (!(size.x < LargestLevel && size.z < LargestLevel && size.y < TallestLevel))
        throw ArgumentOutOfRangeException("geometry");
    // Heights are rounded up to whole cells. The extra millimetre keeps a floor at a round height from gaining one.
    _min.y = std::floor(_min.y) - 1 + 0.001f;
    _max.y += 1;
    _columns = static_cast<int32_t>(size.x / tileSize()) + 1;
    _rows = static_cast<int32_t>(size.z / tileSize()) + 1;
    _tiles.resize(tileCount());
    ParallelFor(tileCount(), 4, [&](int32_t first, int32_t end) {
        for (int32_t i = first; i < end; i++) Rasterize(i, solids, unwalkable);
    });
}

NavHeightfields::~NavHeightfields() = default;

void NavHeightfields::Rasterize(int32_t index, std::span<const Solid> solids, std::span<const Solid> unwalkable) {
    const float border = _borderCells * _cellSize, side = tileSize() + 2 * border;
    const Vector3 low =
        _min + Vector3{index % _columns * tileSize() - border, 0, index / _columns * tileSize() - border};
    const Vector3 high = {low.x + side, _max.y, low.z + side};
    const int32_t cells = _tileCells + 2 * _borderCells;
    const int32_t height = std::lround(_agent.height / CellHeight), step = std::lround(_agent.highestStep / CellHeight);
    const float leastNormalY = std::cos(_agent.steepestSlope * std::numbers::pi_v<float> / 180) - 0.001f;
    // On the steepest slope neighbouring cells must still connect, however wide they are.
    const int32_t climb = std::max(step, static_cast<int32_t>(_cellSize * 0.75f / CellHeight));

    rcContext context(false);
    const RecastPtr<rcHeightfield> field(rcAllocHeightfield(), rcFreeHeightField);
    CheckRecast(rcCreateHeightfield(&context, *field, cells, cells, &low.x, &high.x, _cellSize, CellHeight));
    for (const Solid& solid : solids)
        if (solid.Touches(&low.x, &high.x)) solid.Rasterize(context, *field, leastNormalY, climb);
    rcFilterLowHangingWalkableObstacles(&context, climb, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);
    if (rcGetHeightFieldSpanCount(&context, *field) == 0) return;

    Tile& tile = _tiles[index];
    tile.ground.reset(rcAllocCompactHeightfield());
    CheckRecast(rcBuildCompactHeightfield(&context, height, climb, *field, *tile.ground));
    tile.isLevel = IsLevel(*tile.ground);
    for (const auto boxes : {solids, unwalkable})
        for (const Solid& box : boxes)
            if (box.Touches(&low.x, &high.x)) box.RemoveGround(*tile.ground);
    CheckRecast(rcErodeWalkableArea(&context, _radiusCells, *tile.ground));
    // In a pocket between furniture, or on top of a sofa, a walker would be caught. The border counts, except for its
    // eroded rim: otherwise all pockets at the tile's edge would stay.
    CheckRecast(rcBuildLayerRegions(&context, *tile.ground, _radiusCells, SmallestPocketCells));
    for (int32_t i = 0; i < tile.ground->spanCount; i++)
        if (tile.ground->spans[i].reg == 0) tile.ground->areas[i] = RC_NULL_AREA;
    tile.uncarvedAreas.assign(tile.ground->areas, tile.ground->areas + tile.ground->spanCount);
}

std::vector<int32_t> NavHeightfields::TilesAround(Vector3 point, float radius) const {
    const float reach = radius + 2 * _cellSize;
    const auto tile = [&](float offset) { return ToIntegerLimited<int16_t>(std::floor(offset / tileSize())); };
    const Vector3 local = point - _min;
    std::vector<int32_t> tiles;
    for (int32_t z = std::max<int32_t>(tile(local.z - reach), 0); z <= tile(local.z + reach) && z < _rows; z++)
        for (int32_t x = std::max<int32_t>(tile(local.x - reach), 0); x <= tile(local.x + reach) && x < _columns; x++)
            tiles.push_back(z * _columns + x);
    return tiles;
}

std::vector<uint8_t> NavHeightfields::BuildTile(
    int32_t index, int32_t area, std::span<const NavCylinder> obstacles, std::span<const NavConnection> links) {
    if (!_tiles[index].ground) return {};
    rcCompactHeightfield& ground = *_tiles[index].ground;
    rcContext context(false);
    std::ranges::copy(_tiles[index].uncarvedAreas, ground.areas);
    for (const NavCylinder& obstacle : obstacles) {
        const float below = obstacle.height / 2 + _agent.highestStep;
        const Vector3 foot = obstacle.center - Vector3{0, below, 0};
        rcMarkCylinderArea(
            &context, &foot.x, obstacle.radius + _agent.radius, below + obstacle.height / 2, RC_NULL_AREA, ground);
    }

    CheckRecast(rcBuildLayerRegions(&context, ground, _borderCells, SmallestIslandCells));
    const RecastPtr<rcContourSet> contours(rcAllocContourSet(), rcFreeContourSet);
    CheckRecast(rcBuildContours(&context, ground, 1.1f, 0, *contours));
    if (contours->nconts == 0) return {};
    const RecastPtr<rcPolyMesh> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
    CheckRecast(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons));
    if (polygons->npolys == 0) return {};
    // The polygons of a level tile say all about its heights.
    const RecastPtr<rcPolyMeshDetail> detail(rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
    if (!_tiles[index].isLevel)
        CheckRecast(rcBuildPolyMeshDetail(&context, *polygons, ground, 2 * _cellSize, CellHeight, *detail));
    // Recast lifts the detail mesh by one cell.
    for (int32_t i = 0; i < detail->nverts; i++) detail->verts[i * 3 + 1] -= CellHeight;
    // A ray could go back and forth for ever between a polygon without an area and the next tile.
    for (int32_t i = 0; i < polygons->npolys; i++) polygons->flags[i] = HasArea(*polygons, i) << area;
    std::fill_n(polygons->areas, polygons->npolys, 0);

    dtNavMeshCreateParams tile = DescribePolygons(*polygons, *detail);
    const LinkArrays linkArrays(links);
    linkArrays.AddTo(tile);
    tile.tileX = index % _columns;
    tile.tileY = index / _columns;
    tile.walkableHeight = _agent.height;
    tile.walkableRadius = _agent.radius;
    tile.walkableClimb = ground.walkableClimb * CellHeight;
    uint8_t* data = nullptr;
    int size = 0;
    CheckRecast(dtCreateNavMeshData(&tile, &data, &size));
    const std::unique_ptr<uint8_t, void (*)(void*)> owned(data, dtFree);
    return {data, data + size};
}

} // namespace Engine
