#pragma once
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Random.h"
#include "Types/Ref.h"

// Picks from lists and the like, for every namespace.

// The first of the items whose key comes before those of all others; an error when there are none.
template<class Items, class Key, class Precedes> auto& FirstBy(const Items& items, Key key, Precedes precedes) {
    const auto best = std::ranges::min_element(items, precedes, key);
    if (best == items.end()) throw InvalidOperationException("The sequence is empty.");
    return *best;
}
// The greatest or the least key comes first.
template<class Items, class Key> auto& MaxBy(const Items& items, Key key) {
    return FirstBy(items, key, std::ranges::greater());
}
template<class Items, class Key> auto& MinBy(const Items& items, Key key) {
    return FirstBy(items, key, std::ranges::less());
}

// Like MaxBy, but returns an empty item when there are none.
template<class Items, class Key> auto MaxByOrDefault(const Items& items, Key key) {
    return items.begin() == items.end() ? std::ranges::range_value_t<Items>() : MaxBy(items, key);
}
template<class Items, class Key> auto MinByOrDefault(const Items& items, Key key) {
    return items.begin() == items.end() ? std::ranges::range_value_t<Items>() : MinBy(items, key);
}

// Returns the item with the greatest key among those that pass the test, or an empty item. `precedes` can ask for
// another order.
template<class Items, class Key, class Test, class Precedes = std::ranges::greater>
auto MostSuitable(const Items& items, Key key, Test test, Precedes precedes = {}) {
    using T = std::ranges::range_value_t<Items>;
    const T* best = nullptr;
    for (const T& item : items)
        if (test(item) && (!best || precedes(key(item), key(*best)))) best = &item;
    return best ? *best : T();
}

// Returns any of the items, or an empty one when there are none.
template<class T> T GetRandomOrDefault(const List<T>& items) {
    return items.IsEmpty() ? T() : items[Random::Range(0, items.Count())];
}

// Only the entries whose record is of class T.
template<class T, class Record, class V> Map<Ref<T>, V> ConvertKey(const Map<Ref<Record>, V>& values) {
    Map<Ref<T>, V> converted;
    for (const auto& [record, value] : values)
        if (const Ref<T> own = record.template As<T>()) converted.Add(own, value);
    return converted;
}

// Have both the same keys with equal values?
template<class K, class V, class Equal = std::equal_to<>>
bool EqualsToDictionary(const Map<K, V>& a, const Map<K, V>& b, Equal equal = {}) {
    if (a.Count() != b.Count()) return false;
    for (const auto& [key, value] : a)
        if (const V* other = b.Find(key); !other || !equal(value, *other)) return false;
    return true;
}
