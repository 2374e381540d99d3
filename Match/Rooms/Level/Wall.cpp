#include "Rooms/Level/Wall.h"

#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

DESCRIBE(
    Wall, BASE(Component) FIELDS(_north, _east, _south, _west, _deniedNorth, _deniedEast, _deniedSouth, _deniedWest,
              _limit, _labels, _weight, _limitSides, _canBeOnNorth, _canBeOnEast, _canBeOnSouth, _canBeOnWest))
DESCRIBE(Roof, BASE(Component) FIELDS(_width, _height))
DESCRIBE(BackgroundTile, BASE(Component) FIELDS(_length, _labels, _weight))
DESCRIBE(IgnoreByStaticBatching, BASE(Component))

bool Wall::CanBeOnSide(Direction side) const {
    return !_limitSides || std::array{_canBeOnNorth, _canBeOnEast, _canBeOnSouth, _canBeOnWest}[SideIndex(side)];
}

PreparedWall::PreparedWall(const Wall& wall, StrToIntTag& numbering)
    : wall(&wall), Labels(ParseCommaSeparatedString(wall._labels)),
      _allowed(ParseSideTags(numbering, {wall._north, wall._east, wall._south, wall._west})),
      _denied(ParseSideTags(numbering, {wall._deniedNorth, wall._deniedEast, wall._deniedSouth, wall._deniedWest})) {}

} // namespace Kvd::Features::Gameplay::LevelGenerator
