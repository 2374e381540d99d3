#include "Records/BotAttacks.h"

#include "Types/Describe.h"

DESCRIBE(AttackParams,
    VALUES(meleeAttackRangeMax, attackAngle, attackTriggerAngle, prepareStart, prepareDelay, attackIndicationDuration,
        delayBeforeAttack, delayAfterAttack, attackCooldown, attackRangeMin, attackRangeMax, projectileRadius,
        projectileSpeed, sphereCastRadius, projectileArcAccuracy, projectileSpreadHorizontal, projectileSpreadVertical,
        projectileBurstCount, projectileBurstInterval, attackHeightOffset, attackDownOffset, minArcHeight,
        distanceToHeightCoef, maxArcHeight, damageRadius, rayAimDelay, rayColorTimeOffset, shotDelayAfterAim,
        attackConeAngle, buffTargetLimit, buffApplyInterval, buffInitialRange, buffMaxRange, homingAngleSpeed,
        predictionTimeSpreadMultiplier, count))
DESCRIBE(AttackType, VALUES(None, Melee, ShootArc, ShootStraight, Blast, Rage, Spawn, ShootRay, ShootWide, Buff,
                         ShootSector, ShootVertical, Rush, SelfBuff))

namespace Portable::Reference::Gameplay {

DESCRIBE(
    BotAttackRef, BASE(EntityRef) FIELDS(additional, attackDamageRef, attackIgnoreBotsListRef, attackType, attacks,
                      isPredictive, missileSpeedCurveAsset, muzzleFX, projectilePrefab, shotFX, shotHitCameraShakeFX,
                      shotHitEnvFX, shotHitEnvSFX, shotHitFX, shotHitSFX, shotSFX, telegraph))
DESCRIBE(AttackIgnoreBotsListRef, BASE(EntityRef) FIELDS(ignoreBotAssemblyRefs, ignoreBotTypes))
DESCRIBE(BossAttackOptionsRef,
    BASE(EntityRef) FIELDS(cooldownAfterAttack, hpMax, hpMin, maxDuration, onPursuitFailed, shotsOrder, shotsPerAttack))
DESCRIBE(
    JumpAttackParamsRef, BASE(EntityRef) FIELDS(attackOffset, attackRangeMax, attackRangeMin, desiredAttackDistance,
                             desiredJumpDuration, distanceToHeightCoef, jumpCooldown, landingDuration, landingOffset,
                             maxArcHeight, maxDeviationAngle, minArcHeight, speed, startDuration))
DESCRIBE(DodgeParamsRef, BASE(EntityRef) FIELDS(cooldown, distance, duration, invulnerabilityDuration))
DESCRIBE(RageParamsRef,
    BASE(EntityRef) FIELDS(damageToRage, delayAfterAttackCoef, delayBeforeAttackCoef, rageAttackCooldownBonus,
        rageDamageBonus, rageHPRegenInterval, rageHPRegenStrength, rageMoveSpeedBonus, rageTransitionDuration))
DESCRIBE(SpawnParamsRef,
    BASE(EntityRef) FIELDS(elementalShieldRef, playAppearanceAnimation, skipEmergence, spawnFxName, spawnId,
        spawnLimitAll, spawnLimitByThis, spawnMaxRadius, spawnMinRadius, spawnUponDeath, spawnVfxPrefab))

} // namespace Portable::Reference::Gameplay
