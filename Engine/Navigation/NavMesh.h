#pragma once
#include "Navigation/NavHeightfields.h"

class dtNavMesh;
class dtNavMeshQuery;
class dtQueryFilter;

namespace Engine {

// A tiled navigation mesh with its own obstacles and links. Game code queries it through Navigation.h.
// The const functions are thread-safe while the main thread changes nothing.
class NavMesh {
public:
    // `area` (0 to 15) is the bit that an area mask needs for the ground. No tile exists before the first Refresh.
    NavMesh(std::shared_ptr<NavHeightfields> ground, int32_t area);
    ~NavMesh();

    // Marks the tiles that change through these obstacles or links; Refresh rebuilds them.
    void SetObstacles(std::vector<NavCylinder> obstacles);
    void SetLinks(std::vector<NavConnection> links);
    void Refresh();

    std::optional<Vector3> Sample(Vector3 point, float maxDistance) const;
    std::optional<Vector3> Raycast(Vector3 from, Vector3 to) const;
    NavWalls Walls(Vector3 point, float maxDistance) const;
    // Returns three corners for each triangle of the mesh.
    std::vector<Vector3> Triangulate() const;
    NavPath FindPath(Vector3 from, Vector3 to, int32_t areaMask);

private:
    struct Location {
        uint32_t polygon = 0; // 0 when none was found
        Vector3 point;
    };
    struct Cast {
        std::optional<Vector3> hit;
        uint32_t lastPolygon = 0;
    };

    Location Locate(Vector3 point, Vector3 reach) const;
    Location LocatePathEnd(Vector3 point) const;
    Cast CastFrom(const Location& start, Vector3 to) const;
    bool IsStraight(const Location& start, Vector3 goal) const;
    float CarvedRadius(const NavCylinder& obstacle) const { return obstacle.radius + _ground->agent().radius; }
    std::vector<uint8_t> BuildTile(int32_t tile);
    void MarkChanged(Vector3 point, float radius);
    void ApplyLinkCosts();

    std::shared_ptr<NavHeightfields> _ground;
    int32_t _area;
    std::vector<NavCylinder> _obstacles;
    std::vector<NavConnection> _links;
    std::vector<int32_t> _changedTiles;
    bool _haveCostsChanged = false;
    std::vector<std::vector<uint8_t>> _tileData; // what _mesh points into
    // A cache of each tile without obstacles, to which most tiles soon return.
    std::vector<std::optional<std::vector<uint8_t>>> _uncarvedTileData;
    std::unique_ptr<dtNavMesh> _mesh;
    std::unique_ptr<dtNavMeshQuery> _query;
    std::unique_ptr<dtQueryFilter> _groundFilter, _pathFilter;
};

} // namespace Engine
