/*
 * Prepares the scene of a room for the match. A map with gameplay gets its level from the
 * generator, from a snapshot or from the scene as it was built by hand; then the level data is
 * gathered and jump points, spawn points and hazards follow, as they need the finished level. A
 * map without gameplay only gets its navmesh and baked light. LevelLoad holds what these steps
 * share, such as the room's seed and the loaded objects.
 */
#include "Rooms/Level/GameplayLevelLoader.h"

#include "Core/Components/Singleton.h"
#include "Core/Contexts.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/LevelVisibility.h"
#include "Models/RoomLight.h"
#include "Records/Campaign.h"
#include "Records/Rooms.h"
#include "Rooms/Hazards/HazardSceneObjectsSpawner.h"
#include "Rooms/InteractiveObjects/InteractiveObjectsSpawner.h"
#include "Rooms/Level/JumpPoints.h"
#include "Rooms/Level/Level.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/Level/LevelGenerator.h"
#include "Rooms/Level/LevelGeneratorRoot.h"
#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Rooms/Level/LevelSnapshotLoader.h"
#include "Rooms/Level/RoomTheme.h"
#include "Rooms/SpawnPoints/SpawnPointsCollection.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Scene/Application.h"

namespace Gameplay::GameplayLevelLoader {

using namespace Kvd::Features::Gameplay::InteractiveObjects;
using namespace Kvd::Features::Gameplay::LevelGenerator;

namespace {

// Returns the first match and ignores further ones; a scene without one stops the load with an
// exception.
template<class T> T& RequireInScene() {
    const std::vector<T*> found = Application::Get().FindComponents<T>();
    if (found.empty()) throw InvalidDataException("Cannot find object of type " + String(ShortName(FullName<T>())));
    return *found.front();
}

// Records the entrance, exit and tiles of the level that now stands in the scene. It must run
// after the level is built, because it searches the scene for them.
void CreateLevelDataFromCurrentLevel(SingletonEntity match) {
    LevelDataComponent& level = match.Add<LevelDataComponent>();
    level.levelEnter = &RequireInScene<LevelEnter>();
    level.levelExit = &RequireInScene<LevelExit>();
    if (match.Has<ManuallyCreatedLevelComponent>()) {
        // A hand-built level gets a fixed grid of 3 by 3 empty tiles, and no step sound is read
        // from a theme.
        constexpr int32_t size = 3;
        for (int32_t column = 0; column < size; column++) level.tiles.Add({{}, {}, {}});
    } else {
        level.stepSFX = RequireInScene<RoomTheme>().stepSFX;
        level.tiles = GetLevelTiles();
    }
    std::tie(level.enterPositionTiles, level.enterDirection) = FindPositionAndDirection(*level.levelEnter);
    std::tie(level.exitPositionTiles, level.exitDirection) = FindPositionAndDirection(*level.levelExit);
}

void SetSceneAnimatorValues(const RoomRef& room, Direction entrance) {
    const std::vector<SceneAnimator*> animators = Application::Get().FindComponents<SceneAnimator>();
    // Only north and south have parameters in the room's record; with another entrance the
    // animator keeps its values.
    if (animators.empty() || (entrance != Direction::North && entrance != Direction::South)) return;
    for (const auto& [name, value] :
        entrance == Direction::North ? room.sceneAnimatorParamsNorth : room.sceneAnimatorParamsSouth)
        animators.front()->SetValue(name, value);
}

// The steps of one load.
class LevelLoad {
public:
    LevelLoad(Contexts& contexts, CancellationToken token) : _contexts(contexts), _token(std::move(token)) {}

    Async<> LoadWithGameplay() {
        const GameplayOptions& options = _contexts.singleton.options();
        // A null option falls back to the map's snapshot, but an empty one doesn't, so it can
        // suppress that snapshot.
        const String& snapshot = options.snapshot.IsNull() ? _run.map()->snapshot : options.snapshot;
        _objects = co_await LoadInteractiveObjects(&_contexts, &_loader, _token);
        // A snapshot from the options beats the generator, and the generator beats the map's own
        // snapshot. With a generator config and no option the level is generated; without a
        // config, an empty option leads to the hand-built path even if the map has a snapshot.
        if (!_run.map()->levelGeneratorConfigName.IsNullOrEmpty() && options.snapshot.IsNullOrEmpty()) {
            co_await Generate();
        } else if (!snapshot.IsNullOrEmpty()) {
            co_await BuildFromSnapshot(snapshot);
        } else {
            co_await SpawnInteractiveObjects(&_contexts, _objects, {}, _roomSeed, _token);
            co_await PrepareHandBuilt();
        }
        CreateLevelDataFromCurrentLevel(_match);
        // The generator may have thrown away attempts whose objects already had entities.
        RemoveInteractiveObjectsWithoutView(_contexts.game);
        JumpPoints::Prepare();
        AddSpawnPointsCollection(_contexts);

        const LevelDataComponent& level = _match.Get<LevelDataComponent>();
        // The spawner needs the level data made above, and its placeholders are turned into
        // entities later, when the match's systems initialize.
        Kvd::Features::Gameplay::Hazards::Runtime::HazardSceneObjectsSpawner hazards(_loader, level, _roomSeed);
        co_await hazards.SpawnAsync(options.hazards, _run.room(), _token);
        SetSceneAnimatorValues(*_run.room(), level.enterDirection);
        // The first entrance found becomes the run's direction, which Generate passes on as a
        // request; a direction that is already set is kept.
        if (_run.regionRef->keepDirection && !_run.enterDirection) _run.enterDirection = level.enterDirection;
    }

    Async<> PrepareHandBuilt() {
        // Must be set before the level data is created: the flag selects the fixed grid there, and
        // without it a RoomTheme would be required.
        _match.Set<ManuallyCreatedLevelComponent>(true);
        SceneObject& root = RequireInScene<Level>().Object();
        const auto* surfaces =
            co_await _loader.LoadAsync<SceneObject>(LevelSnapshotLoader::NavmeshSurfacesPath, _token);
        co_await GenerateNavmesh(surfaces, &root, _token);
        if (auto* light = root.GetComponent<RoomLight>()) co_await light->Bake();
        // Baking takes no token, so a cancellation during it is noticed only here.
        _token.ThrowIfCancellationRequested();
    }

private:
    Async<> Generate() {
        const RoomTheme& theme = RequireInScene<RoomTheme>();
        const auto* config =
            co_await _loader.LoadAsync<LevelGeneratorConfig>("Levels/" + _run.map()->levelGeneratorConfigName, _token);
        // The request points into this task's result, so the task must stay alive until the
        // generator is done.
        const Async<LevelGeneratorData> data = LevelGeneratorData::Prepare(&_loader, config, _token);
        co_await data;
        LevelRequest request{config, &data.Result(), _run.enterDirection, _roomSeed,
            _contexts.singleton.options().overrideLevelSeed, _run.room()->areaMin, _run.room()->areaMax};
        // Furnishes the level's root and then places the interactive objects under it, with the
        // seed that the generator passes in. The captured references stay valid because this
        // coroutine waits for the generator to finish.
        request.processAdditionalLevelObjects = [&](Handle<SceneObject> root, int32_t seed, CancellationToken token) {
            theme.Furnish(*root, _mode);
            return SpawnInteractiveObjects(&_contexts, _objects, root, seed, std::move(token));
        };
        const int32_t seed = (co_await LevelGenerator::Generate(std::move(request), _token)).seed;
        // The seed reported by the generator is kept in the run data as well as in the match.
        _run.generatedLevelSeed = _match.Add<GeneratedLevelSeedComponent>(seed).seed;
        co_await LightLevel();
    }

    // The text is taken by value, so the coroutine keeps its own copy while it waits.
    Async<> BuildFromSnapshot(String text) {
        const RoomTheme& theme = RequireInScene<RoomTheme>();
        LevelSnapshotLoader loader(_loader, [&](SceneObject& root) { theme.Furnish(root, _mode); });
        co_await loader.Load(LevelSnapshotCompression::FromCompressedString(text), _token);
        co_await LightLevel();
    }

    // What this time of day or weather hides must not throw shadows.
    Async<> LightLevel() {
        RoomTheme::AddGodRayLight(*GetLevelRoot());
        GodRayVisibility::Process();
        LevelEnvironmentVisibilityProcessor::Process(_mode);
        const RoomTheme& theme = RequireInScene<RoomTheme>();
        const List<List<Handle<Tile>>> tiles = GetLevelTiles();
        // The size is counted in tiles: 3 columns of 4 tiles give 3 and 4. The first column stands
        // for all, so there must be at least one.
        theme.AddReverb(*GetLevelRoot(), {tiles.Count(), tiles[0].Count()});
        co_await theme.Light(*GetLevelRoot(), _mode);
        // Lighting takes no token, so this is where a cancelled load stops.
        _token.ThrowIfCancellationRequested();
    }

    // The order of these members matters, as each is initialized from those above it: the mode
    // from the match entity, the room seed from the run data. The environment mode must therefore
    // be set before a load begins.
    Contexts& _contexts;
    const CancellationToken _token;
    const SingletonEntity _match = _contexts.singleton.uniqueEntity();
    RunDataManager& _run = _contexts.singleton.runData();
    const EnvironmentMode _mode = _match.Get<EnvironmentModeComponent>().mode;
    // The same run seed and room index give the same room seed, which the level, the interactive
    // objects and the hazards all start from.
    const int64_t _roomSeed =
        Kvd::Features::Arithmetics::Rules::RandomHelper::CombineSeed(_run.gameplaySeed, int64_t{_run.roomIndex});
    Loader _loader{_contexts.singleton.services().Resolve<Kvd::Features::DLC::Providers::IAssetProvider>()};
    // Filled once per load and passed on as a copy, so each call of the generator's callback
    // starts with the full list.
    std::vector<InteractiveObject> _objects;
};

} // namespace

Async<> Load(Contexts* contexts, CancellationToken token) {
    // Lives in this coroutine until the chosen steps end, since they use its members after every
    // wait.
    LevelLoad load(*contexts, std::move(token));
    co_await (HaveGameplayOnCurrentMap(contexts->singleton) ? load.LoadWithGameplay() : load.PrepareHandBuilt());
}

} // namespace Gameplay::GameplayLevelLoader
