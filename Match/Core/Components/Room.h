#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"

FORWARD(Kvd::Features::Gameplay::Hazards::Runtime::Presentation, ExplosiveBarrelView)
FORWARD(Gameplay, IInteractiveObjectView)
FORWARD(Gameplay, IScenario)
FORWARD(Gameplay, MapMarker)
FORWARD(Gameplay::AI::NodePathfinder, NodePathfinder)
FORWARD(Gameplay, PathNode)

// The clock of the match, the level and the things in it.

namespace Gameplay::ECS::Components {

// The clock of the match. It stands still in a pause.
struct TimeComponent {
    static constexpr bool IsUnique = true;

    int32_t frame = 0;
    float time = 0, deltaTime = 0, realtimeSinceStartup = 0;
};

// The entity that stops the time in a pause.
struct PauseProcessingComponent {
    static constexpr bool IsUnique = true;
};

struct MissionTimerComponent {
    static constexpr bool IsUnique = true;

    float time = 0; // time left
};

struct MapMarkersComponent {
    static constexpr bool IsUnique = true;

    Map<String, Handle<MapMarker>> mapMarkers; // by name
};

struct NodesPathfinderComponent {
    static constexpr bool IsUnique = true;

    Handle<NodePathfinder> pathfinder;
    List<std::shared_ptr<PathNode>> occupiedNodes; // by flying bots
};

struct InteractiveObjectComponent {
    Ref<InteractiveObjectRef> interactiveObjectRef;
    Handle<IInteractiveObjectView> interactiveObjectView;
    InteractiveObjectState state{};
    bool autoInteract = false; // used by coming near
    bool isVIP = false;        // needs a subscription
};

// Marks the interactive object that the player can use now.
struct CurrentInteractiveObjectComponent {};

// Marks an object that must be used before the room is complete.
struct MandatoryInteractiveObjectComponent {};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::TimeScaling::Components {

// The engine's current time scale.
struct CurrentTimeScalingComponent {
    static constexpr bool IsUnique = true;

    float timeScale = 0;
};

// A request for a time scale; the smallest one applies.
struct TimeScalingComponent {
    float timeScale = 0;
};

} // namespace Kvd::Features::Gameplay::TimeScaling::Components

namespace Kvd::Features::Gameplay::Director::Components {

struct CurrentScenarioComponent {
    static constexpr bool IsUnique = true;

    std::shared_ptr<IScenario> scenario; // none when it is complete
};

struct LevelCompletedComponent {
    static constexpr bool IsUnique = true;
};

} // namespace Kvd::Features::Gameplay::Director::Components

namespace Kvd::Features::Gameplay::Hazards::Runtime::Components {

struct ExplosiveBarrelComponent {
    Ref<ExplosiveBarrelRef> explosiveBarrelRef;
    Handle<ExplosiveBarrelView> explosiveBarrel;
    ExplosiveBarrelState state{};
    float nextStateTime = 0; // when it explodes or vanishes
};

// Chain lightning never jumps to this character.
struct IgnoreChainLightningComponent {};

// Keeps this character's telegraph zones after its death.
struct IgnoreDeadForTelegraph {};

// Keeps this character's death from being counted as a kill.
struct IgnoreKillCounterComponent {};

// Keeps this character's death from triggering vampiric healing.
struct IgnoreVampiricComponent {};

} // namespace Kvd::Features::Gameplay::Hazards::Runtime::Components

namespace Kvd::Features::Gameplay::Telegraphing::Components {

// A zone on the ground that warns of an attack.
struct TelegraphZoneComponent {
    String prefabPath;
    EntityId ownerCharacterId;
    bool updateByOwnerPosition = false;
    bool isOwnBlow = false; // comes later when the owner is slowed, and not at all when he is stunned
    float startTime = 0, duration = 0;
};

struct TelegraphZoneLifetimeComponent {
    float normalizedLifetime = 0; // 0 to 1
};

struct TelegraphZoneCircleComponent {
    float radius = 0;
};

struct TelegraphZoneSectorComponent {
    float minRadius = 0, maxRadius = 0;
    float angle = 0; // of the opening
};

} // namespace Kvd::Features::Gameplay::Telegraphing::Components

namespace Kvd::Features::Gameplay::KeyboardCheats::Components {

// Not used by the game.
struct GameplayKeyboardCheatComponent {};

} // namespace Kvd::Features::Gameplay::KeyboardCheats::Components
