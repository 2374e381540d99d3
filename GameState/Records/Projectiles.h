#pragma once
#include "Records/Presentation.h"

namespace Portable::Reference::Gameplay {

enum class DamageZoneType : int32_t { Napalm, Acid, FireSpitter, Glue };

enum class PassiveHUDVFXType : int32_t { None, Protection, DotAcid, DotFire, EotGlue, DamageIncrease, MoveSpeed };

enum class ProjectileType : int32_t { Frag, Napalm, Stun, NapalmStun };

struct ProjectilePropertiesRef : EntityRef {
    float collisionStopDrag = 0;
    Ref<DamageRef> damageRef;
    Ref<DamageZoneRef> damageZoneRef;
    float defaultThrowAngle = 0;
    float duration = 0;
    String explosionCameraShakeFX;
    String explosionFX;
    float explosionRadius = 0;
    String explosionSFX;
    float hitPartVelocityMultiplier = 0;
    float lifetime = 0;
    float lifetimeAfterCollision = 0;
    float lifetimeAfterHitPartCollision = 0;
    String logicsPath;
    ProjectileType projectileType{};
    float startThrow1PAnimationTime = 0;
    float startThrowTime = 0;
    float throwSmartAimLimitAngle = 0;
    float throwSmartAimLimitAngleX = 0;
    float throwSmartAimLimitAngleY = 0;
    float throwSmartAimOffsetX = 0;
    float throwSmartAimOffsetY = 0;
    float throwSmartAimRange1 = 0;
    float throwSmartAimRange2 = 0;
    float throwSmartAimVelocity1 = 0;
    float throwSmartAimVelocity2 = 0;
    float throwTimeOffset = 0;
    float throwVelocityMax = 0;
    float throwVelocityMin = 0;
    String viewPath;
};

struct MinePropertiesRef : EntityRef {
    String alarmSFX;
    Ref<DamageRef> damageRef;
    Ref<DamageZoneRef> damageZoneRef;
    String explosionCameraShakeFX;
    String explosionFX;
    float explosionRadius = 0;
    String explosionSFX;
    float lifetimeAfterTrigger = 0;
    float triggerRadius = 0;
    String viewPath;
};

struct DamageZoneRef : EntityRef {
    String bottomVfxId;
    Ref<DamageRef> damageRef;
    DamageZoneType damageZoneType{};
    float duration = 0;
    float eotPeriod = 0;
    Ref<EffectOverTimeRef> eotRef;
    List<Ref<ModifierRef>> modifierRefs;
    float period = 0;
    float radius = 0;
    SoundAssetId soundId;
    String viewPath;
};

struct EffectOverTimeRef : EntityRef {
    Ref<DamageRef> damageRef;
    float duration = 0;
    Ref<EffectOverTimePresentationRef> presentationRef;
    String tag;
    float tickInterval = 0;
};

struct EffectOverTimePresentationRef : SizeDependablePresentationRef {
    PassiveHUDVFXType fpVfx{};
};

struct DecapitationEffectRef : EntityRef {
    String commonEffectPrefabPath;
    String superiorEffectPrefabPath;
    float superiorEffectProbabilityPercent = 0;
};

} // namespace Portable::Reference::Gameplay
