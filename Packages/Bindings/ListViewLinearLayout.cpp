#include "Bindings/ListViewLinearLayout.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(CrossAxisAlignment, VALUES(Start, Middle, End))
DESCRIBE(ListViewLinearLayout,
    BASE(VirtualLayout) FIELDS(spacing, forceExpandCrossAxis, crossAxisAlignment, reverseArrangement))

void ListViewLinearLayout::Insert(int32_t index, Vector2 size) {
    _lengths.Insert(index, Along(Main(), size));
    _breadths.insert(_breadths.begin() + index, Along(Cross(), size));
}
void ListViewLinearLayout::Remove(int32_t index) {
    _lengths.Remove(index);
    _breadths.erase(_breadths.begin() + index);
}
void ListViewLinearLayout::Resize(int32_t index, Vector2 size) {
    _lengths.Resize(index, Along(Main(), size));
    _breadths[index] = Along(Cross(), size);
}
void ListViewLinearLayout::Clear() {
    _lengths.Clear();
    _breadths.clear();
}

Vector2 ListViewLinearLayout::GetContentSize() const {
    const int32_t count = _lengths.Count();
    return Turned(_lengths.Before(count) + std::max(count - 1, 0) * spacing + padding.Around(Main()), -1);
}

Rect ListViewLinearLayout::GetItemRect(int32_t index, Vector2 content) const {
    const float room = Along(Cross(), content) - padding.Around(Cross());
    const float breadth = forceExpandCrossAxis ? room : _breadths[index];
    const float before = (room - breadth) * static_cast<float>(crossAxisAlignment) / 2;
    const Vector2 position = Turned(StartOf(index), padding.Before(Cross()) + before);
    const Vector2 size = Turned(_lengths[index], breadth);
    return {position.x, position.y, size.x, size.y};
}

void ListViewLinearLayout::FindVisible(const Rect& area, std::vector<int32_t>& indexes) const {
    const double from = Along(Main(), area.Min()), to = from + Along(Main(), area.Size());
    const int32_t first = _lengths.CountBefore(from - padding.Before(Main()) + spacing, spacing);
    double start = StartOf(first);
    for (int32_t i = first; i < _lengths.Count() && start < to; i++) {
        indexes.push_back(i);
        start += _lengths[i] + spacing;
    }
}

} // namespace Kvd::Mvvm
