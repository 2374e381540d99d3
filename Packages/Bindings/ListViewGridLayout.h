#pragma once
#include "Bindings/ListViewLayout.h"

namespace Kvd::Mvvm {

enum class GridConstraint : int32_t { Flexible, Fixed };
DESCRIBED(GridConstraint)

// Equal cells in rows and columns.
class ListViewGridLayout final : public VirtualLayout {
public:
    ListViewGridLayout() { direction = LayoutDirection::Horizontal; }

    // The offset from an item to the next.
    LayoutDirection startAxis = LayoutDirection::Horizontal;
    // Where the grid stands in a broader list: 0 is left and bottom, 1 is right and top.
    Vector2 childAlignment = {0, 1};
    Vector2 cellSize = {100, 100}, spacing;
    // How many cells there are across the list: as many as there is room for, or this number.
    GridConstraint constraint = GridConstraint::Flexible;
    int32_t constraintCount = 2;

    void Insert(int32_t, Vector2) override { SetCount(_count + 1); }
    void Remove(int32_t) override { SetCount(_count - 1); }
    void Clear() override { SetCount(0); }
    void Fit(Vector2 viewport) override;
    Vector2 GetContentSize() const override;
    Rect GetItemRect(int32_t index, Vector2 content) const override;
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) const override;
    int32_t GetNeighbourIndex(MoveDirection move, int32_t index) const override;

private:
    // A line lies across the list.
    struct Cell {
        int32_t line, place;
    };

    bool FillsLines() const { return startAxis != direction; }
    // A place may be asked for before the list fits the layout again.
    void SetCount(int32_t count) {
        _count = count;
        Fit(_viewport);
    }
    Cell CellOf(int32_t index) const;
    int32_t IndexOf(Cell cell) const;
    float StepAlong(Axis axis) const { return Along(axis, cellSize + spacing); }
    // Length of so many cells along the axis, padding included.
    float LengthOf(Axis axis, int32_t cells) const;

    Vector2 _viewport;
    int32_t _count = 0, _across = 1, _lines = 0;
};
DESCRIBED(ListViewGridLayout)

} // namespace Kvd::Mvvm
