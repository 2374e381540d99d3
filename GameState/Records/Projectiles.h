#pragma once
#include "Records/Presentation.h"

namespace Portable::Reference::Gameplay {

enum class DamageZoneType : int32_t { Napalm, Acid, FireSpitter, Glue };

enum class PassiveHUDVFXType : int32_t { None, Protection, DotAcid, DotFire, EotGlue, DamageIncrease, MoveSpeed };

enum class ProjectileType : int32_t { Frag, Napalm, Stun, NapalmStun };

// What is thrown by hand. Times are in seconds.
struct ProjectilePropertiesRef : EntityRef {
    float collisionStopDrag = 0;
    Ref<DamageRef> damageRef;
    Ref<DamageZoneRef> damageZoneRef;
    float defaultThrowAngle = 0; // above where the player looks, in degrees
    float duration = 0;          // seconds of the stun, if it stuns
    String explosionCameraShakeFX;
    String explosionFX;
    float explosionRadius = 0;
    String explosionSFX;
    float hitPartVelocityMultiplier = 0;
    float lifetime = 0; // seconds until it goes off without hitting anything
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
    float throwSmartAimRange1 = 0;    // metres up to which a target is thrown at with throwSmartAimVelocity1
    float throwSmartAimRange2 = 0;    // metres to the farthest target that it helps to hit
    float throwSmartAimVelocity1 = 0; // metres per second for a target at throwSmartAimRange1 or nearer
    float throwSmartAimVelocity2 = 0; // metres per second for a target at throwSmartAimRange2
    float throwTimeOffset = 0;
    float throwVelocityMax = 0;
    float throwVelocityMin = 0; // metres per second when the player looks down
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
    float lifetimeAfterTrigger = 0; // in seconds, until it explodes
    float triggerRadius = 0;
    String viewPath;
};

// Damages the characters in it, and gives them effects and modifiers. Times are in seconds.
struct DamageZoneRef : EntityRef {
    String bottomVfxId;
    Ref<DamageRef> damageRef;
    DamageZoneType damageZoneType{};
    float duration = 0;  // seconds that it lasts; 0 is without end
    float eotPeriod = 0; // seconds between two effects over time
    Ref<EffectOverTimeRef> eotRef;
    List<Ref<ModifierRef>> modifierRefs;
    float period = 0; // seconds from one damage to the next
    float radius = 0;
    SoundAssetId soundId;
    String viewPath;
};

// Hurts for a while, such as fire or acid. Times are in seconds.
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

// A bot loses its head.
struct DecapitationEffectRef : EntityRef {
    String commonEffectPrefabPath;
    String superiorEffectPrefabPath; // a rarer sight
    float superiorEffectProbabilityPercent = 0;
};

} // namespace Portable::Reference::Gameplay
