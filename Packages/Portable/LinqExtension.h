#pragma once
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Random.h"
#include "Types/Ref.h"

// Picks from lists and the like, for every namespace.

// The first of the items whose key is the greatest; an error when there are none.
template<class Items, class Key> auto& MaxBy(const Items& items, Key key) {
    const auto best = std::ranges::max_element(items, {}, key);
    if (best == items.end()) throw InvalidOperationException("The sequence is empty.");
    return *best;
}
// The same for the least key.
template<class Items, class Key> auto& MinBy(const Items& items, Key key) {
    const auto best = std::ranges::min_element(items, {}, key);
    if (best == items.end()) throw InvalidOperationException("The sequence is empty.");
    return *best;
}

// Any of the items, or an empty one when there are none.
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
