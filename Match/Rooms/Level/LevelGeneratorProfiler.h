#pragma once
#include "Rooms/Level/LevelGeneratorData.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Measures how many tries and how much time the solver needs for a tile set. It places nothing in the scene.
struct LevelGeneratorProfiler {
    // Times are in milliseconds; averages are over the successful runs.
    struct Result {
        int32_t IterationsSucceeded = 0, IterationsFailed = 0;
        float TriesAverage = 0, TimeAverage = 0;
        float TimeMax = 0;
        int32_t TriesMax = 0; // of the slowest run
    };

    // Solves one grid a frame and updates `result`. A run fails after `maxTries` calls of the solver. The
    // configuration, its data and the result must outlive the task; `log` may be empty.
    static Async<> Start(const LevelGeneratorConfig* config, const LevelGeneratorData* data, int32_t iterations,
        int32_t maxTries, Result* result, std::function<void(const String&)> log, CancellationToken token = {});
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
