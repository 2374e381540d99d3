#include "Records/Projectiles.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay {

DESCRIBE(DamageZoneType, VALUES(Napalm, Acid, FireSpitter, Glue))
DESCRIBE(PassiveHUDVFXType, VALUES(None, Protection, DotAcid, DotFire, EotGlue, DamageIncrease, MoveSpeed))
DESCRIBE(ProjectileType, VALUES(Frag, Napalm, Stun, NapalmStun))

DESCRIBE(ProjectilePropertiesRef,
    BASE(EntityRef) FIELDS(collisionStopDrag, damageRef, damageZoneRef, defaultThrowAngle, duration,
        explosionCameraShakeFX, explosionFX, explosionRadius, explosionSFX, hitPartVelocityMultiplier, lifetime,
        lifetimeAfterCollision, lifetimeAfterHitPartCollision, logicsPath, projectileType, startThrow1PAnimationTime,
        startThrowTime, throwSmartAimLimitAngle, throwSmartAimLimitAngleX, throwSmartAimLimitAngleY,
        throwSmartAimOffsetX, throwSmartAimOffsetY, throwSmartAimRange1, throwSmartAimRange2, throwSmartAimVelocity1,
        throwSmartAimVelocity2, throwTimeOffset, throwVelocityMax, throwVelocityMin, viewPath))
DESCRIBE(
    MinePropertiesRef, BASE(EntityRef) FIELDS(alarmSFX, damageRef, damageZoneRef, explosionCameraShakeFX, explosionFX,
                           explosionRadius, explosionSFX, lifetimeAfterTrigger, triggerRadius, viewPath))
DESCRIBE(DamageZoneRef, BASE(EntityRef) FIELDS(bottomVfxId, damageRef, damageZoneType, duration, eotPeriod, eotRef,
                            modifierRefs, period, radius, soundId, viewPath))
DESCRIBE(EffectOverTimeRef, BASE(EntityRef) FIELDS(damageRef, duration, presentationRef, tag, tickInterval))
DESCRIBE(EffectOverTimePresentationRef, BASE(SizeDependablePresentationRef) FIELDS(fpVfx))
DESCRIBE(DecapitationEffectRef,
    BASE(EntityRef) FIELDS(commonEffectPrefabPath, superiorEffectPrefabPath, superiorEffectProbabilityPercent))

} // namespace Portable::Reference::Gameplay
