#pragma once
#include "Rooms/Director/ScenarioRuntimeInfo.h"
#include "Rooms/Director/SpawnData.h"

namespace Gameplay {

// What a spawn needs of the wave that it belongs to.
struct SpawnOwner {
    virtual const ScenarioRuntimeInfo& runtimeInfo() const = 0;
    virtual void SpawnBots(Ref<SpawnRef> spawn, int32_t spawnId, int32_t count, bool repeatable) = 0;

protected:
    ~SpawnOwner() = default;
};

// Releases its bots once, after a delay and spread over a period. Bots that are due wait while the room is full.
class Spawn {
public:
    Spawn(Ref<SpawnRef> spawn, int32_t spawnId, SpawnOwner& wave) : _spawnRef(spawn), _spawnId(spawnId), _wave(wave) {}

    void Update(float dt);

    // Have all bots been released? True from one update after the last release.
    bool CompletelySpawned() const { return _completelySpawned; }
    Ref<SpawnRef> spawnRef() const { return _spawnRef; }
    int32_t mobsTotal() const { return _spawnRef->count; }
    int32_t mobsSpawned() const { return _botsSpawned; }
    int32_t mobsLive() const { return _wave.runtimeInfo().liveBotsInSpawn(_spawnId); }

private:
    Ref<SpawnRef> _spawnRef;
    int32_t _spawnId;
    SpawnOwner& _wave;
    std::vector<float> _spawnTimes; // seconds left for each bot that is not released yet
    float _lifeTime = 0;
    bool _spawnStarted = false, _completelySpawned = false;
    int32_t _botsSpawned = 0;
};

// Sends reinforcements in stages for as long as it is updated.
class RepeatableSpawn {
public:
    RepeatableSpawn(Ref<SpawnRef> spawn, int32_t spawnId, SpawnOwner& wave)
        : _spawnRef(spawn), _spawnId(spawnId), _wave(wave), _timeLeftBeforeSpawnNextStage(spawn->spawnDelay) {}

    void Update(float dt);

private:
    bool CanBeginStage() const;

    Ref<SpawnRef> _spawnRef;
    int32_t _spawnId;
    SpawnOwner& _wave;
    float _timeLeftBeforeSpawnNextStage;
    int32_t _stagesSpawned = 0;
    std::vector<float> _waitingMobSpawns; // seconds left for each bot of the stages that have begun
};

} // namespace Gameplay
