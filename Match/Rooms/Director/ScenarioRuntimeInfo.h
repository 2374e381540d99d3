#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Rooms.h"

namespace Gameplay {

// What the waves of a scenario share: the live bots, and how far the hero has come.
class ScenarioRuntimeInfo {
public:
    ScenarioRuntimeInfo(
        GameContext& game, Ref<BaseScenarioRef> scenario, int32_t botsLimit, Vector3 start, Vector3 finish);

    // Counts the live bots anew, and measures the hero's progress.
    void Update();
    // Counts bots that were just requested, so that the cap holds for later requests of the same frame.
    void Spawned(int32_t waveId, int32_t spawnId, int32_t count);

    Ref<BaseScenarioRef> scenarioRef() const { return _scenarioRef; }
    int32_t liveBotsTotal() const { return _liveBotsTotal; }
    // Returns how many more bots the room's cap allows; it may be negative.
    int32_t freePlaces() const { return _botsLimit - _liveBotsTotal; }
    int32_t liveNonRepeatableBotsInWave(int32_t waveId) const { return _waves.at(waveId); }
    int32_t liveBotsInSpawn(int32_t spawnId) const { return _spawns.at(spawnId); }
    // Where the hero is between the entrance, at 0, and the exit, at 100; it may pass both.
    float distancePercentage() const { return _distancePercentage; }

private:
    void CollectWavesAndSpawns();
    void UpdateDistancePercentage();

    GameContext& _game;
    const Ref<BaseScenarioRef> _scenarioRef;
    const GameGroup _botsGroup;
    const int32_t _botsLimit;
    const Vector3 _startPos, _finishPos;
    std::vector<int32_t> _waves, _spawns;
    int32_t _liveBotsTotal = 0;
    float _distancePercentage = 0;
};

} // namespace Gameplay
