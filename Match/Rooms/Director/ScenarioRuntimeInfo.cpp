#include "Rooms/Director/ScenarioRuntimeInfo.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Rooms/Director/ScenarioRefExtensions.h"

namespace Gameplay {

ScenarioRuntimeInfo::ScenarioRuntimeInfo(
    GameContext& game, Ref<BaseScenarioRef> scenario, int32_t botsLimit, Vector3 start, Vector3 finish)
    : _game(game), _scenarioRef(scenario),
      _botsGroup(game.GetGroup<AllOf<BotSpawnDataComponent>, NoneOf<DeadComponent>>()), _botsLimit(botsLimit),
      _startPos(start), _finishPos(finish), _waves(GetWaves(scenario).Count()) {
    for (const Ref<WaveRef> wave : GetWaves(scenario))
        _spawns.resize(_spawns.size() + wave->spawns.Count() + wave->repeatableSpawns.Count());
}

void ScenarioRuntimeInfo::Update() {
    CollectWavesAndSpawns();
    UpdateDistancePercentage();
}

void ScenarioRuntimeInfo::Spawned(int32_t waveId, int32_t spawnId, int32_t count) {
    _liveBotsTotal += count;
    _waves.at(waveId) += count;
    _spawns.at(spawnId) += count;
}

// Bots from other sources may carry ids that this scenario lacks; they count only in the total.
void ScenarioRuntimeInfo::CollectWavesAndSpawns() {
    const auto count = [](std::vector<int32_t>& counters, int32_t id) {
        if (id >= 0 && id < std::ssize(counters)) counters[id]++;
    };
    _liveBotsTotal = _botsGroup.Count();
    std::ranges::fill(_waves, 0);
    std::ranges::fill(_spawns, 0);
    for (const GameEntity bot : _botsGroup) {
        const auto& origin = bot.Get<BotSpawnDataComponent>();
        count(_spawns, origin.spawnId);
        if (!origin.repeatable) count(_waves, origin.waveId);
    }
}

void ScenarioRuntimeInfo::UpdateDistancePercentage() {
    const GameEntity hero = GetActiveCharacter(_game);
    const Vector3 toFinish = _finishPos - _startPos;
    if (!hero)
        _distancePercentage = 0;
    else if (toFinish == Vector3{})
        _distancePercentage = 100;
    else
        _distancePercentage = Dot(GetPosition(hero) - _startPos, toFinish) / Dot(toFinish, toFinish) * 100;
}

} // namespace Gameplay
