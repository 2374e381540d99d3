#pragma once
#include "Collections/OrderedTable.h"
#include "Text/ToText.h"

#include <ranges>

namespace OrderedCollections {

// Values by key, walked in the order in which the keys came. Not used by the game.
template<class K, class V> class OrderedDictionary : public Internal::OrderedTable<K, MapEntry<K, V>> {
    using Table = Internal::OrderedTable<K, MapEntry<K, V>>;

public:
    // The value, or nullptr.
    V* Find(const KeyView<K>& key) const {
        MapEntry<K, V>* entry = Table::Find(key);
        return entry ? &entry->value : nullptr;
    }
    V& Get(const KeyView<K>& key) const {
        if (V* value = Find(key)) return *value;
        throw KeyNotFoundException("There is no key " + KeyText(key.key));
    }

    // Keys or values in order. The view also shows what is added later.
    auto Keys() const { return std::views::transform(*this, &MapEntry<K, V>::key); }
    auto Values() const { return std::views::transform(*this, &MapEntry<K, V>::value); }

    // Only with this very value.
    using Table::Contains, Table::Remove;
    bool Contains(const KeyView<K>& key, const V& value) const {
        const V* found = Find(key);
        return found && *found == value;
    }
    bool Remove(const KeyView<K>& key, const V& value) { return Contains(key, value) && Remove(key); }

    // A key that is there already is an error.
    void Add(K key, V value) {
        if (const V* old = Find(key))
            throw ArgumentException("Can't add value " + ToText(value) + " because there's already key " + ToText(key) +
                                        " with value " + ToText(*old),
                "key");
        this->AddLast(key, {key, std::move(value)});
    }
    // A new value takes the place of the old one.
    void Set(K key, V value) {
        if (V* old = Find(key))
            *old = std::move(value);
        else
            this->AddLast(key, {key, std::move(value)});
    }
};

} // namespace OrderedCollections
