#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay::AI::LocalAvoidance, BoidsAgent)
FORWARD(Gameplay, BotMindAgent)
FORWARD(Gameplay, DodgeData)
FORWARD(Gameplay::Helpers, ILaunchData)
FORWARD(Gameplay::AI, IMind)
FORWARD(Gameplay, InitialBotStats)
FORWARD(Gameplay, LaserMagnitude)
FORWARD(Gameplay::AI::NodePathfinder, PathAgent)
FORWARD(Gameplay, PveBotNavigation)

// Components of bots: spawning, minds, targets and actions.

namespace Gameplay::ECS::Components {

struct BotComponent {
    std::shared_ptr<PveBotConfiguration> config;
    String prefabName; // template of its view
};

struct PveBotCharacterComponent {
    BotType pveBotType{};
};

// Marks a bot that stands still and does nothing.
struct StaticBotComponent {};

struct FlyingCharacterComponent {};
struct BossCharacterComponent {};

// The boss that summoned this bot.
struct ParentBossCharacterComponent {
    EntityId parentEntityCharacterId;
};

struct BotSpawnDataComponent {
    int32_t waveId = 0, spawnId = 0;
    Ref<ElementalShieldRef> shieldRef;
    bool repeatable = false; // doesn't count for the wave
};

// Marks a bot that is still emerging from the ground.
struct EmergingComponent {};

// A character that summons bots.
struct SpawnerComponent {
    Ref<SpawnParamsRef> spawnParamsRef;
    float cooldown = 0; // between two summons
    float delay = 0;    // from the animation's start to the summon
    bool animationStarted = false;
    float delayTimer = 0;      // time left until the next summon
    float fullSpawnWeight = 0; // of all bots that it can choose from
    int32_t botsPerSpawn = 0, spawnedCount = 0;
    bool spawnAllOnDeath = false, spawnsLimitReached = false, spawnStopped = false;
};

struct SpawnedBotIdsComponent {
    List<EntityId> spawnedBotIds;
};

struct SpawnPointComponent {
    Handle<SceneObject> spawnPoint;
};

// Bots that a boss lets out one by one.
struct SpawnSequenceComponent {
    int32_t spawnedCount = 0;
    Ref<SpawnParamsRef> spawnParamsRef;
    Vector3 spawnPosition;
    Quaternion spawnRotation;
};

// A killed bot that will respawn.
struct RespawnBotComponent {
    Ref<BotAssemblyRef> botAssemblyRef;
    Vector3 spawnPosition;
    Quaternion spawnRotation;
    String prefabName;
    EntityId originEntityCharacterId;
};

struct ResurrectedBotComponent {};

struct BotMindComponent {
    std::shared_ptr<IMind> mind;
};

// The behaviour tree agent of a bot.
struct BotMindAgentComponent {
    Handle<BotMindAgent> botMindAgent;
    Handle<BehaviourTreeOwner> behaviourTreeOwner;
};

struct BotMindDisabledComponent {};

// The bot ignores its target, because the player is invisible.
struct IgnoringTargetComponent {};

// What the bot knows of its target.
struct BotTargetComponent {
    EntityId targetId;
    Vector3 moveSensorPosition;   // where it goes
    Vector3 attackSensorPosition; // where it shoots
    Vector3 realPosition;
    float nextMoveSensorCheckDelay = 0;
    std::optional<float> nextAttackSensorCheckDelay;
    bool targetIsDashing = false;
};

struct BotFiringControlComponent {
    float timestampLastShot = 0; // -1 for never
    bool isFiring = false, visibilityCheckPassed = false, straightVisibilityCheckPassed = false,
         visibilityAngleCheckPassed = false;
    float visibilityAngle = 0;
    std::shared_ptr<ILaunchData> spitLaunchData;
};

// A special action that replaces the bot's usual attacks.
struct BotSpecialActionComponent {
    Ref<BotSpecialActionRef> specialActionRef;
};

struct WanderingStateComponent {
    bool isWandering = false, chaseAfterDamaged = false, attackStarted = false;
};

struct DodgingComponent {
    Vector3 startPos, sidewaysDir, forwardDir;
    float timePassed = 0;
    std::shared_ptr<DodgeData> dodgeData;
    Ref<DodgeParamsRef> dodgeParamsRef;
};

struct LastDodgeTimeComponent {
    float timeStart = 0;
};

struct BoidsAgentComponent {
    Handle<BoidsAgent> agent;
    Handle<PveBotNavigation> pveBotNavigation;
};

struct PathAgentComponent {
    Handle<PathAgent> pathAgent;
};

// The movement that the mind requested in this step.
struct BotCachedMoveParametersComponent {
    Vector3 moveDirection;
};

// The movement and look direction that the mind requested in this step.
struct BotCachedMoveLookParametersComponent {
    Vector3 lookDirection;
};

// A position that the mind sets directly, as during a jump.
struct BotCachedSetPositionParametersComponent {
    Vector3 position;
};

// A turn that needs its animation.
struct DesiredBotRotationComponent {
    float yRotation = 0, turnSpeed = 0;
};

struct RotationProhibitedComponent {};

// The Timer that runs until the bot may attack again.
struct BotAttackTimer {
    EntityId timerId;
};

struct BotCooldownTimer {
    EntityId timerId;
};

struct BotEnrangedTimer {
    EntityId timerId;
};

struct BotInvulnerabilityTimer {
    EntityId timerId;
};

struct BotJumpCooldownTimer {
    EntityId timerId;
};

// A delay before shooting. Restarting it can only extend it.
struct BotShootDelayTimer {
    EntityId timerId;
};

// The bot gets enraged when it is hurt enough.
struct RageControlComponent {
    Ref<RageParamsRef> rageParamsRef;
};

struct EnragedComponent {};

struct RegenHealthComponent {
    float rageHPRegenStrength = 0; // fraction of the maximum in each step
    float rageHPRegenInterval = 0, nextRegenTime = 0;
};

// Marks a bot that another bot is buffing.
struct BuffedBotComponent {
    EntityId bufferCharacterId;
    bool isBuffApplied = false, toBeRemoved = false;
    List<Ref<ModifierRef>> modifiers;
    List<EntityId> activeModifiersEntityIds;
    String fxName;
};

// Marks a bot that a buffing bot has chosen as its target.
struct ToBeBuffedBotComponent {
    EntityId bufferCharacterId;
};

struct BufferBotTargetingComponent {
    String fxName;
    EntityId fxEntityId;
};

struct AutoExplodeOnDeathComponent {
    float radius = 0;
    Ref<DamageRef> damageRef;
    float delayBeforeAttack = 0;
    String fxName;
    String explosionCameraShakeFX; // name of the shake
    Ref<DamageZoneRef> damageZoneAttackZoneRef;
    bool dontExplodeOnHeadshot = false;
    String attackId;
};

struct DeathExplodingComponent {
    bool autoStarted = false; // by its own attack, not by its death
};

struct BotCurrentLookComponent {
    Vector3 aimDirection;
};

struct BotHidingComponent {};
struct BotImmortalComponent {};

struct BotReplaceTimeComponent {
    float time = 0;
};

struct BotShootingProhibited {};

struct EnemyStatsComponent {
    std::shared_ptr<InitialBotStats> stats;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::LaserView::Components {

struct LaserLineComponent {
    LaserMode mode{};
    bool isVisible = false, isFlareVisible = false;
    Vector3 posA, posB;
    Vector3 cameraViewPortPos; // of the flare
};

struct LaserMagnitudeComponent {
    Handle<LaserMagnitude> magnitude;
};

} // namespace Kvd::Features::Gameplay::LaserView::Components
