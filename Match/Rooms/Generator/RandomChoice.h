#pragma once
#include "Rules/Numbers/SystemRandomGenerator.h"

// Seeded choices. The number and order of their draws decide which room a seed gives.
namespace Features::Gameplay::LevelGenerator::Core {

// Subtracts the weights from a draw below their sum, and returns the item at which it turns negative. Returns the end
// of the range when no weight is positive.
template<class Items, class Weight, class Draw> auto FindWeighted(const Items& items, Weight weight, Draw drawBelow) {
    int32_t total = 0;
    for (const auto& item : items) total += std::invoke(weight, item);
    int64_t rest = drawBelow(std::max(total, 0));
    return std::find_if(items.begin(), items.end(), [&](const auto& item) {
        rest -= std::invoke(weight, item);
        return rest < 0;
    });
}
template<class Items, class Weight> auto ChooseWeighted(const Items& items, Weight weight, IRandomGenerator& rnd) {
    return FindWeighted(items, weight, [&](int32_t total) { return rnd.Next(total); });
}

// Shuffles by drawing one sort key for each item, in order. Items with equal keys keep their order.
template<class T> std::vector<T> OrderByRandomKey(const std::vector<T>& items, IRandomGenerator& rnd) {
    std::vector<std::pair<int32_t, size_t>> keys;
    for (size_t index = 0; index < items.size(); index++) keys.emplace_back(rnd.Next(), index);
    std::ranges::sort(keys);
    std::vector<T> ordered;
    for (const auto& [key, index] : keys) ordered.push_back(items[index]);
    return ordered;
}

} // namespace Features::Gameplay::LevelGenerator::Core
