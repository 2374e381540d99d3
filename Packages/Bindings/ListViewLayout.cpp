#include "Bindings/ListViewLayout.h"

#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Kvd::Mvvm {

DESCRIBE(ListViewLayout, FIELDS(padding))
DESCRIBE(StandardLayout, BASE(ListViewLayout))
DESCRIBE(LayoutDirection, VALUES(Horizontal, Vertical))
DESCRIBE(ListViewLinearLayout, BASE(ListViewLayout) FIELDS(direction, spacing))
DESCRIBE(GridConstraint, VALUES(Flexible, Fixed))
DESCRIBE(ListViewGridLayout, BASE(ListViewLayout) FIELDS(direction, cellSize, spacing, constraint, constraintCount))

namespace {

float StartOf(const RectOffset& padding, Axis axis) { return axis == Axis::Horizontal ? padding.left : padding.top; }
float SumOf(const RectOffset& padding, Axis axis) {
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}
float StartOf(const Rect& rect, Axis axis) { return axis == Axis::Horizontal ? rect.x : rect.y; }
float SizeOf(const Rect& rect, Axis axis) { return axis == Axis::Horizontal ? rect.width : rect.height; }

// Where a key leads in a row of items, or in a row of lines: -1, 1 or 0.
int32_t StepAlong(Axis axis, MoveDirection direction) {
    const bool isHorizontal = axis == Axis::Horizontal;
    if (direction == (isHorizontal ? MoveDirection::Left : MoveDirection::Up)) return -1;
    return direction == (isHorizontal ? MoveDirection::Right : MoveDirection::Down) ? 1 : 0;
}

} // namespace

void StandardLayout::FindVisible(const Rect&, std::vector<int32_t>& indexes) {
    for (int32_t i = 0; i < _count; i++) indexes.push_back(i);
}

void ListViewLinearLayout::Insert(int32_t index, Vector2 size) {
    _sizes.insert(_sizes.begin() + index, Along(GetAxis(), size));
    _starts.resize(std::min<size_t>(_starts.size(), index + 1));
}
void ListViewLinearLayout::Remove(int32_t index) {
    _sizes.erase(_sizes.begin() + index);
    _starts.resize(std::min<size_t>(_starts.size(), index + 1));
}
void ListViewLinearLayout::Resize(int32_t index, Vector2 size) {
    const float length = Along(GetAxis(), size);
    if (std::exchange(_sizes[index], length) != length) _starts.resize(std::min<size_t>(_starts.size(), index + 1));
}
void ListViewLinearLayout::Clear() {
    _sizes.clear();
    _starts.clear();
}

void ListViewLinearLayout::Measure() const {
    if (_starts.empty()) _starts.push_back(StartOf(padding, GetAxis()));
    for (size_t i = _starts.size() - 1; i < _sizes.size(); i++) _starts.push_back(_starts[i] + _sizes[i] + spacing);
}

Vector2 ListViewLinearLayout::GetContentSize() const {
    Measure();
    Vector2 size;
    Along(GetAxis(), size) =
        _starts.back() - (_sizes.empty() ? 0 : spacing) + SumOf(padding, GetAxis()) - StartOf(padding, GetAxis());
    return size;
}

Rect ListViewLinearLayout::GetPlace(int32_t index, Vector2 content) const {
    Measure();
    if (GetAxis() == Axis::Vertical)
        return {StartOf(padding, Axis::Horizontal), _starts[index], content.x - SumOf(padding, Axis::Horizontal),
            _sizes[index]};
    return {
        _starts[index], StartOf(padding, Axis::Vertical), _sizes[index], content.y - SumOf(padding, Axis::Vertical)};
}

void ListViewLinearLayout::FindVisible(const Rect& area, std::vector<int32_t>& indexes) {
    Measure();
    const float from = StartOf(area, GetAxis()), to = from + SizeOf(area, GetAxis());
    const auto after = std::upper_bound(_starts.begin(), _starts.end() - 1, from);
    for (int32_t i = std::max<int32_t>(after - _starts.begin() - 1, 0); i < std::ssize(_sizes) && _starts[i] < to; i++)
        if (_starts[i] + _sizes[i] > from) indexes.push_back(i);
}

int32_t ListViewLinearLayout::GetNeighbourIndex(MoveDirection move, int32_t index) const {
    return std::clamp<int32_t>(index + StepAlong(GetAxis(), move), 0, std::ssize(_sizes) - 1);
}

Vector2 ListViewGridLayout::GetContentSize() const {
    const Axis axis = GetAxis();
    const int32_t lines = (_count + _cellsAcross - 1) / _cellsAcross;
    Vector2 size;
    Along(axis, size) = lines * Along(axis, GetStep()) - (lines ? Along(axis, spacing) : 0) + SumOf(padding, axis);
    return size;
}

Rect ListViewGridLayout::GetPlace(int32_t index, Vector2) const {
    Vector2 place = {StartOf(padding, Axis::Horizontal), StartOf(padding, Axis::Vertical)};
    Along(GetAxis(), place) += index / _cellsAcross * Along(GetAxis(), GetStep());
    Along(GetCrossAxis(), place) += index % _cellsAcross * Along(GetCrossAxis(), GetStep());
    return {place.x, place.y, cellSize.x, cellSize.y};
}

void ListViewGridLayout::FindVisible(const Rect& area, std::vector<int32_t>& indexes) {
    const Axis axis = GetAxis(), cross = GetCrossAxis();
    const float across = SizeOf(area, cross) - SumOf(padding, cross) + Along(cross, spacing);
    const float step = std::max(Along(axis, GetStep()), 1.0f);
    _cellsAcross = constraint == GridConstraint::Fixed
                       ? std::max(constraintCount, 1)
                       : std::max(CastToInteger<int32_t>(across / std::max(Along(cross, GetStep()), 1.0f)), 1);
    const float from = StartOf(area, axis) - StartOf(padding, axis), to = from + SizeOf(area, axis);
    const int64_t first = std::max(CastToInteger<int32_t>(std::floor(from / step)), 0);
    const int64_t end = std::max(CastToInteger<int32_t>(std::ceil(to / step)), 0);
    for (int64_t i = first * _cellsAcross; i < std::min<int64_t>(end * _cellsAcross, _count); i++) indexes.push_back(i);
}

int32_t ListViewGridLayout::GetNeighbourIndex(MoveDirection move, int32_t index) const {
    const int32_t across = StepAlong(GetCrossAxis(), move), cell = index % _cellsAcross + across;
    const int32_t next = index + across + StepAlong(GetAxis(), move) * _cellsAcross;
    return cell < 0 || cell >= _cellsAcross || next < 0 || next >= _count ? index : next;
}

} // namespace Kvd::Mvvm
