#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay, CharacterControllerCollisionDetector)
FORWARD(Gameplay, CharacterControllerFixer)
FORWARD(Gameplay, CharacterEntityController)
FORWARD(Gameplay, CharacterSlideOff)
FORWARD(Gameplay, ICharacterConfiguration)

// Components common to the hero and the bots: health, movement, stuns and slowdowns.

namespace Gameplay::ECS::Components {

// Marks the hero, bots, and objects that can be shot like them.
struct CharacterComponent {};

// Marks the character that the player controls.
struct ActiveCharacterComponent {};

// Marks a character that is hostile to the player, and its projectiles.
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

// The input of a character in this frame.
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

// The acceleration state of a character's movement.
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

// A speed multiplier from a skill, which overrides the weapon's.
struct CharacterMoveSpeedSkillMultiplierComponent {
    float multiplier = 0;
};

// The velocity, measured after each step.
struct CharacterVelocityComponent {
    Vector3 localLinearVelocity, linearVelocityReal, angularVelocity;
    Quaternion prevRotation;
};

// The velocity estimated from past positions, for leading shots.
struct ApproximatedCharacterVelocityComponent {
    Vector3 prevPosition, realVelocity, smoothedVelocity;
    Vector3 currentSmoothVelocity; // state of the smoothing
};

// The movement that the character requested in this frame; a dash takes its direction.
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
    float time = 0; // since it began; when it was renewed, since the last tick before
    EntityId invokerId;
    float duration = 0; // the time at which it ends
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
    float slowdownCoef = 0; // remaining fraction of the speed
    EntityId timerEntityId; // a Timer that ends it
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

// Defers stuns and slowdowns while the bot is in a jump.
struct StunOrSlowdownDelayRequiredComponent {};

// A stun that waits until the character has landed.
struct StunDelayComponent {
    float stunTimerSec = 0;
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

// A slowdown that waits until the character has landed.
struct SlowdownDelayComponent {
    float slowdownDuration = 0;
    float slowdownCoef = 0; // remaining fraction of the speed
    Ref<ElementalEffectVisualRef> elementalEffectVisualRef;
};

struct MaterialReplacement {
    EntityId invokerEntityId; // the cause, which removes it later
    String materialName;
};

// The material replacements, oldest first. The latest one is shown.
struct MaterialReplacementsComponent {
    List<MaterialReplacement> replacements;
    List<MaterialReplacement> regularReplacements; // of the weapon's own material
};

// Where thrown projectiles aim.
struct GrenadeTargetComponent {
    Handle<SceneObject> grenadeTarget;
};

// The character that launched a projectile or made a damage zone.
struct SpawnedByDataComponent {
    bool isBoss = false;
    int32_t waveId = 0;
};

} // namespace Gameplay::ECS::Components
