#include "Combat/Projectiles/AirStrikeVolume.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Cutscenes/Tutorial/TutorialCutScenesView.h"
#include "Cutscenes/Tutorial/TutorialStage.h"
#include "Diagnostics/Log.h"
#include "Hero/Player.h"
#include "Records/GameplayConfig.h"
#include "Records/Maps.h"
#include "Records/Rooms.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Scene/Application.h"

namespace Gameplay::ECS::Systems {

namespace {

// Creates what a room has from its start: the player, and the components that list parts of the scene.
class SceneLoadedSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<EnvironmentModeComponent>()) return; // systems that run without a scene
        _contexts.game.Set<ElementActivitiesComponent>(
            Map<ElementType, int32_t>{{ElementType::Minimap, 0}, {ElementType::OverheadDisplay, 0}});
        const GameEntity player = SpawnPlayerAtEntrance();
        match.Get<AnalyticGameplayStatsComponent>().stats->SetInitialAmmoStates(GetAmmoByType(_contexts.game, player));

        const RunDataManager& run = _contexts.singleton.runData();
        match.Get<AnalyticGameplayStatsComponent>().stats->currentWeapon =
            run.weaponStates[run.selectedWeapon].weaponRef;
        if (run.room()->timeLimit > 0) _contexts.game.Set<MissionTimerComponent>(run.room()->timeLimit);
        if (run.gameplayType == GameplayType::HordeEvent && run.roomIndex > 0) player.Add<HordePointsComponent>();
        CollectAirStrikeVolumes(match);
        CollectMapMarkers();
        if (run.part == GameplayState::Part::Tutorial) CreateTutorialState();
        if (run.part == GameplayState::Part::Test && run.map()->mapOptions == MapOptions::Test)
            CollectTestSpawnPoints(match);
    }

private:
    GameEntity SpawnPlayerAtEntrance() const {
        const auto entrances = Application::Get().FindComponents<LevelEnter>();
        if (entrances.empty()) return SpawnPlayer(_contexts, {}, 0);
        const Transform& entrance = entrances.front()->Object().transform;
        return SpawnPlayer(_contexts, entrance.position(), entrance.rotation().EulerAngles().y);
    }

    void CollectMapMarkers() const {
        Map<String, Handle<MapMarker>> markers;
        for (MapMarker* marker : Application::Get().FindComponents<MapMarker>())
            if (!markers.Find(marker->Object().name)) markers.Add(marker->Object().name, marker);
        _contexts.game.Set<MapMarkersComponent>(std::move(markers));
    }

    void CreateTutorialState() const {
        const auto views = Application::Get().FindComponents<ITutorialCutScenesView>();
        if (views.empty()) throw InvalidDataException("Cannot find object of type TutorialCutScenesView");
        _contexts.game.Set<TutorialComponent>(TutorialComponent{.cutScenesView = views.front()});
    }

    static void CollectAirStrikeVolumes(SingletonEntity match) {
        for (auto* volume : Application::Get().FindComponents<AirStrikeVolume>()) {
            if (!match.Has<AirStrikeVolumeComponent>()) match.Add<AirStrikeVolumeComponent>();
            match.Get<AirStrikeVolumeComponent>().volumes.Set(volume->Object().name, volume);
        }
    }

    static void CollectTestSpawnPoints(SingletonEntity match) {
        const auto found = Application::Get().FindComponents<TestSpawnPoints>();
        if (found.empty())
            return LOG_AS(SceneLoadedSystem, Error, "There are no spawn points found on scene for Test mode");
        match.Add<TestSpawnPointsComponent>(found[0]->spawnPoints.Clone(), found[0]->staticSpawnPoints.Clone());
    }
};
const MatchSystem<SceneLoadedSystem> sceneLoadedSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
