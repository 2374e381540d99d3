#pragma once
#include "Rooms/Level/LevelGeneratorConfig.h"
#include "Rooms/Level/Loader.h"
#include "Rooms/Level/Wall.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// The loaded templates of a configuration, with all their tags in one numbering.
struct LevelGeneratorData {
    // The loader and the configuration must outlive the task.
    static Async<LevelGeneratorData> Prepare(
        ILoader* loader, const LevelGeneratorConfig* config, CancellationToken token);

    std::vector<TileVariant> TileVariants;
    // Each is absent when the configuration does not use that kind of piece.
    std::optional<std::vector<PreparedWall>> Walls;
    std::optional<std::vector<const SceneObject*>> Roofs, Backs;
    std::vector<int32_t> OuterTags;
};

// Returns the configuration's label limits, and a limit for each template that may be used only so often.
LabelLimitMap ProcessTileLimitsToLabels(const LevelGeneratorConfig& config, const std::vector<TileVariant>& tiles);

} // namespace Kvd::Features::Gameplay::LevelGenerator
