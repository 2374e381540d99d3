/*
 * Builds the scene objects of a finished layout, each kind below its own child of the root. Tiles,
 * walls and background pieces go through PlacePiece, which names and places a detached copy before
 * adding it to its parent. Positions are local to that parent, so the objects in between must not
 * be moved.
 */
#include "Rooms/Level/LevelLayout.h"

#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Scene/Instantiate.h"
#include "Text/Format.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

namespace {

// The copy is in place before its components wake, so they may read their world position.
void PlacePiece(const SceneObject& prefab, const char* nameSuffix, Vector3 position, const Quaternion& rotation,
    SceneObject& parent) {
    std::unique_ptr<SceneObject> piece = Copy(prefab);
    piece->name = prefab.name + nameSuffix;
    piece->transform.localPosition(position);
    piece->transform.localRotation(rotation);
    parent.AddChild(std::move(piece));
}

} // namespace

void InstantiateTiles(const LevelLayout& layout, SceneObject& root) {
    SceneObject& tiles = root.AddChild("Tiles");
    for (int32_t y = 0; y < layout.height; y++) {
        for (int32_t x = 0; x < layout.width; x++) {
            // Tiles lie row by row: with a width of 5, cell {2, 1} is at index 7.
            const auto& [prefab, direction] = layout.tiles.at(y * layout.width + x);
            if (!prefab) throw Exception("Tiles array contains empty prefab");
            // GetLevelTiles finds cells by this component, so a tile without it would leave a gap
            // there.
            if (!prefab->GetComponent<Tile>())
                throw Exception("Cannot get Tile component from prefab \"" + prefab->name + "\"");
            SceneObject& cell = tiles.AddChild(Format("[{0}, {1}]", x, y));
            PlacePiece(*prefab, SideName(direction), GetCellCenter({x, y}), GetSideRotation(direction), cell);
        }
    }
}

void InstantiateWalls(const LevelLayout& layout, SceneObject& root) {
    if (!layout.walls) return;
    SceneObject& walls = root.AddChild("Walls");
    size_t index = 0;
    for (const auto& [cell, side] : GetBorderSlots(layout.width, layout.height)) {
        // Half a tile from the cell's center puts the wall on the outer edge of the grid. The
        // running index pairs each wall with its slot.
        const Vector3 position = GetCellCenter(cell) + GetSideVector(side) * (Tile::Size / 2);
        PlacePiece(*layout.walls->at(index++), SideName(side), position, GetSideRotation(side), walls);
    }
}

void InstantiateBacks(const LevelLayout& layout, SceneObject& root) {
    if (!layout.backs) return;
    SceneObject& backs = root.AddChild("Backs");
    for (const auto& [prefab, position, yaw] : *layout.backs)
        PlacePiece(*prefab, "", position, Quaternion::Euler({0, yaw, 0}), backs);
}

void InstantiateRoof(const LevelLayout& layout, SceneObject& root) {
    // A single roof serves the whole level, so no position is set here.
    if (layout.roof) Instantiate(*layout.roof, &root.AddChild("Roof"));
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
