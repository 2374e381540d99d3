#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// Buffs of skills and of areas.

namespace Kvd::Features::Gameplay::Modifiers::Components {

// Gives its modifiers to bots.
struct AssignModifierBuffComponent {
    float sqrRadius = 0; // 0 for everywhere
    AssignModifierBuffTarget target{};
    List<Ref<ModifierRef>> modifiers;
};

struct AuraBuffComponent {
    float sqrRadius = 0, period = 0;
    Ref<EffectOverTimeRef> effectOfTimeRef;
    float periodTimeLeft = 0;
};

struct CreateDamageZoneBuffComponent {
    Ref<DamageZoneRef> damageZoneRef;
    bool followCharacter = false;
};

struct DamageZoneTailBuffComponent {
    float sqrDistance = 0; // between two zones
    Ref<DamageZoneRef> damageZoneRef;
    std::optional<Vector3> lastPosition;
};

struct DamageZoneVfxScaleBuffComponent {
    float scaleSize = 0; // added
    List<Ref<DamageZoneRef>> damageZoneRefs;
};

struct DetonateBuffComponent {
    int32_t projectileCount = 0;
    float sectorAngle = 0;  // half of the fan
    float offsetRadius = 0; // in front of the bot
    float offsetHeight = 0;
    Ref<BotAttackRef> attackRef;
    String sfxName;
};

struct EotApplyAroundBuffComponent {
    float chance = 0; // 0 to 1
    float distance = 0;
    SpawnPositionType sourcePosition{};
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
};

struct EotApplyOnBuffComponent {
    SpawnPositionType sourcePosition{};
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
};

struct EotDurationChangeBuffComponent {
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
    float durationDelta = 0;
};

struct EotVfxScaleBuffComponent {
    float scaleSize = 0; // added
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
};

struct ExplodeOnDeathBuffComponent {
    bool dontExplodeOnHeadshot = false;
    Ref<BotAttackRef> botAttackRef;
};

struct FlamethrowerAttackBuffComponent {
    Ref<FlamethrowerAttackRef> attackRefOverride;
};

struct FlamethrowerCreateDamageZoneBuffComponent {
    Ref<DamageZoneRef> damageZoneRef;
    float spawnInterval = 0;
    float thresholdAngle = 0; // how steep the ground may be
    float lastSpawnTime = 0;
};

struct FlamethrowerDamageZoneSpawnIntervalBuffComponent {
    float spawnIntervalDelta = 0;
};

struct FlamethrowerDistanceBuffComponent {
    float distanceDelta = 0;
};

struct FlamethrowerEotBuffComponent {
    List<Ref<EffectOverTimeRef>> effectOverTimeRefOverrides;
};

struct FlamethrowerFlameBallSpawnIntervalBuffComponent {
    float spawnIntervalDelta = 0;
};

struct IgniteOnHitBuffComponent {
    Ref<EffectOverTimeRef> effectOfTimeRef;
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

// Lists skills that don't end invisibility.
struct InvisKatanaBuffComponent {
    List<Ref<SkillRef>> allowedSkills;
};

struct InvisKatanaDamageBuffComponent {
    float damageCoef = 0; // added fraction
};

struct KatanaComboBuffComponent {
    float damageCoef = 0; // factor on the last strike
};

struct KatanaIgnoreBodyPartsBuffComponent {
    List<CharacterBodyPartType> ignoredBodyParts;
};

struct KatanaWaveBuffComponent {
    Ref<DamageRef> damageRef;
    Ref<WeaponProjectilePropertiesRef> weaponProjectilePropertiesRef;
};

struct MortarBuffComponent {
    Ref<TelegraphZoneRef> zoneRef;
    Ref<MortarDamageRef> damageRef;
    float telegraphRadius = 0;
    float targetSectorAngleDegrees = 0; // how far beside the view the target may be
    float telegraphDuration = 0;        // from the warning to the strike
    float maxTargetSqrDistance = 0;
    Ref<ProjectilePropertiesRef> grenadeRef;
};

struct SingleTargetKatanaDamageBuffComponent {
    float damageCoef = 0; // added fraction
};

// Grenades and mines of these kinds pull bots.
struct SingularityBuffComponent {
    float radius = 0, duration = 0, attractVelocity = 0;
    List<Ref<BotCategoryRef>> botCategoryRefs;
    List<Ref<EntityRef>> affectedEntityRefs;
};

struct SingularitySpawnOnBuffComponent {
    float chanceCoef = 0; // 0 to 1
    float radius = 0, duration = 0, attractVelocity = 0;
    SpawnPositionType sourcePosition{};
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

struct SkillChargesBuffComponent {
    int32_t charges = 0;
    List<Ref<SkillRef>> skillChargeRefs;
};

struct SkillCooldownChangeBuffComponent {
    List<Ref<SkillRef>> skillRefs;
    float seconds = 0;           // added to a charge
    float durationDeltaCoef = 0; // share of the record's that is added
};

struct SkillCooldownResetBuffComponent {
    List<Ref<SkillRef>> skillRefs;
    int32_t chargesCount = 0;
};

struct SkillDurationChangeBuffComponent {
    float skillAddSeconds = 0;
    List<Ref<SkillRef>> skillRefs;
};

struct SkillStartBuffComponent {
    List<Ref<SkillRef>> skillRefs;
};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
