#pragma once
#include "Rooms/Level/Tile.h"
#include "Scene/SceneObject.h"

// The layout of a level in the world: x grows eastward and z northward, and the north-west corner is the origin.
namespace Kvd::Features::Gameplay::LevelGenerator {

constexpr Vector3 GetCellCenter(Vector2Int cell) {
    return {(cell.x + 0.5f) * Tile::Size, 0, (cell.y + 0.5f) * -Tile::Size};
}
// Returns the rotation that turns north to this side.
Quaternion GetSideRotation(Direction side);
// Returns the unit vector that points towards this side.
Vector3 GetSideVector(Direction side);

// An outer side of a border cell: the place of one wall.
struct BorderSlot {
    Vector2Int cell;
    Direction side{};
};
// Returns the slots clockwise from the north-west corner.
std::vector<BorderSlot> GetBorderSlots(int32_t width, int32_t height);

// Returns the cell and the rotation of the tile that holds the marker. Throws when no tile does.
std::pair<Vector2Int, Direction> FindPositionAndDirection(const Component& marker);
// Returns the tiles of the loaded scenes by column, then by row; a cell without a tile is empty.
List<List<Handle<Tile>>> GetLevelTiles();

// Splits at commas, trims the parts, and drops empty and repeated ones.
Set<String> ParseCommaSeparatedString(const String& text);
// Numbers the comma-separated tags of the north, east, south and west side.
DirectionTags ParseSideTags(StrToIntTag& numbering, const std::array<String, 4>& sides);

} // namespace Kvd::Features::Gameplay::LevelGenerator
