/*
 * Declares the context that holds the match's global state, and the component types that belong to
 * it. Four lists are joined: those of the general, level generator and damage statistics
 * namespaces, and one with the global ServiceLocatorComponent. Services, run data and options are
 * reached through accessors, while the id factory, the pause holders and the damage logs are plain
 * fields of the context.
 */
#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using SingletonComponents = ComponentList<struct AcquiredOneTimeDropComponent, struct AirStrikeVolumeComponent,
    struct AnalyticGameplayStatsComponent, struct AutoCollectDropComponent, struct BossEnrageSchedulerComponent,
    struct CheatsComponent, struct DamageStatistics, struct DropTriggerWeightChangersComponent,
    struct EnvironmentModeComponent, struct FrameCounterComponent, struct FrametimeAnalyzerComponent,
    struct GameplayFinishedComponent, struct GameplayOptionsComponent, struct LastBotStatsComponent,
    struct LastDeathPositionComponent, struct MatchEndRequestedComponent, struct MatchStarted,
    struct MiscParamsComponent, struct MissionCompletedComponent, struct NavMeshLinksComponent, struct PausedComponent,
    struct PositionComponent, struct PreWanderingStateComponent, struct PurchaseInProgressComponent,
    struct RoomItemsDropComponent, struct RunDataComponent, struct ScenarioCompletedComponent,
    struct ScenarioReadyToCompleteComponent, struct StatsInfoComponent, struct TestSpawnPointsComponent,
    struct ToDeleteComponent, struct ToDeleteInFixedUpdateComponent, struct ToDeleteInUpdateComponent,
    struct TransformComponent, struct UniqueComponent, struct ZeroFrameComponent>;

} // namespace Gameplay::ECS::Components

// The component in the joined list below. Its value leads to the struct of the same name in
// Gameplay::ECS::Components, so the leading :: is needed to name this one there.
struct ServiceLocatorComponent;
namespace Gameplay::ECS::Components {
// Holds the services themselves and is what services() returns; it isn't in the component lists.
struct ServiceLocatorComponent;
}
namespace Kvd::DamageLogRecorder {
// A declaration is enough for the shared pointers below; code that looks inside a log needs the
// full definition.
struct DamageEventLog;
}

namespace Kvd::Features::Gameplay::LevelGenerator::Components {

using SingletonComponents = ComponentList<struct GeneratedLevelSeedComponent, struct LevelDataComponent,
    struct ManuallyCreatedLevelComponent, struct SpawnPointsCollectionComponent>;

} // namespace Kvd::Features::Gameplay::LevelGenerator::Components

namespace Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components {

using SingletonComponents = ComponentList<struct PlayerDamageStatisticsDataComponent>;

} // namespace Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components

// The match's global components, all on one entity.
struct SingletonContext : EntityContext<SingletonContext> {
    static constexpr std::string_view Name = "Singleton";
    using Components =
        JoinedList<Gameplay::ECS::Components::SingletonComponents, ComponentList<::ServiceLocatorComponent>,
            Kvd::Features::Gameplay::LevelGenerator::Components::SingletonComponents,
            Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components::SingletonComponents>;

    // Returns the only entity of this context.
    EntityOf<SingletonContext> uniqueEntity();
    // Short cuts to its ServiceLocator and other components.
    Gameplay::ECS::Components::ServiceLocatorComponent& services();
    // What its RunData and its GameplayOptions hold.
    RunDataManager& runData();
    const GameplayOptions& options();

    std::shared_ptr<EntityIdFactory> entityIdFactory;
    // Holders are told apart by address, so one that is added twice is in the set once. The
    // pointers own nothing: a holder has to be removed before it is destroyed, or its stale
    // address stays behind.
    Engine::Set<const void*> pauseHolders; // see HoldPause
    // The optional log of all damage, and the previous log for comparison.
    std::shared_ptr<Kvd::DamageLogRecorder::DamageEventLog> currentEventLog, lastEventLog;
};
using SingletonEntity = EntityOf<SingletonContext>;
using SingletonGroup = EntityGroup<SingletonContext>;
