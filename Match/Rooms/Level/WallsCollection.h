#pragma once
#include "Rooms/Generator/LevelGeneratorCore.h"
#include "Rooms/Level/Tile.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

struct WallInfo {
    int32_t Limit = 0; // 0 is unlimited
    std::vector<String> Labels;
    int32_t Weight = 1;
};

// Picks walls by weight, so that every label reaches its minimum and none passes its maximum. Not used by the game.
class WallsCollection {
public:
    WallsCollection(std::vector<WallInfo> walls, LabelLimitMap globalLimits, IRandomGenerator& rnd)
        : _walls(std::move(walls)), _globalLimits(std::move(globalLimits)), _rnd(rnd) {}

    // Returns `amount` walls of this collection in random order. Throws when the limits allow fewer.
    std::vector<const WallInfo*> Get(int32_t amount);

private:
    struct Counts {
        Map<String, int32_t> labels;
        Map<const WallInfo*, int32_t> walls;

        bool IsLeft(const WallInfo& wall) { return wall.Limit == 0 || walls.GetOrAdd(&wall) < wall.Limit; }
    };

    const WallInfo* GetNext(Counts& counts);
    std::vector<const WallInfo*> GetWallsToFulfillGlobalMinLimit(Counts& counts) const;
    std::vector<const WallInfo*> GetWallsBelowMaxLimits(Counts& counts) const;
    const WallInfo* GetWeightedRandom(const std::vector<const WallInfo*>& walls);

    std::vector<WallInfo> _walls;
    LabelLimitMap _globalLimits;
    IRandomGenerator& _rnd;
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
