#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, AnalyticGameplayStats)
FORWARD(Gameplay::Cheats, CheatConfig)
FORWARD(Gameplay, DamageInfo)
FORWARD(Gameplay, EnemyInfo)
FORWARD(Gameplay, FrametimeAnalyzer)
FORWARD(Gameplay::Cheats, GameplayDebugHelpers)
FORWARD(Gameplay, IAirStrikeVolume)
FORWARD(Gameplay, IDropCountersInfoView)
FORWARD(Gameplay, InitialBotStats)
FORWARD(Gameplay, LevelEnter)
FORWARD(Gameplay, LevelExit)
FORWARD(Gameplay::AI, NavMeshLinkInfo)
FORWARD(Gameplay, PlayerDamageStatistics)
FORWARD(Gameplay, SpawnPoint)
FORWARD(Gameplay, SpawnPointsCollection)
FORWARD(Kvd::Features::Gameplay::LevelGenerator, Tile)
FORWARD(Gameplay, WeaponInfo)

// What a match has once.

namespace Gameplay::ECS::Components {

// The services themselves. The component around them has the same name, in the global namespace.
struct ServiceLocatorComponent;

// The one entity of this context. It has everything below.
struct UniqueComponent {
    static constexpr bool IsUnique = true;
};

// What the match was started with.
struct GameplayOptionsComponent {
    std::shared_ptr<GameplayOptions> gameplayOptions;
};

// What lasts from room to room.
struct RunDataComponent {
    std::shared_ptr<RunDataManager> runData;
};

struct FrameCounterComponent {
    int32_t currentFrameNumber = 0; // passes in this room
};

// The first pass in this room.
struct ZeroFrameComponent {};

// The match stands still.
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

// Drops come to the player.
struct AutoCollectDropComponent {};

struct BossEnrageSchedulerComponent {
    bool isTimerShown = false, isTimerStopped = false, isHardEnrageDamageDone = false;
    float showBossEnrageTimerSec = 0;   // left until the countdown is shown
    float bossEnrageTimerSec = 0;       // left of the countdown
    float bossEnrageDamageTimerSec = 0; // left from its end to the last hit
};

struct CheatsComponent {
    std::shared_ptr<CheatConfig> cheatConfig;
    std::shared_ptr<GameplayDebugHelpers> gameplayDebugHelpers;
    int32_t spawnedBotsCount = 0; // counts those that are killed at once
};

// Still counted.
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

// The room ends, for this reason.
struct MatchEndRequestedComponent {
    RoomEndReasonTypes roomEndReason{};
};

struct MatchStarted {
    bool startRequested = false, started = false;
};

// Figures that abilities change.
struct MiscParamsComponent {
    float botSizeScale = 0;        // factor
    int32_t abilitiesToReturn = 0; // how many are offered
    AbilitySelectionMode abilitySelectionMode{};
    float recoilMultiplier = 0; // factor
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

// In the store, from within the match.
struct PurchaseInProgressComponent {};

struct RoomItemsDropComponent {
    Ref<RoomItemsDropRef> roomItemsDropRef;
};

struct ScenarioCompletedComponent {};

// Follows in a moment.
struct ScenarioReadyToCompleteComponent {};

// Panels for developers.
struct StatsInfoComponent {
    Handle<WeaponInfo> weaponInfo;
    Handle<EnemyInfo> enemyInfo;
    Handle<DamageInfo> damageInfo;
    Handle<PlayerDamageStatistics> playerDamageStatistics;
    Handle<IDropCountersInfoView> dropCountersInfoView;
};

// Of a room for tests.
struct TestSpawnPointsComponent {
    List<Handle<SpawnPoint>> spawnPoints, staticSpawnPoints;
};

} // namespace Gameplay::ECS::Components

// What the match needs of the world around it.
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
};

// Neither generated nor loaded from a snapshot.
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
