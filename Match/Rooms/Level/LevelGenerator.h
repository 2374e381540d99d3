#pragma once
#include "Rooms/Level/LevelGeneratorData.h"
#include "Rooms/Level/LevelLayout.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Any failure of generation. Its message names the configuration and the level seed.
struct LevelGeneratorException : Exception {
    using Exception::Exception;
};

// Adds objects to a level before its navigation mesh is built. It runs once for each attempt.
using ProcessAdditionalLevelObjectsDelegate =
    std::function<Async<>(Handle<SceneObject> root, int32_t levelSeed, CancellationToken token)>;

struct LevelRequest {
    const LevelGeneratorConfig* config = nullptr;
    const LevelGeneratorData* data = nullptr;
    std::optional<Direction> enterDirection;
    int64_t gameplaySeed = 0;                 // of the room; the level seeds derive from it
    std::optional<int32_t> overrideLevelSeed; // used for every try
    int32_t squareMin = 0, squareMax = 0;     // narrow the configuration's area, in cells; 0 leaves it
    ProcessAdditionalLevelObjectsDelegate processAdditionalLevelObjects;
    std::function<void(float)> progressCallback; // called for each seed, with up to 1
};

struct GeneratedLevel {
    int32_t seed = 0;
    LevelLayout layout;
};

// Builds a level in the active scene, spread over several frames. An attempt that has no solution or no way to the
// exit is repeated, first with the same seed's random sequence and grid size, then with the next seed.
struct LevelGenerator {
    static constexpr int32_t MaxIterations = 100;    // seeds
    static constexpr int32_t PerSizeIterations = 10; // attempts for each seed

    // Only one call may run at a time. The configuration and its data must outlive the task.
    static Async<GeneratedLevel> Generate(LevelRequest request, CancellationToken token);

    // `triesCount` counts the seeds from 1.
    static int32_t GetLevelSeed(const LevelRequest& request, int32_t triesCount);
    // Solves a grid and dresses it, without touching the scene. Returns no layout when the solver fails.
    static std::optional<LevelLayout> TryToPlanForSize(
        const LevelRequest& request, Vector2Int size, IRandomGenerator& rnd);
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
