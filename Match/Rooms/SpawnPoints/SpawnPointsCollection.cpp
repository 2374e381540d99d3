#include "Rooms/SpawnPoints/SpawnPointsCollection.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/NavMeshInfo.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Navigation/Navigation.h"
#include "Render/Camera.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/SpawnPoints/SpawnPointSearch.h"
#include "Scene/Application.h"
#include "Types/Random.h"

namespace Gameplay {

using Common::NavMeshInfo;

SpawnPointsCollection::SpawnPointsCollection(Contexts& contexts, Ref<ScenarioCommonConfigRef> config)
    : _contexts(contexts), _config(*config),
      _botsGroup(contexts.game.GetGroup<AllOf<CharacterComponent>, AnyOf<BotComponent, ExplosiveBarrelComponent>,
          NoneOf<DeadComponent>>()) {
    CollectPredefinedZones();
    for (SpawnPoint* point : Application::Get().FindComponents<SpawnPoint>()) _spawnPoints.emplace_back(point);
    for (int32_t agent = 0; agent < std::ssize(NavMeshInfo::AreaMasks); agent++) MarkUnreachablePoints(agent);
    RemoveUnreachableSpawnPoints();
}

const LevelDataComponent& SpawnPointsCollection::Level() const {
    return _contexts.singleton.uniqueEntity().Get<LevelDataComponent>();
}

void SpawnPointsCollection::CollectPredefinedZones() {
    List<String> duplicates;
    for (SpawnZonePredefined* zone : Application::Get().FindComponents<SpawnZonePredefined>()) {
        const String& name = zone->Object().name;
        if (_predefinedZones.Find(name) && !duplicates.Contains(name)) duplicates.Add(name);
        _predefinedZones.Set(name, zone);
    }
    if (!duplicates.IsEmpty())
        throw Exception("Scene " + Application::Get().ActiveScene().name +
                        ": found more than one SpawnZonePredefined with name(s): " + String::Join(", ", duplicates));
}

void SpawnPointsCollection::MarkUnreachablePoints(int32_t agentIndex) {
    const int32_t areaMask = NavMeshInfo::AreaMasks[agentIndex];
    const bool needsSmallerAgent = agentIndex >= 1 && agentIndex <= NavMeshInfo::MAX_INDEX_FOR_REACHABLE_CHECK;
    const bool needsPath = agentIndex == 0 || !_contexts.singleton.uniqueEntity().Has<ManuallyCreatedLevelComponent>();
    const auto isReachable = [&](const SpawnPoint& point) {
        if (!point._requireNavmeshPath) return true;
        if (needsSmallerAgent && !point.IsReachable(agentIndex - 1)) return false;
        const std::optional<Vector3> ground = Navigation::Sample(point.position(), MinDistanceToNavMesh, areaMask);
        const auto leadsTo = [&](const Component& marker) {
            return Navigation::FindPath(*ground, marker.Object().transform.position(), areaMask).IsComplete();
        };
        return ground && (!needsPath || leadsTo(*Level().levelEnter) || leadsTo(*Level().levelExit));
    };
    for (const Handle<SpawnPoint>& point : _spawnPoints) point->SetReachable(isReachable(*point), agentIndex);
}

void SpawnPointsCollection::RemoveUnreachableSpawnPoints() {
    for (const Handle<SpawnPoint>& point : _spawnPoints)
        if (point->Unreachable()) point->Object().activeSelf(false);
    std::erase_if(_spawnPoints, [](const Handle<SpawnPoint>& point) { return point->Unreachable(); });
}

void SpawnPointsCollection::UpdateDeathZones() {
    for (const Handle<SpawnPoint>& point : _spawnPoints) {
        bool isNear = Distance(point->position(), _playerPosition) < _config.spawnDeathZonePlayerR;
        for (const GameEntity bot : _botsGroup)
            isNear |= Distance(point->position(), GetPosition(bot)) < _config.spawnDeathZoneMobR;
        point->SetInDeathZone(isNear);
    }
}

std::vector<const ISpawnZone*> SpawnPointsCollection::GetPredefinedZones(const SpawnRef& spawn) const {
    std::vector<const ISpawnZone*> zones;
    for (const String& name : spawn.GetSpawnZoneNames()) {
        const Handle<SpawnZonePredefined>* zone = _predefinedZones.Find(name);
        if (!zone)
            throw Exception(
                Format("Cannot find predefined zone name = {0} required by SpawnRef.id = {1}", name, spawn.id));
        zones.push_back(&**zone);
    }
    return zones;
}

std::vector<SpawnPoint*> SpawnPointsCollection::GetRandomPoints(const SpawnData& request) {
    const GameEntity hero = GetActiveCharacter(_contexts.game);
    if (hero.Has<TransformComponent>()) {
        _playerPosition = GetPosition(hero);
        _playerYaw = hero.Get<TransformComponent>().transform->transform.rotation().EulerAngles().y;
    }
    UpdateDeathZones();

    std::vector<SpawnPoint*> candidates;
    for (const Handle<SpawnPoint>& point : _spawnPoints) candidates.push_back(&*point);
    SpawnPointSearch search(request, std::move(candidates), _config,
        hero.Has<CameraComponent>() ? hero.Get<CameraComponent>().camera.Get() : nullptr);
    const SpawnRef& spawn = *request.SpawnRef;
    const LevelDataComponent& level = Level();
    switch (spawn.spawnType) {
    case SpawnType::Player: search.SearchAtPlayer(_playerPosition, _playerYaw); break;
    case SpawnType::Side:
    case SpawnType::SideCenter: search.SearchOnSide(level, _playerPosition); break;
    case SpawnType::Enter:
        search.SearchInZone(GetTileEdgeBounds(level.enterPositionTiles, level.enterDirection,
                                {_config.enterZoneWidth, _config.enterZoneLength, _config.enterZoneHeight}),
            spawn.visibility);
        break;
    case SpawnType::Exit:
        search.SearchInZone(GetTileEdgeBounds(level.exitPositionTiles, level.exitDirection,
                                {_config.exitZoneWidth, _config.exitZoneLength, _config.exitZoneHeight}),
            spawn.visibility);
        break;
    case SpawnType::Predefined: search.SearchInPredefined(GetPredefinedZones(spawn)); break;
    default: throw ArgumentOutOfRangeException("spawnType");
    }

    const auto found = static_cast<int32_t>(search.Found().size());
    if (found < request.BotsToSpawn)
        LOG(Warn, "Got [{0}/{1}] points to spawn with Visibility = {2}", found, request.BotsToSpawn,
            GetVisibilityName(spawn));
    for (SpawnPoint* point : search.Found()) point->SetBusy();
    return search.Found();
}

Vector3 SpawnPointsCollection::GetRandomShiftFromSpawnPosition(Vector3 position, int32_t agentIndex) const {
    for (int32_t tries = 0; tries < _config.spawnRandomTries; tries++) {
        const Vector2 flat = Random::InsideUnitCircle() * _config.spawnRandomR;
        const Vector3 offset = {flat.x, 0, flat.y};
        if (Navigation::Sample(position + offset, MinDistanceToNavMesh, NavMeshInfo::AreaMasks[agentIndex]))
            return offset;
    }
    return {};
}

void AddSpawnPointsCollection(Contexts& contexts) {
    const auto config = contexts.singleton.services().reference->Get<ScenarioCommonConfigRef>(
        EntityRefId{SpawnPointsCollection::ScenarioCommonConfigId});
    contexts.singleton.uniqueEntity().Add<SpawnPointsCollectionComponent>(
        std::make_shared<SpawnPointsCollection>(contexts, config));
}

} // namespace Gameplay
