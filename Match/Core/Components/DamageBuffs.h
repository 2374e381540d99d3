#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

// Buffs of damage, grenades, mines and drops.

namespace Kvd::Features::Gameplay::Modifiers::Components {

struct AirStrikeBuffComponent {
    int32_t projectileCount = 0;
    float strikeDuration = 0;
    bool targetPlayer = false;
    Ref<BotAttackRef> attackRef;
    String sfxName;
    String volumeName; // where it falls
};

struct AirStrikeOnHitBuffComponent {
    Ref<AirStrikeRef> airStrikeRef;
    float damageCoef = 0; // fraction of the shot's damage
    float delayBeforeStart = 0;
};

struct DamageDealtByEnemyAmountBuffComponent {
    float damageDeltaForEachEnemyCoef = 0; // share that is added for each enemy after the first
    float radius = 0;
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<EntityRef>> damageSourceRefs;
};

struct DamageDealtChangeBuffComponent {
    float damageIncreaseCoef = 0; // added fraction
    float damageIncrease = 0;
    float minHealthLeftFilter = 0; // share that the target must have; 0 for any
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<BotCategoryRef>> botCategoryRefs;
    List<Ref<EntityRef>> damageSourceRefs;
};

struct DamageDealtChangeByDistanceBuffComponent {
    float minDistanceDamageCoef = 0; // share that is added there
    float maxDistanceDamageCoef = 0, minDistance = 0, maxDistance = 0;
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<BotCategoryRef>> botCategoryRefs;
    List<Ref<EntityRef>> damageSourceRefs;
};

struct DamageDealtUnderEotChangeBuffComponent {
    float damageIncreaseCoef = 0; // added fraction
    float damageIncrease = 0;
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs; // that the target must have
};

struct DamageReceivedChangeBuffComponent {
    float damageDecreaseCoef = 0; // subtracted fraction
    float damageDecrease = 0;
    List<Ref<DamageTagRef>> damageTags;
};

struct DropCountChangeBuffComponent {
    float dropTriggerWeightCoef = 0; // added fraction
    String dropTriggerTag;           // which drops
};

struct DropLifetimeOverrideBuffComponent {
    float lifetime = 0;
};

struct ElementalDamageDealtChangeBuffComponent {
    float damageChangeDeltaCoef = 0; // added fraction
};

struct ElementalEffectCooldownBuffComponent {
    BuffType buffType{};
    float cooldownDuration = 0;
    float nextAllowedUsageTime = 0; // on the clock of the match
};

struct ElementalReductionMultiplierChangeBuffComponent {
    float reductionMultiplierDeltaCoef = 0; // added fraction
};

struct GrenadeCritChangeBuffComponent {
    float chanceCoef = 0; // factor on the weapon's
    float damageCoef = 0; // factor on the weapon's
};

struct GrenadeOverrideBuffComponent {
    Ref<ProjectilePropertiesRef> propertiesRef;
};

struct GrenadeSpawnOnBuffComponent {
    int32_t numberGrenades = 0;
    float chance = 0; // 0 to 1
    SpawnPositionType sourcePosition{};
    Ref<ProjectilePropertiesRef> spawnedEntityRef; // none for the owner's own grenade
};

struct GrenadeSplitBuffComponent {
    float damageCoef = 0; // fraction of the grenade's damage
    int32_t splitCount = 0;
    float radius = 0, throwVelocity = 0;
};

struct InstantKillBuffComponent {
    float chanceCoef = 0; // 0 to 1
    float healthCoef = 0; // fraction of the maximum that the target may have left
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<BotCategoryRef>> botCategoryRefs;
    List<Ref<EntityRef>> damageSourceRefs;
};

// The owner passes through enemies and hurts them.
struct IntangibilityBuffComponent {
    Ref<BaseDamageRef> damageRef;
    List<Ref<DamageTagRef>> damageTags;
    float duration = 0; // of the stun
};

struct InvulnerabilityBuffComponent {};

struct MineSpawnOnBuffComponent {
    int32_t numberMines = 0; // at the same time
    float chance = 0;        // 0 to 1
    SpawnPositionType sourcePosition{};
    List<Ref<MinePropertiesRef>> minePropertiesRefs;
};

struct MineSplitBuffComponent {
    float damageCoef = 0; // fraction of the mine's damage
    int32_t splitCount = 0;
    float radius = 0;
    int32_t countLimit = 0; // at the same time
};

struct RadiusChangeBuffComponent {
    float radiusCoef = 0;             // added fraction
    List<RadiusOwnerType> ownerTypes; // none for all
};

struct RoomItemsDropOverrideBuffComponent {
    Ref<RoomItemsDropRef> roomItemsDropRef;
};

// Damages attackers of the owner.
struct SpikeBuffComponent {
    Ref<DamageRef> damageRef;
    List<Ref<DamageTagRef>> damageTags;
};

struct VampireBuffComponent {
    float restoreHealthCoef = 0; // fraction of the maximum
    float restoreMinHealth = 0;  // at least
    List<Ref<DamageTagRef>> damageTags;
    List<Ref<EntityRef>> damageSourceRefs;
};

struct WeaponDropRarityBuffComponent {
    List<Ref<WeaponRarityRef>> rarityRefs;
};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
