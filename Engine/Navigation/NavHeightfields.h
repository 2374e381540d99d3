#pragma once
#include "Navigation/NavTypes.h"

struct rcCompactHeightfield;

namespace Engine {

// The ground that one agent type can stand on, as a grid of tiles with a compact heightfield each. It is kept so that a
// tile's polygons can be rebuilt without rasterizing the level again.
class NavHeightfields {
public:
    // Rasterizes the tiles on worker threads. Throws ArgumentOutOfRangeException for an absurd agent or level size.
    NavHeightfields(const NavGeometry& geometry, const NavAgent& agent);
    ~NavHeightfields();

    const NavAgent& agent() const { return _agent; }
    Vector3 origin() const { return _min; }
    float tileSize() const { return _tileCells * _cellSize; }
    int32_t tileCount() const { return _columns * _rows; }
    int32_t columns() const { return _columns; }

    // Returns the indices of the tiles whose polygons depend on the ground within `radius` of the point.
    std::vector<int32_t> TilesAround(Vector3 point, float radius) const;

    // Returns the tile in Detour's format, or nothing when it has no ground. Different tiles may be built in parallel.
    std::vector<uint8_t> BuildTile(
        int32_t index, int32_t area, std::span<const NavCylinder> obstacles, std::span<const NavConnection> links);

private:
    struct Tile;
    struct Solid;

    void Rasterize(int32_t index, std::span<const Solid> solids, std::span<const Solid> unwalkable);

    NavAgent _agent;
    float _cellSize;
    int32_t _tileCells = 0, _radiusCells = 0, _borderCells = 0;
    Vector3 _min, _max;
    int32_t _columns = 0, _rows = 0;
    std::vector<Tile> _tiles;
};

} // namespace Engine
