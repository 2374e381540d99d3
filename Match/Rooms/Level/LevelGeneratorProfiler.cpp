/*
 * Runs the solver repeatedly on prepared templates and keeps statistics of tries and time. Each
 * run draws a size and counts solver calls until a grid comes out or the limit is passed. Start
 * then adds the run to the failures or to the running averages, in place, so the result can be
 * read while the task works.
 */
#include "Rooms/Level/LevelGeneratorProfiler.h"

#include "Rooms/Generator/HumanReadableSeed.h"
#include "Rooms/Level/LevelGeneratorDimensions.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Random.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

namespace {

// Returns the number of solver calls up to the first grid, or more than `maxTries`.
int32_t CountSolverTries(const LevelGeneratorConfig& config, const LevelGeneratorData& data, int32_t maxTries) {
    const LabelLimitMap limits = ProcessTileLimitsToLabels(config, data.TileVariants);
    // With a manual seed, each run starts from the same random state.
    SystemRandomGenerator rnd(config.ManualSeed ? HumanReadableSeed::ToInt(config.Seed)
                                                : Random::Range(0, std::numeric_limits<int32_t>::max()));
    const Vector2Int size = CalculateDimensions(rnd, config, 0, 0);
    // The count includes the call about to be made: success at once returns 1, and three failures
    // with a limit of 3 return 4, which the caller takes as failed. The generator is not reseeded
    // between calls, so a new try continues its sequence.
    int32_t tries = 1;
    while (tries <= maxTries && !LevelGeneratorCore::Generate({.width = size.x, .height = size.y}, data.TileVariants,
                                    data.OuterTags, limits, rnd))
        tries++;
    return tries;
}

} // namespace

Async<> LevelGeneratorProfiler::Start(const LevelGeneratorConfig* config, const LevelGeneratorData* data,
    int32_t iterations, int32_t maxTries, Result* result, std::function<void(const String&)> log,
    CancellationToken token) {
    *result = {};
    while (result->IterationsSucceeded + result->IterationsFailed < iterations) {
        const auto start = std::chrono::steady_clock::now();
        const int32_t tries = CountSolverTries(*config, *data, maxTries);
        const float time = std::chrono::duration<float, std::milli>(std::chrono::steady_clock::now() - start).count();
        if (log) log(Format("{0} tries, {1:F2}ms", tries, time));
        if (tries > maxTries) {
            result->IterationsFailed++;
            continue;
        }
        const int32_t count = ++result->IterationsSucceeded;
        // A running mean needs no stored sum: after runs of 2 and 4 tries it goes from 2 to 2 + (4
        // - 2) / 2 = 3.
        result->TriesAverage += (tries - result->TriesAverage) / count;
        result->TimeAverage += (time - result->TimeAverage) / count;
        if (time > result->TimeMax) {
            result->TimeMax = time;
            result->TriesMax = tries;
        }
        co_await Application::Get().NextFrame(token);
    }
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
