#include "Mathematics/LevelCalculator.h"

#include "Types/Exception.h"

namespace Utils::LevelCalculator {

Level Calculate(std::span<const int64_t> levelValues, int64_t value) {
    if (levelValues.empty()) throw ArgumentException("Parameter levelValues are null or empty", "levelValues");
    if (value < 0) throw ArgumentException("Parameter value is less than zero", "value");
    const auto next = std::find_if(levelValues.begin(), levelValues.end(), [&](int64_t own) { return value < own; });
    const int32_t level = next - levelValues.begin();
    if (next == levelValues.end()) return {level, 0};
    const int64_t start = level > 0 ? next[-1] : 0;
    return {level, 1.0f * (value - start) / (*next - start)};
}

} // namespace Utils::LevelCalculator
