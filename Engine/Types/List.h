#pragma once
#include "Types/ContainerBase.h"
#include "Types/Exception.h"

namespace Engine {

// The untyped part of a list.
class ListBase : public ContainerBase {
protected:
    static int32_t Check(int32_t index, int32_t count) {
        if (static_cast<uint32_t>(index) >= static_cast<uint32_t>(count)) ThrowIndex();
        return index;
    }
    [[noreturn]] static void ThrowIndex();

    // Returns the capacity to allocate for `count` items.
    int32_t GrownCapacity(int64_t count) const;
    // Reallocates the storage, and relocates the items bytewise.
    void ResizeBytes(int32_t capacity, size_t itemSize);
    void Swap(ListBase& other) noexcept;

    // Returns the indices from 0 to `count`, stably sorted.
    static std::vector<int32_t> SortIndices(int32_t count, const std::function<bool(int32_t a, int32_t b)>& less);
};

// A dynamic array with checked access. It is moved, or copied by Clone(); it can be absent, which iterates as empty.
// Don't add or remove items while iterating.
template<class T> class List : public ListBase {
public:
    using Item = T;

    List() = default;
    List(std::nullptr_t) { _capacity = Absent; }
    List(std::initializer_list<T> items) { AddRange(items); }
    List(List&& other) noexcept { Swap(other); }
    List& operator=(List&& other) noexcept {
        List taken(std::move(other));
        Swap(taken);
        return *this;
    }
    ~List() {
        Clear();
        ::operator delete(_items);
    }

    List Clone() const {
        if (IsNull()) return nullptr;
        List copy;
        copy.AddRange(*this);
        return copy;
    }

    T* begin() { return static_cast<T*>(_items); }
    T* end() { return begin() + _count; }
    const T* begin() const { return static_cast<const T*>(_items); }
    const T* end() const { return begin() + _count; }

    T& operator[](int32_t index) { return begin()[Check(index, _count)]; }
    const T& operator[](int32_t index) const { return begin()[Check(index, _count)]; }
    T& Last() { return (*this)[_count - 1]; }
    const T& Last() const { return (*this)[_count - 1]; }

    T& Add(T item) { return Emplace(std::move(item)); }
    template<class... A> T& Emplace(A&&... arguments) {
        if (_count < _capacity) {
            T* item = new (end()) T(std::forward<A>(arguments)...);
            _count++;
            return *item;
        }
        // Constructed before the items move, since an argument may refer to one of them.
        T item(std::forward<A>(arguments)...);
        Resize(GrownCapacity(int64_t{_count} + 1));
        return *new (begin() + _count++) T(std::move(item));
    }
    template<class Range> void AddRange(const Range& range) {
        if constexpr (requires { std::end(range) - std::begin(range); }) {
            const int64_t count = _count + int64_t{std::end(range) - std::begin(range)};
            if (count > _capacity) Resize(GrownCapacity(count));
        }
        for (const auto& item : range) Emplace(item);
    }
    void Insert(int32_t index, T item) {
        Check(index, _count + 1);
        Add(std::move(item));
        for (T *item = end() - 1, *place = begin() + index; item != place; item--) std::swap(item[0], item[-1]);
    }

    void RemoveAt(int32_t index) {
        Check(index, _count);
        for (T *item = begin() + index, *last = end() - 1; item != last; item++) *item = std::move(item[1]);
        RemoveLast();
    }
    template<class Q> bool Remove(const Q& item) {
        const int32_t index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    template<class Test> int32_t RemoveIf(Test test) {
        const int32_t removed = end() - std::remove_if(begin(), end(), test);
        for (int32_t i = 0; i < removed; i++) RemoveLast();
        return removed;
    }
    void Clear() {
        T* const last = end();
        _count = 0;
        for (T* item = begin(); item != last; item++) item->~T();
    }

    template<class Q> int32_t IndexOf(const Q& item) const {
        const T* found = std::find(begin(), end(), item);
        return found == end() ? -1 : static_cast<int32_t>(found - begin());
    }
    template<class Q> bool Contains(const Q& item) const { return IndexOf(item) >= 0; }

    // A stable sort. It compiles in a tenth of the time that std::stable_sort takes for each type.
    template<class Less = std::less<>> void Sort(Less less = {}) {
        if (_count < 2) return;
        List sorted;
        sorted.Reserve(_count);
        for (int32_t index : SortIndices(_count, [&](int32_t a, int32_t b) { return less(begin()[a], begin()[b]); }))
            sorted.Emplace(std::move(begin()[index]));
        Swap(sorted);
    }

    // Allocates room for this many items.
    void Reserve(int32_t count) {
        if (count > _capacity) Resize(GrownCapacity(count));
    }

private:
    void RemoveLast() {
        _count--;
        end()->~T();
    }
    void Resize(int32_t capacity) {
        static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
        if constexpr (std::is_trivially_copyable_v<T>) {
            ResizeBytes(capacity, sizeof(T));
        } else {
            T* items = static_cast<T*>(::operator new(capacity * sizeof(T)));
            for (int32_t i = 0; i < _count; i++) {
                new (items + i) T(std::move(begin()[i]));
                begin()[i].~T();
            }
            ::operator delete(_items);
            _items = items;
            _capacity = capacity;
        }
    }
};

} // namespace Engine
