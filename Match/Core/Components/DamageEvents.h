#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// Damage, healing and deaths.

namespace Kvd::Gameplay::Damage::Components {

// A snapshot of the attacker at the time of the attack.
struct DamageInvokerData {
    EntityId entityId;
    bool isEnemy = false, isBoss = false;
    int32_t waveId = 0;
    float damageMultiplier = 0;
};

// Damage to one target; the entity's other components give the amount.
struct DamageEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    DamageInvokerData invokerData;
    EntityId targetId;
    List<Ref<DamageTagRef>> damageTags;
    Ref<EntityRef> damageSourceRef; // weapon, skill, zone, modifier, or none
    Ref<BaseDamageRef> damageRef;   // where the amount comes from
};

struct HitDescriptor {
    std::optional<Vector3> hitDirection; // the push that a dying body gets
    Handle<Rigidbody> hitRigidbody;
    Vector3 hitPosition, invokerPosition;
    HitEffectType type{};
};

struct HitDescriptorComponent {
    HitDescriptor hitDescriptor;
};

struct WeaponShotDamageDataComponent {
    std::shared_ptr<WeaponShotData> weaponShotData;
    CharacterBodyPartData characterBodyPartData;
};

// The damage comes from an explosion.
struct ProjectileDamageDataComponent {
    std::shared_ptr<ProjectileData> projectileData;
    std::shared_ptr<WeaponShotData> weaponShotData; // none when no weapon shot it
    CharacterBodyPartData characterBodyPartData;
    Vector3 hitPoint;
    Vector3 originPoint; // middle of the explosion
    float damageRadius = 0;
};

struct KatanaDamageDataComponent {
    float skillSingleTargetDamageCoef = 0, skillDamageCoef = 0;
    bool isSingleTargetStrike = false;
    CharacterBodyPartData characterBodyPartData;
    DamageData damageData;
};

// The damage comes from a zone.
struct DamageZoneDamageDataComponent {
    bool isFriendlyFire = false, isEnemy = false, invokerIsBoss = false;
    int32_t invokerWaveId = 0;
};

// What buffs add to the damage. Each part is named after its buff.
struct ModifyDamageEventComponent {
    float damageDealtDependOnEnemiesInRadius_deltaCoef = 0, damageIncrease_damageIncrease = 0,
          damageIncrease_damageIncreaseCoef = 0, damageByDistance_damageCoef = 0,
          damageDealtUnderEotChangeBuff_damageIncrease = 0, damageDealtUnderEotChangeBuff_damageIncreaseCoef = 0,
          damageDecrease_damageDecrease = 0, damageDecrease_damageDecreaseCoef = 0;
};

// What buffs add to the elemental damage.
struct ModifyElementalDamageEventComponent {
    float reductionMultiplierDeltaCoef = 0, elementalDamageDealtDeltaCoef = 0;
};

struct ApplyDamageResult {
    float baseDamage = 0;      // before critical hits and buffs
    float damage = 0;          // taken from the health
    float elementalDamage = 0; // taken from the shield
    bool isCritical = false, isFriendlyFire = false;
};

// The damage that was taken from the target's health.
struct AppliedDamageComponent {
    ApplyDamageResult damageResult;
};

// Damage from a cheat, without an attacker.
struct CheatDamageComponent {
    float damage = 0;
};

// Allows the target to play its hit animation.
struct InvokePlayBodyHitAnimationEventComponent {};

} // namespace Kvd::Gameplay::Damage::Components

namespace Gameplay::ECS::Components {

struct AnalyticDamageEventInfo {
    Ref<BotPrototypeRef> botPrototypeRef;
    Ref<BotAttackRef> botAttackRef;
    Ref<ElementalDamageTagRef> botShieldTagRef;
};

// The attacking bot, for statistics.
struct AnalyticDamageEventInfoComponent {
    AnalyticDamageEventInfo analyticDamageEventInfo;
};

struct BossDeadEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId entityCharacterId;
};

// A kill that counts for the player's drops.
struct BotKillCounterComponent {
    EntityId killerId, targetEntityId;
    EntityRefId botPrototypeId;
    Vector3 position;
};

struct EffectOverTimeAddEventComponent {
    Ref<EffectOverTimeRef> effectOverTimeRef;
    EntityId invokerId, targetId;
    float duration = 0;
};

struct ElementalEffectAppliedEventComponent {
    Ref<SizeDependablePresentationRef> presentationRef;
    EntityId invokerId, targetId;
};

// Marks the damage with which an enraged boss ends the match.
struct HardEnrageDamageEventComponent {};

struct HealEventComponent {
    EntityId targetId;
    float heal = 0;
    HUDVFXType vfxType{};
    SoundAssetId sfxId;
    bool modifiable = false; // by buffs
};

struct HealthRegenEventComponent {
    EntityId targetId;
};

// Marks damage from an instant-kill buff.
struct InstantKillComponent {};

// Marks damage to an invulnerable target, which loses no health.
struct InvulnerabilityComponent {};

struct KillEnemiesInRadiusEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    Vector3 center;
    float radius = 0;
};

struct KillEventComponent {
    EntityId invokerId; // none when the killer is gone
    EntityId targetId;
    HitEffectType hitEffectType{};
    List<Ref<DamageTagRef>> damageTags;
    Ref<EntityRef> damageSourceRef;
};

// Plays the target's hit animation.
struct PlayBodyHitAnimationEvent {
    EntityId targetId;
};

// Marks a heal that revives the character.
struct ReviveHealComponent {};

struct SetPlayerHealthPercentageEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    float healthPercentage = 0; // 0 to 100
};

// Damages all characters within the radius.
struct SphereDamageInvokeEventComponent {
    EntityId casterId;
    Vector3 position;
    std::shared_ptr<ProjectileData> projectileData;
    float damageRadius = 0;
    bool isEnemyCaster = false;
    String shotHitCameraShakeFX;
    Ref<BotPrototypeRef> shooterBotPrototypeRef;
    Ref<BotAttackRef> shooterBotAttackRef;
    List<Ref<DamageTagRef>> damageTags;
    Ref<EntityRef> damageSourceRef;
    std::optional<RaycastHit> hitData;
};

// Stuns all characters within the radius.
struct StunInvokeEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId invokerEntityCharacterId;
    Vector3 position;
    float radius = 0, duration = 0;
    bool isInvokedByEnemy = false;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Gameplay::Elemental::Runtime::Components {

struct ElementalDamageEventData {
    EntityId targetEntityId;
    Ref<ElementalDamageRef> elementalDamageRef;
    Ray shootRay;
    Vector3 hitPosition, hitNormal;
};

struct ElementalDamageEventComponent {
    ElementalDamageEventData data;
};

struct ElementalShieldChangedEventComponent {
    EntityId targetId;
    float amount = 0; // taken from the shield
    Vector3 hitPoint;
};

// A hit that the shield doesn't stop.
struct ElementalShieldPassThroughEventComponent {
    EntityId targetId;
};

struct ElementalShieldRestoredEventComponent {
    EntityId targetId;
};

} // namespace Kvd::Gameplay::Elemental::Runtime::Components
