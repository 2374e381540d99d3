#pragma once
#include "Rooms/Generator/TileVariant.h"
#include "Types/Vector.h"

namespace Features::Gameplay::LevelGenerator::Core {

// The variants that are still possible at one grid position. One is a decision, none a contradiction.
struct Cell {
    std::vector<const TileVariant*> tiles;

    int32_t tilesCount() const { return static_cast<int32_t>(tiles.size()); }
    const TileVariant& first() const { return *tiles.at(0); }
    // Removes the variants whose side shows no allowed tag, or a denied one. Returns whether any was removed.
    bool Filter(Direction side, const TagsBitMask& allowed, const TagsBitMask& denied) {
        return std::erase_if(tiles, [&](const TileVariant* tile) {
            const TagsBitMask& shown = tile->AllowedTags.GetTags(side);
            return !shown.IntersectsWith(allowed) || shown.IntersectsWith(denied);
        }) > 0;
    }
};

// The cells of a level: x is the column from the west, y the row from the north.
class LevelGrid {
public:
    LevelGrid(int32_t width, int32_t height) : Width(width), Height(height), _cells(int64_t{width} * height) {}

    int32_t Width, Height;

    bool Contains(Vector2Int at) const { return at.x >= 0 && at.x < Width && at.y >= 0 && at.y < Height; }
    Cell& At(Vector2Int at) { return _cells.at(at.y * Width + at.x); }
    const Cell& At(Vector2Int at) const { return _cells.at(at.y * Width + at.x); }
    // Row by row.
    std::span<Cell> Cells() { return _cells; }
    std::span<const Cell> Cells() const { return _cells; }

    int32_t GetLabelCount(const String& label) const {
        const int32_t* count = _labels.Find(label);
        return count ? *count : 0;
    }
    void UpdateLabels(const TileVariant& tile) {
        for (const String& label : tile.Labels) _labels.GetOrAdd(label)++;
    }

private:
    std::vector<Cell> _cells;
    Map<String, int32_t> _labels;
};

} // namespace Features::Gameplay::LevelGenerator::Core
