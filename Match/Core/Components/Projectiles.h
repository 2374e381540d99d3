#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay, GrenadeBehaviour)
FORWARD(Gameplay::Helpers, ILaunchData)
FORWARD(Gameplay, MineConfiguration)

// Components of grenades, mines, missiles and damage zones.

namespace Gameplay::ECS::Components {

struct ProjectileConfigComponent {
    std::shared_ptr<ProjectileConfiguration> projectileConfig;
};

// The player throws a grenade.
struct ProjectileClient1PThrowingComponent {
    bool animStartDone = false, throwDone = false;
    float localTimeStart = 0; // -1 until the animation starts
    std::shared_ptr<ProjectileConfiguration> projectileConfig;
};

// A grenade in flight.
struct ProjectileComponent {
    float creationTime = 0;
    float firstCollisionTime = 0; // -1 before
    float lifetime = 0;           // after the first collision; -1 before
    EntityId instigatorEntityCharacterId, targetEntityCharacterId;
    std::shared_ptr<ProjectileConfiguration> projectileConfig;
    std::shared_ptr<ProjectileData> projectileData;
    Ref<BotPrototypeRef> shooterBotPrototypeRef;
    Ref<BotAttackRef> shooterBotAttackRef;
    bool lifetimeComplete = false;
};

struct GrenadeBehaviourComponent {
    Handle<GrenadeBehaviour> grenadeBehaviour;
};

struct MineComponent {
    float creationTime = 0;
    EntityId instigatorEntityCharacterId;
    Vector3 position;
    std::shared_ptr<MineConfiguration> mineConfig;
    std::shared_ptr<ProjectileData> projectileData;
    Ref<BotPrototypeRef> shooterBotPrototypeRef;
    Ref<BotAttackRef> shooterBotAttackRef;
    bool isTriggered = false;
    float lifetimeLeft = 0; // from when it is triggered
    bool isLifetimeComplete = false;
};

// A grenade that will fall on its target.
struct MortarComponent {
    float duration = 0, startTime = 0;
    EntityId targetEntityCharacterId, instigatorEntityCharacterId;
    Ref<ProjectilePropertiesRef> grenadeRef;
    Ref<MortarDamageRef> damageRef;
};

// A point that pulls bots towards it.
struct SingularityPointComponent {
    Vector3 position;
    float duration = 0, startTime = 0, radius = 0, attractVelocity = 0;
    List<Ref<BotCategoryRef>> botCategoryRefs;
};

// The grenade explodes when this point is gone.
struct SingularityPointDependenceComponent {
    EntityId singularityDependenceEntityId;
};

struct DamageZoneComponent {
    EntityId entityCharacterId;
    Vector3 position;
    float radius = 0, duration = 0, period = 0;
    float timer = 0; // since the last damage
    Ref<EffectOverTimeRef> eotRef;
    float eotPeriod = 0;
    float eotTimer = 0;                                 // since the last effect over time
    Map<EntityId, List<EntityId>> characterModifierIds; // what the zone gave to those inside
    float lifetime = 0;
    Ref<BotPrototypeRef> invokerBotPrototypeRef;
    Ref<BotAttackRef> invokerBotAttackRef;
    Ref<DamageZoneRef> damageZoneRef;
};

// Marks a damage zone that follows the character that created it.
struct DamageZoneFollowCharacterComponent {};

// Marks a character that is immune to damage zones.
struct IgnoreDamageZoneComponent {};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Missile::Components {

struct MissileComponent {
    EntityId casterId;
    std::shared_ptr<ILaunchData> launchData; // the trajectory
    float elapsedTime = 0;
    float lifeTime = 0; // total lifetime
    Vector3 direction, hitPos;
    EntityId targetId;
    bool hasCollided = false;
    std::shared_ptr<ProjectileData> projectileData;
    float radius = 0, height = 0, damageRadius = 0, speed = 0;
    Ref<BotPrototypeRef> invokerBotPrototypeRef;
    Ref<BotAttackRef> invokerBotAttackRef;
    Ref<DamageZoneRef> damageZoneRef;
    String missilePrefabName, missileHitFlashFX, missileHitEnvFlashFX;
    SoundAssetId missileHitFlashSFX, missileHitEnvFlashSFX;
    String missileHitCameraShakeFX;
    std::shared_ptr<ICurve> missileSpeedCurve;
};

// The missile passes through this character.
struct MissileExtraDataComponent {
    EntityId ignoreEntityCharacterId;
};

// A second, wider test for parts of bodies.
struct MissileExtraPartComponent {
    int32_t partMask = 0; // layers
    float partRadius = 0;
};

struct MissileFXComponent {
    String missileFXPath; // of its trail
};

} // namespace Kvd::Features::Gameplay::Missile::Components

namespace Kvd::Gameplay::Elemental::Runtime::Components {

struct ElementalShieldComponent {
    float hp = 0, maxHp = 0;
    float timeFromDepletion = 0; // since it was used up
    Ref<ElementalShieldRef> shieldRef;
    Ref<ElementalDamageTagRef> damageTagRef;
    Ref<ElementalShieldVisualRef> visualRef;
};

} // namespace Kvd::Gameplay::Elemental::Runtime::Components
