#include "Rooms/SpawnPoints/SpawnZones.h"

#include "Physics/Collider.h"
#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Types/Describe.h"

namespace Gameplay {

using namespace Kvd::Features::Gameplay::LevelGenerator;

DESCRIBE(SpawnZonePredefined, BASE(Component))

namespace {

// Returns the box that reaches inwards from a point on an edge.
SpawnZoneBounds GetBoundsAtEdge(Vector3 onEdge, Direction side, const EdgeZoneSize& size) {
    Vector3 center = onEdge - GetSideVector(side) * (size.width / 2);
    center.y = size.height / 2 - 1 + size.heightShift;
    if (SideIndex(side) % 2 == 0) return {center, {size.length, size.height, size.width}};
    return {center, {size.width, size.height, size.length}};
}

} // namespace

bool SpawnZoneBounds::Contains(Vector3 position) const {
    const Vector3 offset = position - center;
    return std::abs(offset.x) <= size.x / 2 && std::abs(offset.y) <= size.y / 2 && std::abs(offset.z) <= size.z / 2;
}

bool SpawnZonePlayer::Contains(Vector3 position) const {
    const Vector3 local = Quaternion::Euler({0, -yaw, 0}) * (position - center);
    const float distance = std::hypot(local.x, local.z);
    const float bearing = std::atan2(local.x, local.z) / std::numbers::pi_v<float> * 180;
    return distance >= minRadius && distance <= maxRadius && std::abs(bearing) <= angle / 2;
}

void SpawnZonePredefined::Awake() {
    Collider* collider = Object().GetComponent<Collider>();
    if (!collider || !collider->enabled()) return;
    const Physics::Aabb box = collider->Bounds();
    _bounds = {(box.min + box.max) / 2, box.max - box.min};
    collider->enabled(false);
}

SpawnZoneBounds GetTileEdgeBounds(Vector2Int cell, Direction side, const EdgeZoneSize& size) {
    return GetBoundsAtEdge(GetCellCenter(cell) + GetSideVector(side) * (Tile::Size / 2), side, size);
}

SpawnZoneBounds CalculateSideSpawnBounds(
    const LevelDataComponent& level, const SpawnRef& spawn, const EdgeZoneSize& size, Vector3 heroPosition) {
    const Direction side = TransformLocalToGlobalDirection(spawn.GetDirection(), level.enterDirection);
    const float sizeX = level.tiles.Count() * Tile::Size, sizeZ = level.tiles[0].Count() * Tile::Size;
    const float gap = spawn.GetGapPercentage() / 100, shift = spawn.GetCenterShift();
    const Vector3 along =
        spawn.spawnType == SpawnType::Side ? heroPosition : Vector3{shift + sizeX / 2, 0, shift - sizeZ / 2};
    const Vector3 onEdges[] = {{along.x, 0, -sizeZ * gap}, {sizeX * (1 - gap), 0, along.z},
        {along.x, 0, -sizeZ * (1 - gap)}, {sizeX * gap, 0, along.z}};
    return GetBoundsAtEdge(onEdges[SideIndex(side)], side, size);
}

Direction TransformLocalToGlobalDirection(Direction direction, Direction enterDirection) {
    const auto turned = [&](int32_t quarters) {
        return Sides[(SideIndex(enterDirection, "enterDirection") + quarters) % 4];
    };
    switch (direction) {
    case Direction::Back: return turned(0);
    case Direction::Left: return turned(1);
    case Direction::Front: return turned(2);
    case Direction::Right: return turned(3);
    default: return direction;
    }
}

} // namespace Gameplay
