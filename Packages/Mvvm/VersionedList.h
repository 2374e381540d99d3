#pragma once
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// A list whose version changes with it.
template<class T> class VersionedList : public IVersioned {
public:
    VersionedList() = default;
    explicit VersionedList(List<T> items) : _items(std::move(items)) {}

    int32_t version() const override { return _version; }

    int32_t Count() const { return _items.Count(); }
    const T& operator[](int32_t index) const { return _items[index]; }
    const T* begin() const { return _items.begin(); }
    const T* end() const { return _items.end(); }

    void Add(T item) { Insert(Count(), std::move(item)); }
    template<class Range> void AddRange(const Range& items) {
        Change([&] { _items.AddRange(items); });
    }
    void Insert(int32_t index, T item) {
        Change([&] { _items.Insert(index, std::move(item)); });
    }
    void Set(int32_t index, T item) {
        _items[index] = std::move(item);
        _version++;
    }
    void RemoveAt(int32_t index) {
        Change([&] { _items.RemoveAt(index); });
    }
    bool Remove(const T& item) {
        return Change([&] { _items.Remove(item); });
    }
    // Says how many there were.
    template<class Test> int32_t RemoveAll(Test test) {
        return Change([&] { _items.RemoveIf(test); });
    }
    void Clear() {
        Change([&] { _items.Clear(); });
    }

private:
    // Calls a function that may change the list. The version changes if the number of items does, also after an error.
    // Returns how many items were added or removed.
    template<class F> int32_t Change(F change) {
        struct Counted {
            VersionedList& list;
            const int32_t before = list.Count();

            int32_t Difference() const { return std::abs(list.Count() - before); }
            ~Counted() { list._version += Difference() != 0; }
        } const counted{*this};
        change();
        return counted.Difference();
    }

    List<T> _items;
    int32_t _version = 0;
};

} // namespace Kvd::Mvvm
