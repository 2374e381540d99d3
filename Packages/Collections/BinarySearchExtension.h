#pragma once
#include "Types/List.h"

// Searches in sorted lists, by a comparison of an item with the value.
namespace Jub::Qtv::Linq {

// The first item for which the comparison holds, when it holds for all from there on; the list's count when there is
// none.
template<class T, class Compare> int32_t BinarySearchFirst(const List<T>& list, const T& value, Compare compare) {
    if (list == nullptr) throw ArgumentNullException("list");
    const auto fails = [&](const T& item) { return !compare(item, value); };
    return std::partition_point(list.begin(), list.end(), fails) - list.begin();
}

// The last item for which the comparison holds, when it holds for all up to there; -1 when there is none.
template<class T, class Compare> int32_t BinarySearchLast(const List<T>& list, const T& value, Compare compare) {
    return BinarySearchFirst(list, value, std::not_fn(compare)) - 1;
}

template<class T> int32_t FindFirstIndexGreaterThanOrEqualTo(const List<T>& keys, const T& key) {
    return BinarySearchFirst(keys, key, std::greater_equal<T>());
}

} // namespace Jub::Qtv::Linq
