#pragma once
#include "Rooms/Generator/Sides.h"
#include "Rules/Numbers/SystemRandomGenerator.h"
#include "Types/Vector.h"

namespace Features::Gameplay::LevelGenerator::Core {

// The axis along which a level is crossed.
enum class LevelDirection : int32_t { Any, NorthSouth, WestEast };
DESCRIBED(LevelDirection)

// Where the entrance and the exit lie along their edges.
enum class EnterExitPositions : int32_t { Random, Center, Diagonal };
DESCRIBED(EnterExitPositions)

// The size of a grid, in cells, and the rules for its entrance and exit.
struct GridRequest {
    int32_t width = 0, height = 0;
    bool enterExitOnNarrowSides = false;
    EnterExitPositions enterExitPositions{};
    LevelDirection levelDirection{};
    std::optional<Direction> enterDirection; // drawn when absent
};

// The entrance cell, the edge that it lies on, and the exit cell on the opposite edge.
struct EnterExitPosition {
    Direction enterFrom{};
    Vector2Int enter, exit;

    static EnterExitPosition Calculate(const GridRequest& request, IRandomGenerator& rnd);
};

} // namespace Features::Gameplay::LevelGenerator::Core
