/*
 * Plans a level as plain data, builds it in the scene, and repeats until an attempt succeeds.
 * Generate hands its request and result to TryAllSeeds, which picks a seed and a grid size, then
 * alternates TryToPlanForSize with TryToBuildLevel. The GeneratedLevel carries the seed and layout
 * between these steps. One random generator serves a whole seed, so adding or reordering draws
 * changes the levels that existing seeds produce.
 */
#include "Rooms/Level/LevelGenerator.h"

#include "Diagnostics/Log.h"
#include "Rooms/Generator/HumanReadableSeed.h"
#include "Rooms/Level/LevelDressing.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/Level/LevelGeneratorDimensions.h"
#include "Rooms/Level/LevelGeneratorRoot.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Scene/Application.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

using ::Gameplay::LevelEnter;
using ::Gameplay::LevelExit;

namespace {

// Returns the rotation of the tile that holds the LevelEnter; entrance tiles are authored for the north edge.
Direction FindEnterSide(const LevelLayout& layout) {
    // Searches the prefabs, because during planning the tiles aren't in the scene yet.
    for (const auto& [prefab, direction] : layout.tiles)
        if (!prefab->GetComponentsInChildren<LevelEnter>(true).empty()) return direction;
    throw Exception("Cannot find object of type LevelEnter");
}

// The first marker found counts. A missing one throws, which ends the whole generation and not
// just this attempt.
template<class Marker> Vector3 FindMarkerPosition(const SceneObject& root) {
    const std::vector<Marker*> markers = root.GetComponentsInChildren<Marker>();
    if (markers.empty()) throw Exception(Format("Cannot find object of type {0}", TypeOf<Marker>().name));
    return markers.front()->Object().transform.position();
}

bool LevelPassableFromEnterToExit(const SceneObject& root) {
    return HasCompletePath(FindMarkerPosition<LevelEnter>(root), FindMarkerPosition<LevelExit>(root));
}

// Places the layout below a new root. Returns false when the level has no way from the entrance to the exit.
Async<bool> TryToBuildLevel(const LevelRequest* request, const GeneratedLevel* level, CancellationToken token) {
    Application& application = Application::Get();
    const LevelGeneratorConfig& config = *request->config;
    // A failed attempt removes nothing itself; the next one starts over from this call.
    const Handle<SceneObject> root = &RecreateAndReturnLevelRoot();
    co_await application.NextFrame(token);
    InstantiateTiles(level->layout, *root);
    // Without a navigation mesh the plan holds no walls, backgrounds or roof, and there is no path
    // to test, so placing the tiles is already a success.
    if (!config.GenerateNavmesh) co_return true;

    co_await application.NextFrame(token);
    InstantiateWalls(level->layout, *root);
    InstantiateBacks(level->layout, *root);
    co_await application.NextFrame(token);
    InstantiateRoof(level->layout, *root);
    co_await application.NextFrame(token);
    if (request->processAdditionalLevelObjects)
        co_await request->processAdditionalLevelObjects(root, level->seed, token);
    // Must follow the placing of the objects and precede the path test, which depends on the mesh
    // of this attempt.
    co_await GenerateNavmesh(&*config.NavMeshSurfacesPrefab, root, token);
    co_await application.NextFrame(token);

    if (LevelPassableFromEnterToExit(*root)) co_return true;
    LOG_AS(LevelGenerator, Warn, "Cannot find path from Enter to Exit on generated level, {0}",
        config.IgnorePassability ? "but it's ok, passability ignored" : "continuing...");
    // True accepts the level despite the missing path; false sends TryAllSeeds on to its next
    // attempt.
    co_return config.IgnorePassability;
}

// Leaves the seed of the last try in `level`, also when it throws.
Async<> TryAllSeeds(const LevelRequest* request, GeneratedLevel* level, CancellationToken token) {
    if (!request->config) throw ArgumentNullException("config");
    const auto start = std::chrono::steady_clock::now();
    int32_t attempts = 0;
    for (int32_t tries = 1; tries <= LevelGenerator::MaxIterations; tries++) {
        // Reported before the work on the seed starts: the 25th of 100 seeds reports 0.25.
        if (request->progressCallback)
            request->progressCallback(static_cast<float>(tries) / LevelGenerator::MaxIterations);
        level->seed = LevelGenerator::GetLevelSeed(*request, tries);
        // Created once for each seed, outside the attempt loop. The size takes the first draws,
        // and each attempt continues the sequence, so attempts with the same size can still
        // differ.
        SystemRandomGenerator rnd(level->seed);
        const Vector2Int size = CalculateDimensions(rnd, *request->config, request->squareMin, request->squareMax);
        for (int32_t attempt = 0; attempt < LevelGenerator::PerSizeIterations; attempt++) {
            // A failed plan goes round the loop without reaching a co_await, so cancellation has
            // to be checked here as well.
            token.ThrowIfCancellationRequested();
            attempts++;
            std::optional<LevelLayout> layout = LevelGenerator::TryToPlanForSize(*request, size, rnd);
            if (!layout) continue;
            // Stored before building, because TryToBuildLevel reads the layout from `level`.
            level->layout = std::move(*layout);
            if (!co_await TryToBuildLevel(request, level, token)) continue;
            const auto elapsed = (std::chrono::steady_clock::now() - start) / std::chrono::milliseconds(1);
            LOG_AS(LevelGenerator, Info, "Level was generated in {0} tries, it took {1}ms", attempts, int64_t{elapsed});
            co_return;
        }
    }
    throw Exception(Format("Cannot generate level in {0} tries", LevelGenerator::MaxIterations));
}

} // namespace

// The request is taken by value and `level` is a local, so both live in this coroutine's frame and
// the pointers given to TryAllSeeds stay valid across its suspensions.
Async<GeneratedLevel> LevelGenerator::Generate(LevelRequest request, CancellationToken token) {
    GeneratedLevel level;
    try {
        co_await TryAllSeeds(&request, &level, token);
    } catch (const OperationCanceledException&) {
        // Cancellation passes through unwrapped, so a caller can tell it from a failed generation.
        throw;
    } catch (const std::exception& error) {
        // The configuration may be null here, since TryAllSeeds reports that by throwing. In that
        // case no seed was chosen yet and the message shows the one for 0.
        const String config = request.config ? "\"" + request.config->name + "\"" : String("null");
        throw LevelGeneratorException(Format("Exception generating level, config: {0}, seed: \"{1}\", {2}", config,
                                          HumanReadableSeed::FromInt(level.seed), error.what()),
            std::current_exception());
    }
    co_return level;
}

// The request's override wins over the configuration's manual seed. Both ignore `triesCount`; a
// derived seed mixes it in, so that each try gets its own.
int32_t LevelGenerator::GetLevelSeed(const LevelRequest& request, int32_t triesCount) {
    if (request.overrideLevelSeed) return *request.overrideLevelSeed;
    if (request.config->ManualSeed) return HumanReadableSeed::ToInt(request.config->Seed);
    return static_cast<int32_t>(
        Arithmetics::Rules::RandomHelper::CombineSeed(request.gameplaySeed, int64_t{triesCount}));
}

std::optional<LevelLayout> LevelGenerator::TryToPlanForSize(
    const LevelRequest& request, Vector2Int size, IRandomGenerator& rnd) {
    const LevelGeneratorConfig& config = *request.config;
    const LevelGeneratorData& data = *request.data;
    const GridRequest shape = {size.x, size.y, config.EnterExitOnNarrowSides, config.EnterExitPositions,
        config.LevelDirection, request.enterDirection};
    const std::optional<LevelGrid> grid = LevelGeneratorCore::Generate(
        shape, data.TileVariants, data.OuterTags, ProcessTileLimitsToLabels(config, data.TileVariants), rnd);
    // An unsolved grid is the one failure that leads to another attempt. Exceptions from the steps
    // below leave TryAllSeeds and end the generation.
    if (!grid) return std::nullopt;

    LevelLayout layout = {.width = size.x, .height = size.y};
    for (const Cell& cell : grid->Cells()) {
        if (!cell.first().TilePrefab) throw Exception("Tile prefab is null during collecting tiles");
        layout.tiles.push_back({cell.first().TilePrefab, cell.first().Direction});
    }
    if (!config.GenerateNavmesh) return layout;
    // Starts from the labels of the solved tiles. Walls are drawn before backgrounds and so have
    // first claim on what remains of each limit.
    GlobalLabels labels(*grid, config.GetLabelLimits());
    if (data.Walls) layout.walls = ChooseWalls(*data.Walls, rnd, *grid, labels);
    // FindEnterSide reads `layout.tiles`, which must be filled by now. It runs for each
    // BacksOnSides mode, so a level with backgrounds needs an entrance tile even where its side
    // isn't used.
    if (data.Backs)
        layout.backs = ChooseBacks(size, *data.Backs, rnd, labels, config.BacksOnSides, FindEnterSide(layout));
    if (data.Roofs) layout.roof = &ChooseRoof(size, *data.Roofs);
    return layout;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
