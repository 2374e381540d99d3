#include "Rooms/Director/Scenario.h"

#include "Bots/Spawning/SpawnBot.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ServiceLocator.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/SpawnPoints/SpawnPointsCollection.h"

namespace Gameplay {

namespace {

void PlaceBotsAtSpawnPoints(Contexts& contexts, const SpawnData& request, bool skipEmergence) {
    constexpr Vector3 aboveGround = {0, 0.2f, 0};
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    SpawnPointsCollection& points = *match.Get<SpawnPointsCollectionComponent>().spawnPointsCollection;
    for (const SpawnPoint* point : points.GetRandomPoints(request)) {
        const Vector3 shift = points.GetRandomShiftFromSpawnPosition(point->position(), request.AgentIndex);
        SpawnBot(contexts, {.botAssemblyRef = request.BotRef,
                               .spawnPosition = point->position() + shift + aboveGround,
                               .spawnScale = match.Get<MiscParamsComponent>().botSizeScale,
                               .playFX = true,
                               .skipEmergence = skipEmergence,
                               .waveId = request.WaveId,
                               .spawnId = request.SpawnId,
                               .shieldRef = request.SpawnRef->shieldRef,
                               .repeatable = request.Repeatable});
    }
}

} // namespace

Scenario::Scenario(
    Ref<BaseScenarioRef> scenario, Contexts& contexts, Vector3 start, Vector3 finish, const PlaceBots& placeBots)
    : _runtimeInfo(contexts.game, scenario,
          contexts.singleton.services().gameplayCommonRef->nonPlayerCharactersCountLimit, start, finish),
      _spawnersGroup(
          contexts.game.GetGroup<AllOf<CharacterComponent>, AnyOf<SpawnerComponent, SpawnSequenceComponent>>()),
      _activeCharacterGroup(contexts.game.GetGroup<AllOf<CharacterComponent, ActiveCharacterComponent>,
          NoneOf<DeadComponent, PlayerDeathReviveProcessComponent>>()) {
    int32_t nextSpawnId = 0;
    for (const Ref<WaveRef> wave : GetWaves(scenario))
        _waves.emplace_back(wave, static_cast<int32_t>(_waves.size()), _runtimeInfo, placeBots, nextSpawnId);
    LinkWaves();
    _completed = _waves.empty();
}

void Scenario::LinkWaves() {
    Map<Ref<SpawnRef>, const Spawn*> spawns;
    for (const Wave& wave : _waves)
        for (const Spawn& spawn : wave.spawns()) spawns.Add(spawn.spawnRef(), &spawn);
    for (Wave& wave : _waves) {
        const auto previous = std::ranges::find(_waves, wave.waveRef()->previousWave, &Wave::waveRef);
        if (previous != _waves.end()) wave.SetPreviousWave(&*previous);
        std::vector<const Spawn*> deadSpawns;
        for (const Ref<SpawnRef> spawn : wave.waveRef()->deadSpawns) deadSpawns.push_back(spawns.Get(spawn));
        wave.SetDeadSpawns(std::move(deadSpawns));
    }
}

void Scenario::Update(float dt) {
    if (_completed || _activeCharacterGroup.IsEmpty()) return;
    _runtimeInfo.Update();
    for (Wave& wave : _waves) wave.Update(dt);
    _completed = std::ranges::all_of(_waves, &Wave::CompletelySpawned) && _runtimeInfo.liveBotsTotal() == 0 &&
                 _spawnersGroup.IsEmpty();
}

void StartScenario(Contexts& contexts, Ref<BaseScenarioRef> scenario) {
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    const auto& level = match.Get<LevelDataComponent>();
    contexts.game.Replace<CurrentScenarioComponent>(std::make_shared<Scenario>(scenario, contexts,
        level.levelEnter->Object().transform.position(), level.levelExit->Object().transform.position(),
        std::bind_front(PlaceBotsAtSpawnPoints, std::ref(contexts))));
    if (GetPreWandering(scenario)) match.Set<PreWanderingStateComponent>(true);
}

} // namespace Gameplay
