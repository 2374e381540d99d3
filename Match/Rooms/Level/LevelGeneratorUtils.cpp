/*
 * Converts between grid cells, sides and world space, and turns tag text into numbers. Cells count
 * eastward and southward, so y grows as world z falls; GetCellOf and GetCellCenter must agree on
 * this sign. Lookups in a finished level read the cells back from tile positions, not from object
 * names.
 */
#include "Rooms/Level/LevelGeneratorUtils.h"

#include "Rooms/Level/Wall.h"
#include "Scene/Application.h"
#include "Text/Format.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

namespace {

// Undoes GetCellCenter: the center of cell {2, 1} is at x = 2.5 and z = -1.5 tile sizes, which
// gives 2 and -(-1) = 1. Rounding absorbs small errors of position.
Vector2Int GetCellOf(const Tile& tile) {
    const Vector3 position = tile.Object().transform.position();
    return {static_cast<int32_t>(std::lrint(position.x / Tile::Size - 0.5f)),
        static_cast<int32_t>(-std::lrint(position.z / Tile::Size + 0.5f))};
}

} // namespace

Quaternion GetSideRotation(Direction side) { return Quaternion::Euler({0, 90.f * static_cast<int32_t>(side), 0}); }

Vector3 GetSideVector(Direction side) {
    constexpr Vector3 vectors[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
    return vectors[SideIndex(side)];
}

// A 3x2 grid gives 3 + 2 + 3 + 2 = 10 slots, and a corner cell appears once for each of its outer
// sides. Walls are stored by their index in this order, so changing it would move the walls of
// existing snapshots.
std::vector<BorderSlot> GetBorderSlots(int32_t width, int32_t height) {
    std::vector<BorderSlot> slots;
    for (int32_t x = 0; x < width; x++) slots.push_back({{x, 0}, Direction::North});
    for (int32_t y = 0; y < height; y++) slots.push_back({{width - 1, y}, Direction::East});
    for (int32_t x = width - 1; x >= 0; x--) slots.push_back({{x, height - 1}, Direction::South});
    for (int32_t y = height - 1; y >= 0; y--) slots.push_back({{0, y}, Direction::West});
    return slots;
}

std::pair<Vector2Int, Direction> FindPositionAndDirection(const Component& marker) {
    const Tile* tile = marker.Object().GetComponentInParents<Tile>();
    if (!tile) throw Exception(Format("{0} does not lie inside a tile", marker));
    const float yaw = tile->Object().transform.rotation().EulerAngles().y;
    // A yaw of 359.9 rounds to 4 quarter turns, which the remainder brings back to 0.
    return {GetCellOf(*tile), Sides[std::lrint(yaw / 90) % 4]};
}

List<List<Handle<Tile>>> GetLevelTiles() {
    std::vector<Tile*> found = Application::Get().FindComponents<Tile>();
    // Tiles below a wall are not cells of the grid, and could otherwise enlarge it or take a
    // cell's place.
    std::erase_if(found, [](const Tile* tile) { return tile->Object().GetComponentInParents<Wall>(); });
    Vector2Int size;
    // The size comes from the farthest cells: a highest x of 4 and y of 3 give 5 columns of 4.
    for (const Tile* tile : found) {
        const Vector2Int cell = GetCellOf(*tile);
        size = {std::max(size.x, cell.x + 1), std::max(size.y, cell.y + 1)};
    }
    List<List<Handle<Tile>>> tiles;
    while (tiles.Count() < size.x) tiles.Emplace().AddRange(std::vector<Handle<Tile>>(size.y));
    for (Tile* tile : found) {
        const Vector2Int cell = GetCellOf(*tile);
        tiles[cell.x][cell.y] = tile;
    }
    return tiles;
}

Set<String> ParseCommaSeparatedString(const String& text) {
    Set<String> items;
    if (text.IsNullOrEmpty()) return items;
    for (const String& part : text.Split(","))
        if (String item = part.Trim(); !item.IsNullOrEmpty()) items.Add(std::move(item));
    return items;
}

// Sides keep their order, and empty text gives a side without tags.
DirectionTags ParseSideTags(StrToIntTag& numbering, const std::array<String, 4>& sides) {
    DirectionTags tags;
    std::ranges::transform(sides, tags.sides.begin(),
        [&](const String& side) { return TagsBitMask(numbering.GetIntTags(ParseCommaSeparatedString(side))); });
    return tags;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
