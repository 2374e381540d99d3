#pragma once
#include "Core/Contexts.h"
#include "Rooms/Director/SpawnData.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Rooms/SpawnPoints/SpawnZones.h"

namespace Gameplay {

// The usable spawn points of the loaded level.
struct SpawnPointsCollection {
    static constexpr const char* ScenarioCommonConfigId = "ScenarioCommonConfig";
    static constexpr float MinDistanceToNavMesh = 0.1f;

    // Collects the points of the loaded scenes, finds out which agent types can walk from each to the entrance or the
    // exit, and deactivates those that none can use. Needs the match's level data and navigation meshes. Throws when
    // two named zones have the same name.
    SpawnPointsCollection(Contexts& contexts, Ref<ScenarioCommonConfigRef> config);

    // Returns up to BotsToSpawn points and marks them busy. Throws when the spawn names a zone that the level lacks.
    std::vector<SpawnPoint*> GetRandomPoints(const SpawnData& request);
    // Returns a small horizontal offset that stays on the agent's navigation mesh, or zero.
    Vector3 GetRandomShiftFromSpawnPosition(Vector3 position, int32_t agentIndex) const;

private:
    void CollectPredefinedZones();
    void MarkUnreachablePoints(int32_t agentIndex);
    void RemoveUnreachableSpawnPoints();
    void UpdateDeathZones();
    std::vector<const ISpawnZone*> GetPredefinedZones(const SpawnRef& spawn) const;
    const LevelDataComponent& Level() const;

    Contexts& _contexts;
    const ScenarioCommonConfigRef& _config;
    const GameGroup _botsGroup;
    std::vector<Handle<SpawnPoint>> _spawnPoints;
    Map<String, Handle<SpawnZonePredefined>> _predefinedZones;
    Vector3 _playerPosition; // the last known one
    float _playerYaw = 0;
};

// Prepares the collection of the loaded level, and stores it in the match.
void AddSpawnPointsCollection(Contexts& contexts);

} // namespace Gameplay
