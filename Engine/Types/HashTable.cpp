#include "Types/HashTable.h"

namespace Engine {

namespace {

// "the key "gold"", or "this key" when it has no text.
String Shown(const String& key) { return key.IsNull() ? "this key" : "the key \"" + key + "\""; }

} // namespace

int64_t HashIndex::GrownCapacity() const {
    if (IsNull()) throw NullReferenceException();
    return _vacant >= 0 || _top < _capacity ? 0 : std::max<int64_t>(int64_t{_capacity} * 2, 4);
}

void* HashIndex::Resize(int64_t capacity, size_t entrySize) {
    if (IsNull()) throw NullReferenceException();
    if (capacity > INT32_MAX / 2) throw OverflowException("A table can't hold that many entries.");
    // At most three of four slots are taken.
    const uint32_t slots = std::bit_ceil(static_cast<uint32_t>(capacity + capacity / 3 + 1));
    const size_t entriesAt = (slots * sizeof(Slot) + capacity * sizeof(int32_t) + 15) / 16 * 16;
    auto* memory = static_cast<std::byte*>(::operator new(entriesAt + capacity * entrySize));

    Slot* before = std::exchange(_slots, reinterpret_cast<Slot*>(memory));
    std::fill_n(_slots, slots, Slot{0, -1});
    const uint32_t maskBefore = std::exchange(_mask, slots - 1);
    for (uint32_t i = 0; before && i <= maskBefore; i++)
        if (before[i].index >= 0) Insert(before[i]);
    const int32_t* nextBefore = std::exchange(_next, reinterpret_cast<int32_t*>(_slots + slots));
    std::copy_n(nextBefore, _top, _next);
    _items = memory + entriesAt;
    _capacity = static_cast<int32_t>(capacity);
    return before;
}

int32_t HashIndex::FindOccupied(int32_t index) const {
    while (index < _top && _next[index] != Occupied) index++;
    return index;
}

void HashIndex::Insert(Slot slot) {
    uint32_t i = slot.hash & _mask;
    while (_slots[i].index >= 0) i = (i + 1) & _mask;
    _slots[i] = slot;
}

void HashIndex::Occupy(uint32_t hash) {
    const int32_t index = NextIndex();
    Insert({hash, index});
    if (index == _top)
        _top++;
    else
        _vacant = _next[index];
    _next[index] = Occupied;
    _count++;
    _version++;
}

int32_t HashIndex::Vacate(uint32_t gap) {
    const int32_t index = _slots[gap].index;
    // Later entries of the same run move up, so that a search never has to pass a gap.
    for (uint32_t i = (gap + 1) & _mask; _slots[i].index >= 0; i = (i + 1) & _mask) {
        if (((i - _slots[i].hash) & _mask) < ((i - gap) & _mask)) continue;
        _slots[gap] = _slots[i];
        gap = i;
    }
    _slots[gap].index = -1;
    _next[index] = std::exchange(_vacant, index);
    _count--;
    _version++;
    return index;
}

void HashIndex::VacateAll() {
    if (_slots) std::fill_n(_slots, _mask + 1, Slot{0, -1});
    _top = _count = 0;
    _vacant = -1;
    _version++;
}

void HashIndex::Swap(HashIndex& other) noexcept {
    std::swap(_slots, other._slots);
    std::swap(_items, other._items);
    std::swap(_next, other._next);
    std::swap(_top, other._top);
    std::swap(_count, other._count);
    std::swap(_capacity, other._capacity);
    std::swap(_mask, other._mask);
    std::swap(_vacant, other._vacant);
    // A loop over either of them notices.
    _version++;
    other._version++;
}

void HashIndex::ThrowChanged() { throw InvalidOperationException("The collection was changed while it was walked."); }
void HashIndex::ThrowMissing(const String& key) {
    throw KeyNotFoundException("There is no entry with " + Shown(key) + ".");
}
void HashIndex::ThrowDuplicate(const String& key) {
    throw ArgumentException("There is an entry with " + Shown(key) + " already.", "key");
}

} // namespace Engine
