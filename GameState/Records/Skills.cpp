#include "Records/Skills.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(SkillRef, BASE(EntityRef) FIELDS(activatedOnPress, activationSfx, activityDuration, chargeActiveSkill,
                       chargeDuration, exclusiveActivation, gameplayButtonIcon, icon, lidDescription, lidName,
                       maxCharges, offerRewardImage, offerRoundIcon, showActivityDuration))
DESCRIBE(DashSkillRef, BASE(SkillRef))
DESCRIBE(GrenadeSkillRef, BASE(SkillRef))
DESCRIBE(FlamethrowerSkillRef,
    BASE(SkillRef)
        FIELDS(attackRef, characterMoveSpeedMultiplier, effectOverTimeRefs, fadingDuration, flameBall, flameBallConfig,
            flameBallMaxRange, flameBallMaxRangeAfterCollision, flameBallMoveCollisionRadius, flameBallSpawnInterval,
            flamethrowerFadingSfx, flamethrowerRunUpSfx, interactionTickInterval, runUpDuration, skillHandsRef))
DESCRIBE(FlamethrowerAttackRef,
    BASE(EntityRef) FIELDS(damageRef, elementalDamageRef, flameBallCollisionPrefab, flameBallPrefab, flamePrefab))
DESCRIBE(InvisibilitySkillRef,
    BASE(SkillRef) FIELDS(delayAnim, delayEffective, killView, playerVFXMaterialRef, skillHandsRef, view))
DESCRIBE(KatanaSkillRef, BASE(SkillRef) FIELDS(animatedPhaseDuration, beforeHitDuration, critCoef, damageRef, hitFactor,
                             range, shieldCoef, singleTargetDamageCoef, spread, strikeHandsRef))

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(ActionHandsRef, BASE(EntityRef) FIELDS(mainFP))
DESCRIBE(AirStrikeRef, BASE(EntityRef) FIELDS(damageRadius, damageZoneRef, projectilePrefab, projectileRadius,
                           projectileSpeed, shotFX, shotHitCameraShakeFX, shotHitEnvFX, shotHitEnvSfx, shotHitFX,
                           shotHitSfx, shotSfx, spawnHeight, telegraphAttackHeightOffset, telegraphZoneRef))

} // namespace Portable::Reference::Gameplay
