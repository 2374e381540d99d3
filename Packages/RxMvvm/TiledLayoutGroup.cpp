#include "RxMvvm/TiledLayoutGroup.h"

#include "Types/Describe.h"

namespace Jub::RxMvvm {

DESCRIBE(TileType, VALUES(Normal, Column, Quad))
DESCRIBE(TiledLayoutElement, BASE(Component) FIELDS(tileType))
DESCRIBE(TiledLayoutGroup, BASE(Component) PROPERTIES(cellSize, spacing, rowCount))

int32_t TiledLayoutGroup::ForEachTile(
    const std::function<void(RectTransform& child, Vector2 start, Vector2 cells)>& call) const {
    int32_t column = 0, row = 0; // of the next free cell
    ForEachChild([&](RectTransform& child) {
        const auto* element = child.Object().GetComponent<TiledLayoutElement>();
        const TileType type = element ? element->tileType : TileType::Normal;
        const bool fillsColumns = type != TileType::Normal;
        if (fillsColumns && row > 0) {
            column++;
            row = 0;
        }
        const int32_t width = type == TileType::Quad ? _rowCount : 1, height = fillsColumns ? _rowCount : 1;
        call(child, {float(column), float(row)}, {float(width), float(height)});
        row += height;
        if (row < _rowCount) return;
        column += width;
        row = 0;
    });
    return column + (row > 0);
}

float TiledLayoutGroup::LengthOf(Axis axis, float cells) const {
    return cells * Along(axis, _cellSize + _spacing) - Along(axis, _spacing);
}

LayoutSize TiledLayoutGroup::GetLayoutSize(Axis axis) const {
    const int32_t cells = axis == Axis::Horizontal ? ForEachTile([](auto&&...) {}) : _rowCount;
    const float length = LengthOf(axis, cells);
    return {length, length};
}

void TiledLayoutGroup::SetLayout(Axis axis) {
    const RectEdge edge = axis == Axis::Horizontal ? RectEdge::Left : RectEdge::Top;
    ForEachTile([&](RectTransform& child, Vector2 start, Vector2 cells) {
        child.SetInsetAndSizeFromParentEdge(
            edge, Along(axis, start) * Along(axis, _cellSize + _spacing), LengthOf(axis, Along(axis, cells)));
    });
}

} // namespace Jub::RxMvvm
