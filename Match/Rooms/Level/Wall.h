#pragma once
#include "Rooms/Level/Tile.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Marks the template of a piece of the level's border. It is authored for the north edge, so its south side always
// faces the level. Tags and labels are comma-separated lists.
struct Wall final : Component {
    bool CanBeOnSide(Direction side) const;

    String _north, _east, _south, _west;
    String _deniedNorth, _deniedEast, _deniedSouth, _deniedWest;
    int32_t _limit = 0; // uses in one level; 0 is unlimited
    String _labels;
    int32_t _weight = 1;
    bool _limitSides = false; // whether the four flags below count
    bool _canBeOnNorth = false, _canBeOnEast = false, _canBeOnSouth = false, _canBeOnWest = false;
};
DESCRIBED(Wall)

// A wall with its tags numbered. Tile sets share wall templates but not their numbering, so the masks are kept here.
struct PreparedWall {
    PreparedWall(const Wall& wall, StrToIntTag& numbering);

    const TagsBitMask& GetTagsBitMask(Direction side) const { return _allowed.GetTags(side); }
    const TagsBitMask& GetDeniedTagsBitMask(Direction side) const { return _denied.GetTags(side); }
    int32_t Weight() const { return wall->_weight; }

    const Wall* wall;
    Set<String> Labels;

private:
    DirectionTags _allowed, _denied;
};

// Marks the template of a roof for levels of exactly this size, in cells.
struct Roof final : Component {
    int32_t _width = 0, _height = 0;
};
DESCRIBED(Roof)

// Marks the template of a background piece outside the walls.
struct BackgroundTile final : Component {
    float _length = 1; // in metres, along its own x axis
    String _labels;
    int32_t _weight = 1;
};
DESCRIBED(BackgroundTile)

// Marks scenery that must not be merged with the rest of the level. Not used by the game.
struct IgnoreByStaticBatching final : Component {};
DESCRIBED(IgnoreByStaticBatching)

} // namespace Kvd::Features::Gameplay::LevelGenerator
