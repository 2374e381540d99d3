#include "Bindings/ListViewFlowLayout.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(HorizontalAlignment, VALUES(Left, Center, Right))
DESCRIBE(VerticalAlignment, VALUES(Top, Middle, Bottom))
DESCRIBE(ListViewFlowLayout,
    BASE(VirtualLayout) FIELDS(horizontalAlignment, verticalAlignment, minimumLineSpacing, minimumItemSpacing))

void ListViewFlowLayout::Insert(int32_t index, Vector2 size) {
    _items.insert(_items.begin() + index, {size, {}});
    _settings.reset();
}
void ListViewFlowLayout::Remove(int32_t index) {
    _items.erase(_items.begin() + index);
    _settings.reset();
}
void ListViewFlowLayout::Clear() {
    _items.clear();
    _settings.reset();
}

void ListViewFlowLayout::Fit(Vector2 viewport) {
    const float room = Along(Cross(), viewport) - padding.Around(Cross());
    const Settings settings = {room, float(direction), float(horizontalAlignment), float(verticalAlignment),
        minimumLineSpacing, minimumItemSpacing, padding.Before(Main()), padding.Around(Main()),
        padding.Before(Cross())};
    if (_settings == settings) return;
    _settings = settings;
    PlaceItems(room);
}

void ListViewFlowLayout::PlaceItems(float room) {
    const Vector2 alignment = Vector2{float(horizontalAlignment), float(verticalAlignment)} / 2;
    const int32_t count = std::ssize(_items);
    float start = padding.Before(Main());
    _lines.clear();
    for (int32_t next = 0; next < count;) {
        const int32_t first = next;
        float length = 0, thickness = 0;
        do {
            length += Along(Cross(), _items[next].size) + minimumItemSpacing;
            thickness = std::max(thickness, Along(Main(), _items[next].size));
            next++;
        } while (next < count && length + Along(Cross(), _items[next].size) <= room);

        float position = padding.Before(Cross()) + (room - length + minimumItemSpacing) * Along(Cross(), alignment);
        for (int32_t i = first; i < next; i++) {
            const float free = thickness - Along(Main(), _items[i].size);
            _items[i].place = Turned(start + free * Along(Main(), alignment), position);
            position += Along(Cross(), _items[i].size) + minimumItemSpacing;
        }
        _lines.push_back({first, start, start + thickness});
        start += thickness + minimumLineSpacing;
    }
    _length = start - (_lines.empty() ? 0 : minimumLineSpacing) + padding.Around(Main()) - padding.Before(Main());
}

Rect ListViewFlowLayout::GetItemRect(int32_t index, Vector2) const {
    const Item& item = _items[index];
    return {item.place.x, item.place.y, item.size.x, item.size.y};
}

void ListViewFlowLayout::FindVisible(const Rect& area, std::vector<int32_t>& indexes) const {
    const float from = Along(Main(), area.Min()), to = from + Along(Main(), area.Size());
    const auto first = std::ranges::upper_bound(_lines, from, {}, &Line::end);
    const auto end = std::find_if(first, _lines.end(), [to](const Line& line) { return line.start >= to; });
    const int32_t last = end == _lines.end() ? std::ssize(_items) : end->first;
    for (int32_t i = first == _lines.end() ? last : first->first; i < last; i++) {
        const float start = Along(Main(), _items[i].place);
        if (start < to && start + Along(Main(), _items[i].size) > from) indexes.push_back(i);
    }
}

} // namespace Kvd::Mvvm
