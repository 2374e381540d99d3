/*
 * Lists the grid sizes that a configuration allows and draws one of them. Each pair of side
 * lengths in the range is kept if its area fits, and is then turned to the wanted direction. The
 * draw picks a list entry by its index, so repeats in the list act as weights.
 */
#include "Rooms/Level/LevelGeneratorDimensions.h"

#include "Text/Format.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

namespace {

// Turns a size rather than rejecting it: {5, 3} becomes {3, 5} for NorthSouth and stays as it is
// for WestEast.
Vector2Int ApplyLevelDirection(Vector2Int size, LevelDirection direction) {
    const auto [shorter, longer] = std::minmax(size.x, size.y);
    switch (direction) {
    case LevelDirection::Any: return size;
    case LevelDirection::NorthSouth: return {shorter, longer};
    case LevelDirection::WestEast: return {longer, shorter};
    }
    throw ArgumentOutOfRangeException("levelDirection");
}

} // namespace

std::vector<Vector2Int> GetPossibleDimensions(
    const LevelGeneratorConfig& config, int32_t squareMin, int32_t squareMax) {
    if (config.ManualDimensions) return {{config.Width, config.Height}};
    // The arguments can only tighten the range: with 4 to 16 configured, a squareMin of 6 gives 6
    // to 16, and one of 2 changes nothing.
    const int32_t areaMin = squareMin == 0 ? config.SquareMin : std::max(squareMin, config.SquareMin);
    const int32_t areaMax = squareMax == 0 ? config.SquareMax : std::min(squareMax, config.SquareMax);
    std::vector<Vector2Int> sizes;
    for (int32_t width = config.SideMin; width <= config.SideMax; width++) {
        for (int32_t height = config.SideMin; height <= config.SideMax; height++) {
            if (width * height < areaMin || width * height > areaMax) continue;
            // Sides 2 to 3 with areas 4 to 9 give 2x2 twice, 2x3, 3x2 and 3x3 twice. NorthSouth
            // turns 3x2 into 2x3, so each shape still has two entries.
            sizes.insert(
                sizes.end(), width == height ? 2 : 1, ApplyLevelDirection({width, height}, config.LevelDirection));
        }
    }
    return sizes;
}

Vector2Int CalculateDimensions(
    IRandomGenerator& rnd, const LevelGeneratorConfig& config, int32_t squareMin, int32_t squareMax) {
    const std::vector<Vector2Int> sizes = GetPossibleDimensions(config, squareMin, squareMax);
    if (sizes.empty())
        throw ArgumentException(
            Format("There is no possible dimensions for passed config.SquareMin = {0}, config.SquareMax = {1}, "
                   "config.SideMin = {2}, config.SideMax = {3}, squareMin = {4}, squareMax = {5}",
                config.SquareMin, config.SquareMax, config.SideMin, config.SideMax, squareMin, squareMax),
            "config");
    return sizes[rnd.Next(static_cast<int32_t>(sizes.size()))];
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
