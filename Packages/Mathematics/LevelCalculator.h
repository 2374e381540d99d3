#pragma once

namespace Utils::LevelCalculator {

struct Level {
    int32_t level;  // how many of the values are reached
    float progress; // towards the next one, from 0 to below 1; 0 at the last level

    friend bool operator==(const Level&, const Level&) = default;
};

// The values that the levels start with grow from one to the next.
Level Calculate(std::span<const int64_t> levelValues, int64_t value);

} // namespace Utils::LevelCalculator

namespace LevelCalculator = Utils::LevelCalculator;
