#pragma once
#include "Records/Forward.h"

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

struct BotAttackRef : EntityRef {
    List<Ref<EntityRef>> additional;
    Ref<DamageRef> attackDamageRef;
    Ref<AttackIgnoreBotsListRef> attackIgnoreBotsListRef;
    AttackType attackType{};
    Map<AttackParams, float> attacks;
    bool isPredictive = false;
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
    Ref<TelegraphZoneRef> telegraph;
};

struct AttackIgnoreBotsListRef : EntityRef {
    List<Ref<BotAssemblyRef>> ignoreBotAssemblyRefs;
    List<BotType> ignoreBotTypes;
};

struct BossAttackOptionsRef : EntityRef {
    float cooldownAfterAttack = 0;
    float hpMax = 0;
    float hpMin = 0;
    float maxDuration = 0;
    bool onPursuitFailed = false;
    int32_t shotsOrder = 0;
    int32_t shotsPerAttack = 0;
};

struct JumpAttackParamsRef : EntityRef {
    float attackOffset = 0;
    float attackRangeMax = 0;
    float attackRangeMin = 0;
    float desiredAttackDistance = 0;
    float desiredJumpDuration = 0;
    float distanceToHeightCoef = 0;
    float jumpCooldown = 0;
    float landingDuration = 0;
    float landingOffset = 0;
    float maxArcHeight = 0;
    float maxDeviationAngle = 0;
    float minArcHeight = 0;
    float speed = 0;
    float startDuration = 0;
};

struct DodgeParamsRef : EntityRef {
    float cooldown = 0;
    float distance = 0;
    float duration = 0;
    float invulnerabilityDuration = 0;
};

struct RageParamsRef : EntityRef {
    float damageToRage = 0;
    float delayAfterAttackCoef = 0;
    float delayBeforeAttackCoef = 0;
    float rageAttackCooldownBonus = 0;
    float rageDamageBonus = 0;
    float rageHPRegenInterval = 0;
    float rageHPRegenStrength = 0;
    float rageMoveSpeedBonus = 0;
    float rageTransitionDuration = 0;
};

struct SpawnParamsRef : EntityRef {
    Ref<ElementalShieldRef> elementalShieldRef;
    bool playAppearanceAnimation = false;
    bool skipEmergence = false;
    String spawnFxName;
    Map<Ref<BotAssemblyRef>, float> spawnId;
    int32_t spawnLimitAll = 0;
    int32_t spawnLimitByThis = 0;
    int32_t spawnMaxRadius = 0;
    int32_t spawnMinRadius = 0;
    bool spawnUponDeath = false;
    String spawnVfxPrefab;
};

} // namespace Portable::Reference::Gameplay
