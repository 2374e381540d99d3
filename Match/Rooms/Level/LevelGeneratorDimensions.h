#pragma once
#include "Rooms/Level/LevelGeneratorConfig.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Returns the grid sizes (width, height) that the configuration allows. `squareMin` and `squareMax` narrow its range of
// areas, in cells; 0 leaves a bound as it is. A square is listed twice, like the two orientations of any other shape.
std::vector<Vector2Int> GetPossibleDimensions(const LevelGeneratorConfig& config, int32_t squareMin, int32_t squareMax);

// Draws one of the possible sizes. Throws when there is none.
Vector2Int CalculateDimensions(
    IRandomGenerator& rnd, const LevelGeneratorConfig& config, int32_t squareMin, int32_t squareMax);

} // namespace Kvd::Features::Gameplay::LevelGenerator
