#pragma once
#include "Types/HashTable.h"

namespace Engine {

template<class K, class V> struct MapEntry {
    K key;
    V value;

    MapEntry& Item() { return *this; }
    const MapEntry& Item() const { return *this; }
};

// A hash map that iterates in order of insertion, but a new entry takes the place of one that was removed:
// for (auto& [key, value] : map). Like a list it is moved or cloned, and can be absent. String keys are found by any
// text. Adding invalidates pointers to values.
template<class K, class V> class Map : public HashTable<K, MapEntry<const K, V>> {
    using Table = HashTable<K, MapEntry<const K, V>>;

public:
    using Key = K;
    using Value = V;
    using Entry = MapEntry<const K, V>;

    using Table::Table;
    Map() = default;
    Map(std::initializer_list<MapEntry<K, V>> entries) {
        for (const auto& [key, value] : entries) Add(key, value);
    }

    Map Clone() const {
        if (this->IsNull()) return nullptr;
        Map copy;
        copy.Reserve(this->Count());
        for (const auto& [key, value] : *this) copy.Add(key, value);
        return copy;
    }

    auto begin() { return typename Table::template Walk<Entry>(*this, 0); }
    auto end() { return typename Table::template Walk<Entry>(*this, this->_top); }
    auto begin() const { return typename Table::template Walk<const Entry>(*this, 0); }
    auto end() const { return typename Table::template Walk<const Entry>(*this, this->_top); }

    // Returns the value for the key, or nullptr.
    V* Find(const KeyView<K>& key) {
        Entry* entry = Table::Find(key);
        return entry ? &entry->value : nullptr;
    }
    const V* Find(const KeyView<K>& key) const { return const_cast<Map*>(this)->Find(key); }

    V& Get(const KeyView<K>& key) {
        if (V* value = Find(key)) return *value;
        this->ThrowMissing(KeyText(key.key));
    }
    const V& Get(const KeyView<K>& key) const { return const_cast<Map*>(this)->Get(key); }

    // Adds an entry; throws when the key exists.
    V& Add(K key, V value) {
        if (Find(key)) this->ThrowDuplicate(KeyText(key));
        return this->AddEntry(std::move(key), std::move(value)).value;
    }

    // Adds an entry, or replaces its value.
    V& Set(K key, V value) {
        if (V* old = Find(key)) return *old = std::move(value);
        return this->AddEntry(std::move(key), std::move(value)).value;
    }

    V& GetOrAdd(K key) {
        if (V* old = Find(key)) return *old;
        return this->AddEntry(std::move(key), V()).value;
    }
};

} // namespace Engine
