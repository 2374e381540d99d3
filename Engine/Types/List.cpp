#include "Types/List.h"

namespace Engine {

void ListBase::ThrowIndex() { throw ArgumentOutOfRangeException("index"); }

int32_t ListBase::GrownCapacity(int64_t count) const {
    if (IsNull()) throw NullReferenceException();
    if (count > INT32_MAX) throw OverflowException("A list can't hold that many items.");
    return std::clamp<int64_t>(int64_t{_capacity} * 2, std::max<int64_t>(count, 4), INT32_MAX);
}

void ListBase::ResizeBytes(int32_t capacity, size_t itemSize) {
    void* items = ::operator new(capacity * itemSize);
    if (_count > 0) memcpy(items, _items, _count * itemSize);
    ::operator delete(_items);
    _items = items;
    _capacity = capacity;
}

void ListBase::Swap(ListBase& other) noexcept {
    std::swap(_items, other._items);
    std::swap(_count, other._count);
    std::swap(_capacity, other._capacity);
}

std::vector<int32_t> ListBase::SortIndices(int32_t count, const std::function<bool(int32_t a, int32_t b)>& less) {
    std::vector<int32_t> indices(count);
    std::iota(indices.begin(), indices.end(), 0);
    std::stable_sort(indices.begin(), indices.end(), [&](int32_t a, int32_t b) { return less(a, b); });
    return indices;
}

} // namespace Engine
