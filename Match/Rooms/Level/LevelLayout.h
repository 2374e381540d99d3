#pragma once
#include "Rooms/Level/Tile.h"
#include "Scene/SceneObject.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Which template stands where in a level. The generator and the snapshot loader both fill one, and place it with the
// functions below, so that the same layout always gives the same scene.
struct LevelLayout {
    struct PlacedTile {
        const SceneObject* prefab = nullptr;
        Direction direction{};

        friend bool operator==(const PlacedTile&, const PlacedTile&) = default;
    };
    struct PlacedBack {
        const SceneObject* prefab = nullptr;
        Vector3 position;
        float yaw = 0; // in degrees
    };

    int32_t width = 0, height = 0;                        // in cells
    std::vector<PlacedTile> tiles;                        // row by row
    std::optional<std::vector<const SceneObject*>> walls; // in the order of GetBorderSlots
    std::optional<std::vector<PlacedBack>> backs;
    const SceneObject* roof = nullptr;
};

// Makes the layout's pieces of one kind below one child of the level root; adds nothing when there are none.
void InstantiateTiles(const LevelLayout& layout, SceneObject& root);
void InstantiateWalls(const LevelLayout& layout, SceneObject& root);
void InstantiateBacks(const LevelLayout& layout, SceneObject& root);
void InstantiateRoof(const LevelLayout& layout, SceneObject& root);

} // namespace Kvd::Features::Gameplay::LevelGenerator
