#pragma once
#include "Types/Exception.h"

namespace Engine {

// Items in a row. Access is checked. A list is moved, or copied by Clone(); it can be absent, which walks as empty.
// Adding or removing while a loop walks the list is an error of the caller.
template<class T> class List {
public:
    using Item = T;

    List() = default;
    List(std::nullptr_t) : _capacity(Absent) {}
    List(std::initializer_list<T> items) { AddRange(items); }
    List(List&& other) noexcept { Swap(other); }
    List& operator=(List&& other) noexcept {
        List taken(std::move(other));
        Swap(taken);
        return *this;
    }
    ~List() { Free(); }

    List Clone() const {
        if (IsNull()) return nullptr;
        List copy;
        copy.AddRange(*this);
        return copy;
    }

    bool IsNull() const { return _capacity == Absent; }
    bool IsEmpty() const { return _count == 0; }
    int32_t Count() const { return _count; }

    T* begin() { return _items; }
    T* end() { return _items + _count; }
    const T* begin() const { return _items; }
    const T* end() const { return _items + _count; }

    T& operator[](int32_t index) { return _items[Check(index, _count)]; }
    const T& operator[](int32_t index) const { return _items[Check(index, _count)]; }
    T& Last() { return (*this)[_count - 1]; }
    const T& Last() const { return (*this)[_count - 1]; }

    T& Add(T item) { return Emplace(std::move(item)); }
    template<class... A> T& Emplace(A&&... arguments) {
        if (_count < _capacity) return *new (_items + _count++) T(std::forward<A>(arguments)...);
        // Made before the items move: an argument may lie among them.
        T item(std::forward<A>(arguments)...);
        Grow(int64_t{_count} + 1);
        return *new (_items + _count++) T(std::move(item));
    }
    template<class Range> void AddRange(const Range& range) {
        if constexpr (requires { std::size(range); }) {
            const int64_t needed = _count + static_cast<int64_t>(std::size(range));
            if (needed > _capacity) Grow(needed);
        }
        for (const auto& item : range) Emplace(item);
    }
    void Insert(int32_t index, T item) {
        Check(index, _count + 1);
        Add(std::move(item));
        std::rotate(begin() + index, end() - 1, end());
    }

    void RemoveAt(int32_t index) {
        Check(index, _count);
        std::move(begin() + index + 1, end(), begin() + index);
        _items[--_count].~T();
    }
    template<class Q> bool Remove(const Q& item) {
        const int32_t index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    template<class Test> int32_t RemoveIf(Test test) {
        T* kept = std::remove_if(begin(), end(), test);
        const int32_t removed = static_cast<int32_t>(end() - kept);
        std::destroy(kept, end());
        _count -= removed;
        return removed;
    }
    void Clear() {
        std::destroy(begin(), end());
        _count = 0;
    }

    template<class Q> int32_t IndexOf(const Q& item) const {
        const T* found = std::find(begin(), end(), item);
        return found == end() ? -1 : static_cast<int32_t>(found - begin());
    }
    template<class Q> bool Contains(const Q& item) const { return IndexOf(item) >= 0; }

    // Equal items keep their order.
    template<class Less = std::less<>> void Sort(Less less = {}) { std::stable_sort(begin(), end(), less); }

    void Reserve(int64_t capacity) {
        if (IsNull()) throw NullReferenceException();
        if (capacity > _capacity) Resize(capacity);
    }

    friend bool operator==(const List& list, std::nullptr_t) { return list.IsNull(); }

private:
    static constexpr int32_t Absent = -1;

    static int32_t Check(int32_t index, int32_t count) {
        if (static_cast<uint32_t>(index) >= static_cast<uint32_t>(count)) throw ArgumentOutOfRangeException("index");
        return index;
    }
    void Grow(int64_t needed) {
        if (IsNull()) throw NullReferenceException();
        Resize(std::max<int64_t>({needed, int64_t{_capacity} * 2, 4}));
    }
    void Resize(int64_t capacity) {
        if (capacity > INT32_MAX) throw OverflowException("A list can't hold that many items.");
        T* items = std::allocator<T>().allocate(static_cast<size_t>(capacity));
        std::uninitialized_move(begin(), end(), items);
        const int32_t count = _count;
        Free();
        _items = items;
        _count = count;
        _capacity = static_cast<int32_t>(capacity);
    }
    void Free() {
        Clear();
        if (_items) std::allocator<T>().deallocate(_items, static_cast<size_t>(_capacity));
    }
    void Swap(List& other) noexcept {
        std::swap(_items, other._items);
        std::swap(_count, other._count);
        std::swap(_capacity, other._capacity);
    }

    T* _items = nullptr;
    int32_t _count = 0, _capacity = 0;
};

} // namespace Engine
