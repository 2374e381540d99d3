#pragma once
#include "Types/Vector.h"

namespace Gameplay {

// A cubic metre of air.
struct PathNode {
    Vector3 Position;   // its centre
    uint32_t links = 0; // a bit for each of the 26 neighbours that can be reached in a straight line
    bool isReachable = false;
    bool IsOccupied = false; // by a flying bot; searches don't enter it

    // Values of the search whose number is `search`; other searches ignore them.
    uint32_t search = 0;
    float Cost = 0;
    PathNode* PrevPathNode = nullptr;
};

// The air of a level that can be reached from one point, in cells of a metre.
class PathGrid {
public:
    // Covers the colliders that stop movement.
    explicit PathGrid(Vector3 levelStart);

    // Return nullptr outside the reachable air; the second also looks at the neighbouring cells.
    PathNode* GetNode(Vector3 position);
    PathNode* GetNearestNode(Vector3 position);
    // Returns the middle of the reachable air, at the height of the level's start.
    Vector3 center() const { return _center; }

    // Calls visit(neighbour, squared distance).
    template<class F> void ForEachNeighbour(PathNode& node, F visit) {
        for (size_t i = 0; i < Offsets.size(); i++)
            if (node.links >> i & 1) visit((&node)[_strides[i]], Dot(Offsets[i], Offsets[i]));
    }

private:
    static const std::array<Vector3, 26> Offsets;

    PathNode* CellAt(Vector3 position);
    void FloodFill(PathNode& start);

    Vector3 _min, _center;
    int32_t _sizeX = 0, _sizeY = 0, _sizeZ = 0;
    std::array<int32_t, 26> _strides; // from a node to its neighbours in _nodes
    std::vector<PathNode> _nodes;
};

} // namespace Gameplay
