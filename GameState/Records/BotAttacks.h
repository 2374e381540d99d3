#pragma once
#include "Records/Forward/Combat.h"

enum class AttackParams : int32_t {
    meleeAttackRangeMax,
    attackAngle,
    attackTriggerAngle,
    prepareStart,
    prepareDelay,
    attackIndicationDuration,
    delayBeforeAttack,
    delayAfterAttack,
    attackCooldown,
    attackRangeMin,
    attackRangeMax,
    projectileRadius,
    projectileSpeed,
    sphereCastRadius,
    projectileArcAccuracy,
    projectileSpreadHorizontal,
    projectileSpreadVertical,
    projectileBurstCount,
    projectileBurstInterval,
    attackHeightOffset,
    attackDownOffset,
    minArcHeight,
    distanceToHeightCoef,
    maxArcHeight,
    damageRadius,
    rayAimDelay,
    rayColorTimeOffset,
    shotDelayAfterAim,
    attackConeAngle,
    buffTargetLimit,
    buffApplyInterval,
    buffInitialRange,
    buffMaxRange,
    homingAngleSpeed,
    predictionTimeSpreadMultiplier,
    count,
};

enum class AttackType : int32_t {
    None,
    Melee,
    ShootArc,
    ShootStraight,
    Blast,
    Rage,
    Spawn,
    ShootRay,
    ShootWide,
    Buff,
    ShootSector,
    ShootVertical,
    Rush,
    SelfBuff,
};

namespace Portable::Reference::Gameplay {

// One way in which a bot attacks.
struct BotAttackRef : EntityRef {
    List<Ref<EntityRef>> additional; // settings of the kind that the attack needs
    Ref<DamageRef> attackDamageRef;
    Ref<AttackIgnoreBotsListRef> attackIgnoreBotsListRef;
    AttackType attackType{};
    Map<AttackParams, float> attacks; // a setting that is not there is 0
    bool isPredictive = false;        // aims where its target will be
    String missileSpeedCurveAsset;
    String muzzleFX;
    String projectilePrefab;
    String shotFX;
    String shotHitCameraShakeFX;
    String shotHitEnvFX;
    SoundAssetId shotHitEnvSFX;
    String shotHitFX;
    SoundAssetId shotHitSFX;
    SoundAssetId shotSFX;
    Ref<TelegraphZoneRef> telegraph; // shown on the ground before it strikes
};

// The bots that an attack leaves out.
struct AttackIgnoreBotsListRef : EntityRef {
    List<Ref<BotAssemblyRef>> ignoreBotAssemblyRefs;
    List<BotType> ignoreBotTypes;
};

// When a boss chooses an attack.
struct BossAttackOptionsRef : EntityRef {
    float cooldownAfterAttack = 0; // in seconds
    float hpMax = 0;               // highest share of its health, from 0 to 1, at which the boss attacks so
    float hpMin = 0;               // lowest share of its health, from 0 to 1, at which the boss attacks so
    float maxDuration = 0;         // seconds after which a pursuit is given up; 0 is never
    bool onPursuitFailed = false;  // used when the target got away
    int32_t shotsOrder = 0;
    int32_t shotsPerAttack = 0;
};

// A leap at the target. Times are in seconds.
struct JumpAttackParamsRef : EntityRef {
    float attackOffset = 0;
    float attackRangeMax = 0;
    float attackRangeMin = 0;
    float desiredAttackDistance = 0; // metres from the target to where the bot lands
    float desiredJumpDuration = 0;
    float distanceToHeightCoef = 0; // height of the arc for each metre of its length
    float jumpCooldown = 0;
    float landingDuration = 0;
    float landingOffset = 0;
    float maxArcHeight = 0;
    float maxDeviationAngle = 0;
    float minArcHeight = 0;
    float speed = 0;
    float startDuration = 0;
};

// A step aside. Times are in seconds.
struct DodgeParamsRef : EntityRef {
    float cooldown = 0;
    float distance = 0;
    float duration = 0;
    float invulnerabilityDuration = 0;
};

// What a bot gains when it becomes enraged.
struct RageParamsRef : EntityRef {
    float damageToRage = 0; // share of its health, from 0 to 1, below which the bot becomes enraged
    float delayAfterAttackCoef = 0;
    float delayBeforeAttackCoef = 0;
    float rageAttackCooldownBonus = 0;
    float rageDamageBonus = 0;
    float rageHPRegenInterval = 0; // in seconds
    float rageHPRegenStrength = 0;
    float rageMoveSpeedBonus = 0;
    float rageTransitionDuration = 0; // in seconds
};

// How a bot summons others.
struct SpawnParamsRef : EntityRef {
    Ref<ElementalShieldRef> elementalShieldRef;
    bool playAppearanceAnimation = false;
    bool skipEmergence = false;
    String spawnFxName;
    Map<Ref<BotAssemblyRef>, float> spawnId; // bots that can come, with their weights
    int32_t spawnLimitAll = 0;               // no more bots come while so many live in the room; 0 is no limit
    int32_t spawnLimitByThis = 0; // no more bots come while so many that this one summoned live; 0 is no limit
    int32_t spawnMaxRadius = 0;
    int32_t spawnMinRadius = 0;
    bool spawnUponDeath = false; // one more when it dies
    String spawnVfxPrefab;
};

} // namespace Portable::Reference::Gameplay
