#pragma once
#include "Core/Components/Singleton.h"
#include "Records/Hazards.h"
#include "Rooms/Level/Loader.h"
#include "Rules/Numbers/SystemRandomGenerator.h"
#include "Scene/Component.h"

namespace Kvd::Features::Gameplay::Hazards::Runtime {

// Stands where a hazard will be, from the level load until the match's systems start.
struct HazardSceneObjectView final : Component {
    Ref<HazardRef> hazardRef;
    Handle<const SceneObject> prefab; // of a barrel
};
DESCRIBED(HazardSceneObjectView)

// Returns the ring of each cell, by column and then by row: 1 for the central cells, and one more for each step away.
std::vector<std::vector<int32_t>> GenerateGroupsNumbers(int32_t width, int32_t height);

// Places one group of hazards on tagged spawn points, from the middle of the level outwards and at most one on a tile
// in each pass. A damage zone is placed only where it leaves a way from the entrance to the exit.
class HazardSceneObjectsSpawner {
public:
    // Makes a spawner for a level. The same seed, level and group give the same places.
    HazardSceneObjectsSpawner(LevelGenerator::ILoader& loader, const LevelDataComponent& level, int64_t seed);

    // Places the group or, without one, a random group of the room. A shortage of points is logged, not thrown.
    Async<> SpawnAsync(Ref<HazardsGroupRef> group, Ref<RoomRef> room, CancellationToken token);

private:
    struct Hazard {
        Ref<HazardRef> record;
        const SceneObject* prefab = nullptr;
    };
    using TilePoints = std::vector<Handle<SpawnPoint>>;

    Async<> SpawnAll(Hazard hazard, int32_t count, CancellationToken token);
    Async<bool> TryToSpawnOnTile(Hazard hazard, TilePoints points, CancellationToken token);
    Async<bool> TryToSpawn(Hazard hazard, Vector3 position, CancellationToken token);

    LevelGenerator::ILoader& _loader;
    const Vector3 _levelStart, _levelFinish;
    SystemRandomGenerator _rnd;
    std::vector<std::vector<TilePoints>> _rings;
    std::vector<Handle<SpawnPoint>> _usedPoints;
};

} // namespace Kvd::Features::Gameplay::Hazards::Runtime
