#include "Rooms/Generator/EnterExitPosition.h"

#include "Types/Describe.h"

namespace Features::Gameplay::LevelGenerator::Core {

DESCRIBE(LevelDirection, VALUES(Any, NorthSouth, WestEast))
DESCRIBE(EnterExitPositions, VALUES(Random, Center, Diagonal))

namespace {

Direction GetEnterFromDirection(const GridRequest& request, IRandomGenerator& rnd) {
    using enum Direction;
    std::vector<Direction> sides(Sides.begin(), Sides.end());
    if (request.enterExitOnNarrowSides && request.width > request.height) sides = {East, West};
    if (request.enterExitOnNarrowSides && request.width < request.height) sides = {North, South};
    if (request.levelDirection == LevelDirection::WestEast) sides = {West, East};
    if (request.levelDirection == LevelDirection::NorthSouth) sides = {North, South};
    return sides[rnd.Next(static_cast<int32_t>(sides.size()))];
}

// Returns the positions of the entrance and the exit along edges of `length` cells.
std::pair<int32_t, int32_t> GetPositionsAlongEdges(
    EnterExitPositions mode, Direction enterFrom, int32_t length, IRandomGenerator& rnd) {
    const auto ordered = [&](int32_t northOrEast, int32_t southOrWest) {
        const bool entersFirst = enterFrom == Direction::North || enterFrom == Direction::East;
        return entersFirst ? std::pair(northOrEast, southOrWest) : std::pair(southOrWest, northOrEast);
    };
    const int32_t center = length / 2, last = length - 1;
    switch (mode) {
    case EnterExitPositions::Random: {
        const int32_t enter = rnd.Next(length);
        return {enter, rnd.Next(length)};
    }
    case EnterExitPositions::Center:
        if (length % 2 == 1) return {center, center};
        return rnd.Next(2) == 0 ? ordered(center - 1, center) : ordered(center, center - 1);
    case EnterExitPositions::Diagonal: return rnd.Next(2) == 0 ? ordered(0, last) : ordered(last, 0);
    }
    throw ArgumentOutOfRangeException("enterExitPositions");
}

Vector2Int GetCellOnEdge(const GridRequest& request, Direction edge, int32_t along) {
    const Vector2Int cells[] = {{along, 0}, {request.width - 1, along}, {along, request.height - 1}, {0, along}};
    return cells[SideIndex(edge)];
}

} // namespace

EnterExitPosition EnterExitPosition::Calculate(const GridRequest& request, IRandomGenerator& rnd) {
    const Direction from = request.enterDirection ? *request.enterDirection : GetEnterFromDirection(request, rnd);
    const int32_t length = SideIndex(from, "enterFrom") % 2 == 0 ? request.width : request.height;
    const auto [enter, exit] = GetPositionsAlongEdges(request.enterExitPositions, from, length, rnd);
    return {from, GetCellOnEdge(request, from, enter), GetCellOnEdge(request, Opposite(from), exit)};
}

} // namespace Features::Gameplay::LevelGenerator::Core
