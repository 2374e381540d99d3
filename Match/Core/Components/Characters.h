#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, CharacterControllerCollisionDetector)
FORWARD(Gameplay, CharacterControllerFixer)
FORWARD(Gameplay, CharacterEntityController)
FORWARD(Gameplay, CharacterSlideOff)
FORWARD(Gameplay, ICharacterConfiguration)

// What the player's character and the bots have in common: health, movement, and what slows them down.

namespace Gameplay::ECS::Components {

// Players, bots, and what can be shot like them.
struct CharacterComponent {};

// The one that the player controls.
struct ActiveCharacterComponent {};

// Hostile to the player; also what such a character launches.
struct EnemyComponent {};

struct CharacterConfigComponent {
    std::shared_ptr<ICharacterConfiguration> config;
};

struct HealthComponent {
    float health = 0, maxHealth = 0;
    float baseMaxHealth = 0; // before buffs
};

struct ArmorComponent {
    float armor = 0, maxArmor = 0;
};

struct EnergyComponent {
    float energy = 0, maxEnergy = 0;
};

// What a character wants to do in this frame.
struct CommandInputComponent {
    Vector3 move, lookAt;
    float yRotation = 0, xCamRotation = 0;
    bool isFiring = false;
    bool hadDrag = false; // the camera was dragged
    ReloadWeaponType reloadWeapon{};
};

// When the character was hit last, and by what.
struct LastHitFrameComponent {
    int32_t frame = 0;
    Ref<EntityRef> damageSourceRef;
};

struct DeadComponent {};

// How a character died.
struct DeathInfoComponent {
    Vector3 hitVector; // the push that the body gets
    Handle<Rigidbody> hitRigidbody;
    HitEffectType hitEffectType{};
    bool isHardEnrage = false;
};

struct PlayDeathProgressComponent {
    float duration = 0; // left until the entity is deleted
};

struct CharacterControllerComponent {
    Handle<CharacterController> controller;
    Handle<CharacterControllerFixer> fixer;
    Handle<CharacterControllerCollisionDetector> collisionDetector;
    Handle<CharacterEntityController> entityController;
    bool isReadyToMove = false; // from its second step on
};

// How a character comes to run and to a halt.
struct CharacterInputComponent {
    float moveMagnitude = 0, sprintTime = 0;
    std::optional<float> decelerationTime;
    bool shouldDecel = false;
};

struct CharacterMoveSpeedComponent {
    float baseSpeed = 0, currentMoveSpeed = 0, prevMoveSpeed = 0;
};

struct CharacterMoveSpeedWeaponMultiplierComponent {
    float defaultMultiplier = 0, shootMultiplier = 0;
};

// Counts instead of the weapon's.
struct CharacterMoveSpeedSkillMultiplierComponent {
    float multiplier = 0;
};

// Measured after each step.
struct CharacterVelocityComponent {
    Vector3 localLinearVelocity, linearVelocityReal, angularVelocity;
    Quaternion prevRotation;
};

// Estimated from where the character was, for aiming ahead of it.
struct ApproximatedCharacterVelocityComponent {
    Vector3 prevPosition, realVelocity, smoothedVelocity;
    Vector3 currentSmoothVelocity; // state of the smoothing
};

// What the character wanted to move in this frame; a dash goes there.
struct LastCharacterMovementComponent {
    Vector3 movement;
};

struct CharacterSlideOffComponent {
    Handle<CharacterSlideOff> characterSlideOff;
    std::optional<Vector3> lastPosition; // where it is pushed to
};

// How hard the character is pressed to the ground.
struct OverrideGroundForceComponent {
    float multipler = 0;
};

struct EffectOverTime {
    Ref<EffectOverTimeRef> effectOverTimeRef;
    float time = 0; // since it began
    EntityId invokerId;
    float duration = 0;
};

struct EffectOverTimeComponent {
    List<EffectOverTime> effects; // in order of beginning
};

struct EffectOverTimeVFXComponent {
    EntityId effectId; // in the Vfx context
};

struct StunnedComponent {
    EntityId timerEntityId; // a Timer that ends it
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

struct StunResistantComponent {};

struct SlowdownComponent {
    float slowdownCoef = 0; // the speed that is left, 1 for all
    EntityId timerEntityId; // a Timer that ends it
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

// The bot is in a jump.
struct StunOrSlowdownDelayRequiredComponent {};

// A stun that waits until the character has landed.
struct StunDelayComponent {
    float stunTimerSec = 0;
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

// A slowdown that waits until the character has landed.
struct SlowdownDelayComponent {
    float slowdownDuration = 0;
    float slowdownCoef = 0; // the speed that will be left
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

struct MaterialReplacement {
    EntityId invokerEntityId; // the cause, which takes it back
    String materialName;
};

// Oldest first; the latest one is worn.
struct MaterialReplacementsComponent {
    List<MaterialReplacement> replacements;
    List<MaterialReplacement> regularReplacements; // of the weapon's own material
};

// Where thrown projectiles aim.
struct GrenadeTargetComponent {
    Handle<SceneObject> grenadeTarget;
};

// Who launched a projectile or made a damage zone.
struct SpawnedByDataComponent {
    bool isBoss = false;
    int32_t waveId = 0;
};

} // namespace Gameplay::ECS::Components
