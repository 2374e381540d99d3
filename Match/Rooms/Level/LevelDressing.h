#pragma once
#include "Rooms/Level/LevelGeneratorData.h"
#include "Rooms/Level/LevelLayout.h"

// Chooses the walls, background pieces and roof around a solved grid. Each function throws when no template fits.
namespace Kvd::Features::Gameplay::LevelGenerator {

// Counts the labels of a level's tiles, walls and background pieces together.
class GlobalLabels {
public:
    GlobalLabels(const LevelGrid& grid, LabelLimitMap limits);

    void IncreaseLabelCounts(const Set<String>& labels);
    bool IsAnyMaxed(const Set<String>& labels) const;

private:
    LabelLimitMap _limits;
    Map<String, int32_t> _labels;
};

// Returns a template for each border slot. The slots are decided in random order, so scarce walls land anywhere.
std::vector<const SceneObject*> ChooseWalls(
    const std::vector<PreparedWall>& walls, IRandomGenerator& rnd, const LevelGrid& grid, GlobalLabels& labels);

// Lines up pieces on a ring one tile outside a level of `size` cells.
std::vector<LevelLayout::PlacedBack> ChooseBacks(Vector2Int size, const std::vector<const SceneObject*>& backs,
    IRandomGenerator& rnd, GlobalLabels& labels, BacksOnSides backsOnSides, Direction enterFrom);

const SceneObject& ChooseRoof(Vector2Int size, const std::vector<const SceneObject*>& roofs);

} // namespace Kvd::Features::Gameplay::LevelGenerator
