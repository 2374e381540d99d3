#pragma once
#include "Core/Components/Singleton.h"
#include "Records/Scenarios.h"
#include "Scene/Component.h"

namespace Gameplay {

// A part of the room in which spawn points are searched.
struct ISpawnZone {
    virtual bool Contains(Vector3 position) const = 0;

protected:
    ~ISpawnZone() = default;
};

// An axis-aligned box, faces included.
struct SpawnZoneBounds final : ISpawnZone {
    SpawnZoneBounds() = default;
    SpawnZoneBounds(Vector3 center, Vector3 size) : center(center), size(size) {}

    bool Contains(Vector3 position) const override;

    Vector3 center, size;
};

// A sector of a flat ring around the hero, at any height. Angles are in degrees.
struct SpawnZonePlayer final : ISpawnZone {
    SpawnZonePlayer(Vector3 center, float yaw, float minRadius, float maxRadius, float angle)
        : center(center), yaw(yaw), minRadius(minRadius), maxRadius(maxRadius), angle(angle) {}

    bool Contains(Vector3 position) const override;

    Vector3 center;
    float yaw, minRadius, maxRadius, angle;
};

// A zone that spawns name by its object's name. It takes its box from the object's collider, and disables that.
struct SpawnZonePredefined final : Component, ISpawnZone {
    bool Contains(Vector3 position) const override { return _bounds.Contains(position); }

protected:
    void Awake() override;

private:
    SpawnZoneBounds _bounds;
};
DESCRIBED(SpawnZonePredefined)

// The size of a box along an edge, in metres. Its bottom lies 1 below `heightShift`.
struct EdgeZoneSize {
    float width = 0; // from the edge inwards
    float length = 0, height = 0, heightShift = 0;
};

// Returns the box along one side of a tile.
SpawnZoneBounds GetTileEdgeBounds(Vector2Int cell, Direction side, const EdgeZoneSize& size);
// Returns the box along the side of the level that a Side or SideCenter spawn names.
SpawnZoneBounds CalculateSideSpawnBounds(
    const LevelDataComponent& level, const SpawnRef& spawn, const EdgeZoneSize& size, Vector3 heroPosition);
// Turns Front, Back, Left and Right into sides, as seen by a hero who comes in at `enterDirection`.
Direction TransformLocalToGlobalDirection(Direction direction, Direction enterDirection);

} // namespace Gameplay
