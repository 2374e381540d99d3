#pragma once
#include "Types/Exception.h"

namespace Gameplay::AI::NodePathfinder {

// A binary heap that stays usable when the priority of an element drops while it is inside, which the standard heap
// algorithms don't promise. Equal elements never swap.
template<class T, class Less = std::less<>> class MinHeap {
public:
    static constexpr size_t InitialCapacity = 4096;

    explicit MinHeap(Less less = {}) : _less(std::move(less)) { _items.reserve(InitialCapacity); }

    size_t Count() const { return _items.size(); }
    void Clear() { _items.clear(); }

    void Add(T item) {
        _items.push_back(std::move(item));
        for (size_t i = Count() - 1; i > 0 && _less(_items[i], _items[(i - 1) / 2]); i = (i - 1) / 2)
            std::swap(_items[i], _items[(i - 1) / 2]);
    }

    // Removes and returns the smallest element.
    T Remove() {
        if (_items.empty()) throw InvalidOperationException("The list is empty");
        T smallest = std::exchange(_items[0], T(_items.back()));
        _items.pop_back();
        for (size_t i = 0, child = 1; child < Count(); i = child, child = 2 * i + 1) {
            if (child + 1 < Count() && _less(_items[child + 1], _items[child])) child++;
            if (!_less(_items[child], _items[i])) break;
            std::swap(_items[i], _items[child]);
        }
        return smallest;
    }

private:
    std::vector<T> _items;
    Less _less;
};

} // namespace Gameplay::AI::NodePathfinder
