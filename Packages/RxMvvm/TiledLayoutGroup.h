#pragma once
#include "Ui/LayoutGroup.h"

namespace Jub::RxMvvm {

// How much room a child takes: a cell, a whole column, or a square that is as high as a column.
enum class TileType : int32_t { Normal, Column, Quad };
DESCRIBED(TileType)

// Says how many cells a child of a TiledLayoutGroup takes. A child without it is a Normal one.
class TiledLayoutElement final : public Component {
public:
    TileType tileType = TileType::Normal;
};
DESCRIBED(TiledLayoutElement)

// Fills columns of so many cells with its children, from the top and from the left. Not used by the game.
class TiledLayoutGroup final : public PlacingGroup {
public:
    Vector2 cellSize() const { return _cellSize; }
    void cellSize(Vector2 value) { Set(_cellSize, value); }
    Vector2 spacing() const { return _spacing; }
    void spacing(Vector2 value) { Set(_spacing, value); }
    // Cells in a column, at least one.
    int32_t rowCount() const { return _rowCount; }
    void rowCount(int32_t value) { Set(_rowCount, std::max(value, 1)); }

    LayoutSize GetLayoutSize(Axis axis) const override;

private:
    template<class T> void Set(T& member, T value) {
        if (std::exchange(member, value) != value) Layout::MarkForRebuild(*this);
    }
    void SetLayout(Axis axis) override;
    // Says for each child where it begins and how many cells it takes on each axis. Returns the number of columns.
    int32_t ForEachTile(const std::function<void(RectTransform& child, Vector2 start, Vector2 cells)>& call) const;
    // Length of so many cells along the axis, with the spacing between them.
    float LengthOf(Axis axis, float cells) const;

    Vector2 _cellSize = {100, 100}, _spacing;
    int32_t _rowCount = 2;
};
DESCRIBED(TiledLayoutGroup)

} // namespace Jub::RxMvvm
