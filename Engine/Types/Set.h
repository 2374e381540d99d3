#pragma once
#include "Types/HashTable.h"

namespace Engine {

template<class T> struct SetEntry {
    const T key;

    const T& Item() const { return key; }
};

// A hash set that iterates in order of insertion, but a new item takes the place of one that was removed. Like a list
// it is moved or cloned, and can be absent.
template<class T> class Set : public HashTable<T, SetEntry<T>> {
    using Table = HashTable<T, SetEntry<T>>;

public:
    using Item = T;

    using Table::Table;
    Set() = default;
    Set(std::initializer_list<T> items) {
        for (const T& item : items) Add(item);
    }

    Set Clone() const {
        if (this->IsNull()) return nullptr;
        Set copy;
        copy.Reserve(this->Count());
        for (const T& item : *this) copy.Add(item);
        return copy;
    }

    auto begin() const { return typename Table::template Walk<const SetEntry<T>>(*this, 0); }
    auto end() const { return typename Table::template Walk<const SetEntry<T>>(*this, this->_top); }

    // Returns false when the item is already there.
    bool Add(T item) {
        if (this->Find(item)) return false;
        this->AddEntry(std::move(item));
        return true;
    }
};

} // namespace Engine
