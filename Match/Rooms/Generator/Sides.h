#pragma once
#include "Records/Scenarios.h"

// The four sides of a tile or a level. As a rotation, a side is the number of clockwise quarter turns from north.
namespace Features::Gameplay::LevelGenerator::Core {

constexpr std::array<Direction, 4> Sides = {Direction::North, Direction::East, Direction::South, Direction::West};

// Returns 0 to 3. Throws for a relative direction such as Front; the error names the parameter.
inline int32_t SideIndex(Direction side, const char* parameter = "direction") {
    const auto index = static_cast<int32_t>(side);
    if (index < 0 || index > 3) throw ArgumentOutOfRangeException(parameter);
    return index;
}

inline Direction Opposite(Direction side) { return Sides[(SideIndex(side) + 2) % 4]; }

inline const char* SideName(Direction side) { return std::array{"North", "East", "South", "West"}[SideIndex(side)]; }

} // namespace Features::Gameplay::LevelGenerator::Core
