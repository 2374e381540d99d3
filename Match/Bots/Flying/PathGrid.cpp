#include "Bots/Flying/PathGrid.h"

#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// Down, up, and then the rings on the same level, above and below.
const std::array<Vector3, 26> PathGrid::Offsets = [] {
    std::array<Vector3, 26> offsets = {{{0, -1, 0}, {0, 1, 0}}};
    size_t next = 2;
    for (const float y : {0.0f, 1.0f, -1.0f})
        for (const auto [x, z] : {Vector2{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}})
            offsets[next++] = {x, y, z};
    return offsets;
}();

PathGrid::PathGrid(Vector3 levelStart) : _center(levelStart) {
    constexpr float reach = 150, below = 4, above = 12, leastAbove = 3;
    std::vector<Collider*> colliders;
    Physics::OverlapBounds(
        Physics::Aabb::Around(levelStart, {reach, above, reach}), Common::LayerConsts::MoveMask, colliders);
    Vector3 low = levelStart, high = levelStart;
    for (const Collider* collider : colliders) {
        const auto [min, max] = collider->Bounds();
        low = {std::min(low.x, min.x), std::min(low.y, min.y), std::min(low.z, min.z)};
        high = {std::max(high.x, max.x), std::max(high.y, max.y), std::max(high.z, max.z)};
    }
    _min = {std::floor(std::max(low.x, levelStart.x - reach)), std::floor(std::max(low.y, levelStart.y - below)),
        std::floor(std::max(low.z, levelStart.z - reach))};
    _sizeX = std::min(high.x - _min.x, 2 * reach) + 1;
    // Below the top of the walls: no way leads over them, unless they are too low to fly behind.
    _sizeY = std::clamp(high.y, levelStart.y + leastAbove, levelStart.y + above) - _min.y;
    _sizeZ = std::min(high.z - _min.z, 2 * reach) + 1;
    for (size_t i = 0; i < Offsets.size(); i++)
        _strides[i] = (Offsets[i].x * _sizeY + Offsets[i].y) * _sizeZ + Offsets[i].z;
    _nodes.reserve(_sizeX * _sizeY * _sizeZ);
    for (int32_t x = 0; x < _sizeX; x++)
        for (int32_t y = 0; y < _sizeY; y++)
            for (int32_t z = 0; z < _sizeZ; z++) _nodes.push_back({_min + Vector3{x + 0.5f, y + 0.5f, z + 0.5f}});
    if (PathNode* start = CellAt(levelStart + Vector3{0, 1, 0})) FloodFill(*start);
}

// Links are made in both directions at once, and rays are cast only near colliders.
void PathGrid::FloodFill(PathNode& start) {
    constexpr int32_t walls = Common::LayerConsts::MoveMask;
    std::vector<PathNode*> reached = {&start};
    std::vector<Collider*> near;
    start.isReachable = true;
    Vector3 sum;
    for (size_t next = 0; next < reached.size(); next++) {
        PathNode& node = *reached[next];
        sum += node.Position;
        Physics::OverlapBounds(Physics::Aabb::Around(node.Position, {1.01f, 1.01f, 1.01f}), walls, near);
        for (size_t i = 0; i < Offsets.size(); i++) {
            PathNode* other = node.links >> i & 1 ? nullptr : CellAt(node.Position + Offsets[i]);
            if (!other) continue;
            // The ray goes a little further, so that a centre that lies on a surface counts as blocked.
            if (!near.empty() && Physics::Linecast(node.Position, node.Position + Offsets[i] * 1.01f, walls).collider)
                continue;
            node.links |= 1u << i;
            other->links |= 1u << (std::ranges::find(_strides, -_strides[i]) - _strides.begin());
            if (!std::exchange(other->isReachable, true)) reached.push_back(other);
        }
    }
    _center = {sum.x / reached.size(), _center.y, sum.z / reached.size()};
}

PathNode* PathGrid::CellAt(Vector3 position) {
    const auto [x, y, z] = position - _min;
    if (!(x >= 0 && x < _sizeX && y >= 0 && y < _sizeY && z >= 0 && z < _sizeZ)) return nullptr;
    return &_nodes[(static_cast<int32_t>(x) * _sizeY + static_cast<int32_t>(y)) * _sizeZ + static_cast<int32_t>(z)];
}

PathNode* PathGrid::GetNode(Vector3 position) {
    PathNode* node = CellAt(position);
    return node && node->isReachable ? node : nullptr;
}

PathNode* PathGrid::GetNearestNode(Vector3 position) {
    PathNode* nearest = GetNode(position);
    if (nearest) return nearest;
    for (const Vector3 offset : Offsets)
        if (PathNode* node = GetNode(position + offset))
            if (!nearest || Distance(node->Position, position) < Distance(nearest->Position, position)) nearest = node;
    return nearest;
}

} // namespace Gameplay
