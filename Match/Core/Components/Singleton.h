#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Rooms.h"

FORWARD(Gameplay, AnalyticGameplayStats)
FORWARD(Gameplay::Cheats, CheatConfig)
FORWARD(Gameplay, FrametimeAnalyzer)
FORWARD(Gameplay, IAirStrikeVolume)
FORWARD(Gameplay, InitialBotStats)
FORWARD(Gameplay, LevelEnter)
FORWARD(Gameplay, LevelExit)
FORWARD(Gameplay::AI, NavMeshLinkInfo)
FORWARD(Gameplay, PlayerDamageStatistics)
FORWARD(Gameplay, SpawnPoint)
FORWARD(Gameplay, SpawnPointsCollection)
FORWARD(Kvd::Features::Gameplay::LevelGenerator, Tile)

// Components that exist once in a match.

namespace Gameplay::ECS::Components {

// The services themselves. The component around them has the same name, in the global namespace.
struct ServiceLocatorComponent;

// Marks the only entity of this context, which has all components below.
struct UniqueComponent {
    static constexpr bool IsUnique = true;
};

// The options that the match was started with.
struct GameplayOptionsComponent {
    std::shared_ptr<GameplayOptions> gameplayOptions;
};

// The run's state, which lasts from room to room.
struct RunDataComponent {
    std::shared_ptr<RunDataManager> runData;
};

struct FrameCounterComponent {
    int32_t currentFrameNumber = 0; // passes in this room
};

// Marks the first pass in this room.
struct ZeroFrameComponent {};

// Marks a paused match.
struct PausedComponent {};

struct AcquiredOneTimeDropComponent {
    Set<EntityRefId> values;
};

struct AirStrikeVolumeComponent {
    Map<String, Handle<IAirStrikeVolume>> volumes; // by name
};

struct AnalyticGameplayStatsComponent {
    std::shared_ptr<AnalyticGameplayStats> stats;
};

// Makes drops fly to the player.
struct AutoCollectDropComponent {};

struct BossEnrageSchedulerComponent {
    bool isTimerShown = false, isTimerStopped = false, isHardEnrageDamageDone = false;
    float showBossEnrageTimerSec = 0;   // left until the countdown is shown
    float bossEnrageTimerSec = 0;       // left of the countdown
    float bossEnrageDamageTimerSec = 0; // left from its end to the last hit
};

struct CheatsComponent {
    std::shared_ptr<CheatConfig> cheatConfig;
    int32_t spawnedBotsCount = 0; // counted while some are killed at once
};

// Marks that damage statistics are still being recorded.
struct DamageStatistics {};

struct DropTriggerWeightChangersComponent {
    Map<String, Decimal> changers; // by tag, shares that are added
};

// Time of day and weather.
struct EnvironmentModeComponent {
    EnvironmentMode mode{};
};

struct FrametimeAnalyzerComponent {
    std::shared_ptr<FrametimeAnalyzer> analyzer;
    bool started = false;
    int64_t memoryMax = 0;
};

struct GameplayFinishedComponent {};

struct LastBotStatsComponent {
    std::shared_ptr<InitialBotStats> stats;
    float health = 0;
};

struct LastDeathPositionComponent {
    Vector3 lastDeathPosition;
};

// The requested end of the room, and its reason.
struct MatchEndRequestedComponent {
    RoomEndReasonTypes roomEndReason{};
};

struct MatchStarted {
    bool startRequested = false, started = false;
};

// Values that abilities change.
struct MiscParamsComponent {
    float botSizeScale = 0;        // multiplier
    int32_t abilitiesToReturn = 0; // how many are offered
    AbilitySelectionMode abilitySelectionMode{};
    float recoilMultiplier = 0; // multiplier
    bool ammoOvertake = false;  // ammunition is taken when there is no room for it
};

struct MissionCompletedComponent {
    bool win = false;
};

struct NavMeshLinksComponent {
    List<std::shared_ptr<NavMeshLinkInfo>> navMeshLinks;
};

// The bots have not noticed the player yet.
struct PreWanderingStateComponent {};

// Marks that a purchase is running within the match.
struct PurchaseInProgressComponent {};

struct RoomItemsDropComponent {
    Ref<RoomItemsDropRef> roomItemsDropRef;
};

struct ScenarioCompletedComponent {};

// Marks a scenario that will complete in a moment.
struct ScenarioReadyToCompleteComponent {};

// A panel for developers.
struct StatsInfoComponent {
    Handle<PlayerDamageStatistics> playerDamageStatistics;
};

// The spawn points of a test room.
struct TestSpawnPointsComponent {
    List<Handle<SpawnPoint>> spawnPoints, staticSpawnPoints;
};

} // namespace Gameplay::ECS::Components

// The services that the match uses.
struct ServiceLocatorComponent {
    std::shared_ptr<Gameplay::ECS::Components::ServiceLocatorComponent> value;
};

namespace Kvd::Features::Gameplay::LevelGenerator::Components {

struct GeneratedLevelSeedComponent {
    int32_t seed = 0;
};

struct LevelDataComponent {
    List<List<Handle<Tile>>> tiles; // by column, then by row
    Vector2Int enterPositionTiles;  // in tiles
    Direction enterDirection{};
    Vector2Int exitPositionTiles; // in tiles
    Direction exitDirection{};
    Handle<LevelEnter> levelEnter;
    Handle<LevelExit> levelExit;
    String stepSFX; // of the hero on its floor; the usual one when it is empty
};

// Marks a level that was neither generated nor loaded from a snapshot.
struct ManuallyCreatedLevelComponent {};

struct SpawnPointsCollectionComponent {
    std::shared_ptr<SpawnPointsCollection> spawnPointsCollection;
};

} // namespace Kvd::Features::Gameplay::LevelGenerator::Components

namespace Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components {

struct PlayerDamageStatisticsDataComponent {
    float startTime = 0; // of the first damage; below 0 before
};

} // namespace Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components
