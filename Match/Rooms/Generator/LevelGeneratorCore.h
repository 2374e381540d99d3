#pragma once
#include "Rooms/Generator/EnterExitPosition.h"
#include "Rooms/Generator/LevelGrid.h"

namespace Features::Gameplay::LevelGenerator::Core {

// How many pieces of a level may carry a label. A maximum of 0 forbids the label.
struct LabelRange {
    int32_t min = 0, max = 0;
};
using LabelLimitMap = Map<String, LabelRange>;

// Fills a grid with tiles whose touching sides fit, by wave function collapse: the cell with the fewest candidates is
// decided by a weighted draw, and the consequences spread to its neighbours. The solver knows nothing of scenes, and
// the same inputs and random sequence give the same grid.
class LevelGeneratorCore {
public:
    // Returns no grid after a contradiction or a missed label limit; the caller tries again. The grid points into
    // `tiles`. Throws when no variant can be the entrance or the exit.
    static std::optional<LevelGrid> Generate(const GridRequest& request, const std::vector<TileVariant>& tiles,
        const std::vector<int32_t>& outerTags, const LabelLimitMap& labelLimits, IRandomGenerator& rnd);

private:
    LevelGeneratorCore(const GridRequest& request, const std::vector<TileVariant>& tiles,
        const LabelLimitMap& labelLimits, IRandomGenerator& rnd);

    void FillWithInitialTiles();
    void FilterCellsNearBorder(const TagsBitMask& outerTags);
    void SetEnterAndExitCells(const GridRequest& request);
    const TileVariant& GetTileWithTag(Direction side, int32_t tag);
    bool Collapse();
    std::vector<Vector2Int> FindCellsWithFewestTiles() const;
    void SetTile(Vector2Int at, const TileVariant& tile);
    void Propagate(Vector2Int from);
    void ProcessLimits(const Set<String>& labels);
    bool CheckForMinLimits() const;

    IRandomGenerator& _rnd;
    const LabelLimitMap& _labelLimits;
    std::vector<const TileVariant*> _tiles; // without those that carry a forbidden label
    LevelGrid _grid;
};

} // namespace Features::Gameplay::LevelGenerator::Core
