#pragma once
#include "Types/Decimal.h"
#include "Types/List.h"
#include "Types/Map.h"

// What rules do with maps and counts.
namespace Kvd::MirelUtils {

// Returns 0, 1, 2 and so on. A copy counts on by itself. Not used by the game.
class EnumeratorIndexer {
public:
    int32_t NextIndex() { return _index++; }

private:
    int32_t _index = 0;
};

// Adds a value. If the key has one already, the handler makes a new one of the key and both values.
template<class K, class V, class Collide>
void Merge(Map<K, V>& to, const std::type_identity_t<K>& key, std::type_identity_t<V> value, Collide collisionHandler) {
    if (V* own = to.Find(key))
        *own = collisionHandler(key, *own, value);
    else
        to.Add(key, std::move(value));
}
// Merges another map in. Values of new keys are cloned; for others the handler makes one of both values.
template<class K, class V, class Clone, class Collide>
void Merge(Map<K, V>& to, const Map<K, V>& from, Clone cloneHandler, Collide collisionHandler) {
    for (const auto& [key, value] : from)
        if (V* own = to.Find(key))
            *own = collisionHandler(key, *own, value);
        else
            to.Add(key, cloneHandler(value));
}

// The value of a key. Without one, the selector makes it from the key, and it stays.
template<class K, class V, class Select>
V& GetValue(Map<K, V>& source, const std::type_identity_t<K>& key, Select valueSelector) {
    if (V* value = source.Find(key)) return *value;
    return source.Add(key, valueSelector(key));
}

template<class K> void MergeInto(const Map<K, int64_t>& source, Map<K, int64_t>& target) {
    for (const auto& [key, count] : source) target.GetOrAdd(key) += count;
}

// Multiplies each count by the scale, halves to the even neighbour; returns nothing at all when the scale is zero.
template<class K> Map<K, int64_t> Scaled(const Map<K, int64_t>& counts, const Decimal& scale) {
    Map<K, int64_t> scaled;
    if (scale == 0) return scaled;
    for (const auto& [key, count] : counts) scaled.Add(key, (count * scale).Round().template ToInteger<int64_t>());
    return scaled;
}

// Average of the whole numbers that the selector takes from the items; NaN when there are none.
template<class T, class Select> float Average(const List<T>& list, Select itemSelector) {
    float sum = 0;
    for (const T& item : list) sum += static_cast<int64_t>(itemSelector(item));
    return sum / list.Count();
}

} // namespace Kvd::MirelUtils
