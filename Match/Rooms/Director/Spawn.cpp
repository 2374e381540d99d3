#include "Rooms/Director/Spawn.h"

#include "Types/Random.h"

namespace Gameplay {

namespace {

void AddReleaseDelays(std::vector<float>& delays, const SpawnRef& spawn) {
    for (int32_t i = 0; i < spawn.count; i++) delays.push_back(spawn.spawnPeriod * Random::Value());
}

} // namespace

void Spawn::Update(float dt) {
    if (_completelySpawned) return;
    if (!_spawnStarted) {
        _lifeTime += dt;
        _spawnStarted = _lifeTime >= _spawnRef->spawnDelay;
        if (_spawnStarted) AddReleaseDelays(_spawnTimes, *_spawnRef);
        return;
    }
    _completelySpawned = _spawnTimes.empty();
    for (float& delay : _spawnTimes) delay -= dt;
    int32_t free = _wave.runtimeInfo().freePlaces();
    const auto released =
        static_cast<int32_t>(std::erase_if(_spawnTimes, [&](float delay) { return delay < 0 && free-- > 0; }));
    if (released == 0) return;
    _wave.SpawnBots(_spawnRef, _spawnId, released, false);
    _botsSpawned += released;
}

void RepeatableSpawn::Update(float dt) {
    for (auto index = std::ssize(_waitingMobSpawns) - 1; index >= 0; index--) {
        _waitingMobSpawns[index] -= dt;
        if (_waitingMobSpawns[index] > 0 || _wave.runtimeInfo().freePlaces() <= 0) continue;
        _wave.SpawnBots(_spawnRef, _spawnId, 1, true);
        _waitingMobSpawns.erase(_waitingMobSpawns.begin() + index);
    }
    _timeLeftBeforeSpawnNextStage -= dt;
    if (_timeLeftBeforeSpawnNextStage > 0) return;
    _timeLeftBeforeSpawnNextStage = static_cast<float>(_spawnRef->spawnRepeatPeriod);
    if (!CanBeginStage()) return;
    AddReleaseDelays(_waitingMobSpawns, *_spawnRef);
    _stagesSpawned++;
}

bool RepeatableSpawn::CanBeginStage() const {
    if (_spawnRef->limit > 0 && _stagesSpawned >= _spawnRef->limit) return false;
    return _wave.runtimeInfo().liveBotsInSpawn(_spawnId) + std::ssize(_waitingMobSpawns) < _spawnRef->spawnedLimit;
}

} // namespace Gameplay
