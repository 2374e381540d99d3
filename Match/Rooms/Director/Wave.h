#pragma once
#include "Rooms/Director/Spawn.h"

namespace Gameplay {

// Puts the requested bots into the room. Bots that stand there from the start skip their emergence animation.
using PlaceBots = std::function<void(const SpawnData& request, bool skipEmergence)>;

// Waits for its start conditions, then runs its spawns. Its reinforcements come while any of its regular bots is alive
// or still to come.
class Wave final : SpawnOwner {
public:
    // Numbers its spawns from `nextSpawnId` on.
    Wave(
        Ref<WaveRef> wave, int32_t waveId, ScenarioRuntimeInfo& runtimeInfo, PlaceBots placeBots, int32_t& nextSpawnId);
    Wave(const Wave&) = delete;

    void SetPreviousWave(const Wave* wave) { _previousWave = wave; }
    void SetDeadSpawns(std::vector<const Spawn*> spawns) { _deadSpawns = std::move(spawns); }
    void Update(float dt);

    Ref<WaveRef> waveRef() const { return _waveRef; }
    bool started() const { return _started; }
    bool CompletelySpawned() const { return _completelySpawned; }
    const std::vector<Spawn>& spawns() const { return _spawns; }
    // Numbers of regular bots only: planned, spawned and alive.
    int32_t mobsTotal() const { return _botsCount; }
    int32_t mobsSpawned() const { return _botsSpawned; }
    int32_t mobsLive() const { return _runtimeInfo.liveNonRepeatableBotsInWave(_waveId); }
    // Rounded to whole percent; 0 for a wave without bots.
    int32_t GetDeathEnemiesPercentage() const;

private:
    const ScenarioRuntimeInfo& runtimeInfo() const override { return _runtimeInfo; }
    void SpawnBots(Ref<SpawnRef> spawn, int32_t spawnId, int32_t count, bool repeatable) override;

    bool NeedToStart() const;
    // A condition that the record does not set has no value.
    std::optional<bool> EnoughTimePassedFromLevelStart() const;
    bool EnoughTimePassedFromPreviousWave() const;
    bool DeathPercentageReachedFromPreviousWave() const;
    std::optional<bool> DistancePercentageReached() const;
    std::optional<bool> SpawnsAreDead() const;
    bool AllMobsInWaveWereSpawnedAndDead() const { return _botsSpawned == _botsCount && mobsLive() == 0; }

    const Ref<WaveRef> _waveRef;
    const int32_t _waveId;
    ScenarioRuntimeInfo& _runtimeInfo;
    const PlaceBots _placeBots;
    std::vector<Spawn> _spawns;
    std::vector<RepeatableSpawn> _repeatableSpawns;
    const Wave* _previousWave = nullptr;
    std::vector<const Spawn*> _deadSpawns;
    bool _started = false, _completelySpawned = false;
    float _lifeTime = 0, _startedTime = 0; // in seconds since the scenario began
    int32_t _botsCount = 0, _botsSpawned = 0;
};

} // namespace Gameplay
