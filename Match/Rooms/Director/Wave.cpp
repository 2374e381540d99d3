#include "Rooms/Director/Wave.h"

namespace Gameplay {

Wave::Wave(
    Ref<WaveRef> wave, int32_t waveId, ScenarioRuntimeInfo& runtimeInfo, PlaceBots placeBots, int32_t& nextSpawnId)
    : _waveRef(wave), _waveId(waveId), _runtimeInfo(runtimeInfo), _placeBots(std::move(placeBots)) {
    SpawnOwner& owner = *this;
    for (const Ref<SpawnRef> spawn : wave->spawns) {
        _spawns.emplace_back(spawn, nextSpawnId++, owner);
        _botsCount += spawn->count;
    }
    for (const Ref<SpawnRef> spawn : wave->repeatableSpawns)
        _repeatableSpawns.emplace_back(spawn, nextSpawnId++, owner);
}

void Wave::Update(float dt) {
    _lifeTime += dt;
    if (!_started) {
        _started = NeedToStart();
        if (_started) _startedTime = _lifeTime;
        return;
    }
    for (Spawn& spawn : _spawns) spawn.Update(dt);
    _completelySpawned = std::ranges::all_of(_spawns, &Spawn::CompletelySpawned);
    if (AllMobsInWaveWereSpawnedAndDead()) return;
    for (RepeatableSpawn& spawn : _repeatableSpawns) spawn.Update(dt);
}

int32_t Wave::GetDeathEnemiesPercentage() const {
    if (_botsCount == 0) return 0;
    return static_cast<int32_t>((_botsSpawned - mobsLive()) * 100.f / _botsCount + 0.5f);
}

void Wave::SpawnBots(Ref<SpawnRef> spawn, int32_t spawnId, int32_t count, bool repeatable) {
    const SpawnData request(_runtimeInfo.scenarioRef(), spawn, count, _waveId, spawnId, repeatable);
    if (!repeatable) _botsSpawned += count;
    _runtimeInfo.Spawned(_waveId, spawnId, count);
    const bool standsFromTheStart = !repeatable && _waveRef->timeAfterRoomStart == 0 && !_waveRef->previousWave &&
                                    spawn->spawnDelay == 0 && spawn->spawnPeriod == 0;
    _placeBots(request, standsFromTheStart);
}

bool Wave::NeedToStart() const {
    const std::optional<bool> conditions[] = {EnoughTimePassedFromLevelStart(), EnoughTimePassedFromPreviousWave(),
        DeathPercentageReachedFromPreviousWave(), DistancePercentageReached(), SpawnsAreDead()};
    switch (_waveRef->op) {
    case WaveStartConditionOp::OR: return std::ranges::count(conditions, std::optional(true)) > 0;
    case WaveStartConditionOp::AND: return std::ranges::count(conditions, std::optional(false)) == 0;
    }
    throw ArgumentOutOfRangeException("op");
}

std::optional<bool> Wave::EnoughTimePassedFromLevelStart() const {
    if (_waveRef->timeAfterRoomStart < 0) return std::nullopt;
    return _waveRef->timeAfterRoomStart <= _lifeTime;
}

bool Wave::EnoughTimePassedFromPreviousWave() const {
    return !_previousWave || _waveRef->timeAfterPrevWaveStart <= _lifeTime - _previousWave->_startedTime;
}

bool Wave::DeathPercentageReachedFromPreviousWave() const {
    return !_previousWave || _previousWave->GetDeathEnemiesPercentage() >= std::trunc(_waveRef->deadEnemiesPercentage);
}

std::optional<bool> Wave::DistancePercentageReached() const {
    if (_waveRef->distancePercentage == 0) return std::nullopt;
    return _runtimeInfo.distancePercentage() >= _waveRef->distancePercentage;
}

std::optional<bool> Wave::SpawnsAreDead() const {
    if (_deadSpawns.empty()) return std::nullopt;
    return std::ranges::all_of(_deadSpawns,
        [](const Spawn* spawn) { return spawn->mobsSpawned() >= spawn->mobsTotal() && spawn->mobsLive() == 0; });
}

} // namespace Gameplay
