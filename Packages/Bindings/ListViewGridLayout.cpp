#include "Bindings/ListViewGridLayout.h"

#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Kvd::Mvvm {

DESCRIBE(GridConstraint, VALUES(Flexible, Fixed))
DESCRIBE(ListViewGridLayout,
    BASE(VirtualLayout) FIELDS(startAxis, childAlignment, cellSize, spacing, constraint, constraintCount))

static int32_t DivideUp(int32_t count, int32_t divisor) { return count / divisor + (count % divisor != 0); }

void ListViewGridLayout::Fit(Vector2 viewport) {
    _viewport = viewport;
    const float room = Along(Cross(), viewport) - padding.Around(Cross()) + Along(Cross(), spacing);
    _across = constraint == GridConstraint::Fixed ? constraintCount : CastToInteger<int32_t>(room / StepAlong(Cross()));
    _across = std::max(_across, 1);
    _lines = DivideUp(_count, _across);
    // Where the lines fill one after the other, the last ones may have nothing left.
    if (!FillsLines() && _lines > 0) _across = DivideUp(_count, _lines);
}

ListViewGridLayout::Cell ListViewGridLayout::CellOf(int32_t index) const {
    return FillsLines() ? Cell{index / _across, index % _across} : Cell{index % _lines, index / _lines};
}
int32_t ListViewGridLayout::IndexOf(Cell cell) const {
    return FillsLines() ? cell.line * _across + cell.place : cell.place * _lines + cell.line;
}

float ListViewGridLayout::LengthOf(Axis axis, int32_t cells) const {
    return cells * Along(axis, cellSize) + std::max(cells - 1, 0) * Along(axis, spacing) + padding.Around(axis);
}
Vector2 ListViewGridLayout::GetContentSize() const { return Turned(LengthOf(Main(), _lines), -1); }

Rect ListViewGridLayout::GetItemRect(int32_t index, Vector2 content) const {
    const Cell cell = CellOf(index);
    const Vector2 fromStart = {childAlignment.x, 1 - childAlignment.y};
    const float free = Along(Cross(), content) - LengthOf(Cross(), _across);
    const Vector2 position = Turned(padding.Before(Main()) + cell.line * StepAlong(Main()),
        padding.Before(Cross()) + cell.place * StepAlong(Cross()) + free * Along(Cross(), fromStart));
    return {position.x, position.y, cellSize.x, cellSize.y};
}

void ListViewGridLayout::FindVisible(const Rect& area, std::vector<int32_t>& indexes) const {
    const float step = StepAlong(Main()), from = Along(Main(), area.Min()) - padding.Before(Main());
    const float to = from + Along(Main(), area.Size());
    const int32_t first = std::clamp(CastToInteger<int32_t>(std::floor(from / step)), 0, _lines);
    const int32_t end = std::clamp(CastToInteger<int32_t>(std::ceil(to / step)), first, _lines);
    if (FillsLines()) {
        const int64_t count = std::min(int64_t(end) * _across, int64_t(_count));
        for (int64_t i = int64_t(first) * _across; i < count; i++) indexes.push_back(i);
        return;
    }
    for (int32_t column = 0; column < _across; column++)
        for (int32_t line = first; line < end; line++)
            if (const int32_t index = IndexOf({line, column}); index < _count) indexes.push_back(index);
}

int32_t ListViewGridLayout::GetNeighbourIndex(MoveDirection move, int32_t index) const {
    Cell cell = CellOf(index);
    cell.line += Mvvm::StepAlong(Main(), move);
    cell.place += Mvvm::StepAlong(Cross(), move);
    const bool isThere = cell.line >= 0 && cell.line < _lines && cell.place >= 0 && cell.place < _across;
    const int32_t next = isThere ? IndexOf(cell) : index;
    return next < _count ? next : index;
}

} // namespace Kvd::Mvvm
