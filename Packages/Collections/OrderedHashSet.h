#pragma once
#include "Collections/OrderedTable.h"
#include "Types/Set.h"

namespace OrderedCollections {

// A set whose items are walked in the order in which they were added. Not used by the game.
template<class T> class OrderedHashSet : public Internal::OrderedTable<T, T> {
public:
    // Adds an item; returns false when it is there already.
    bool Add(T item) {
        if (this->Contains(item)) return false;
        this->AddLast(item, item);
        return true;
    }

    // How many it removed.
    template<class Test> int32_t RemoveWhere(Test test) {
        List<T> removed;
        for (const T& item : *this)
            if (test(item)) removed.Add(item);
        for (const T& item : removed) this->Remove(item);
        return removed.Count();
    }
    // Keeps what is in the other, too.
    template<class Range> void IntersectWith(const Range& other) {
        Set<T> kept;
        for (const T& item : other) kept.Add(item);
        RemoveWhere([&](const T& item) { return !kept.Contains(item); });
    }
};

} // namespace OrderedCollections
