#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Kvd::Features::Gameplay::Hazards::Runtime::Presentation, ExplosiveBarrelView)
FORWARD(Gameplay::Helpers, ILaunchData)
FORWARD(Gameplay, MineConfiguration)

// Events about characters' weapons, skills and grenades, and about bots.

namespace Gameplay::ECS::Components {

struct AbilityLevelAddedEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId entityCharacterId;
    Ref<AbilityLevelRef> abilityLevelRef;
};

struct AddMaterialReplacementEventComponent {
    EntityId invokerId; // the cause, which removes it later
    EntityId entityCharacterId;
    String materialName;
    bool isRegular = false;
};

struct AmmoPickupEventComponent {
    EntityId entityCharacterId;
    Ref<AmmoRef> ammoRef;
    int32_t amount = 0; // the amount that fitted
};

struct AmmoUsedEventComponent {
    EntityId entityCharacterId;
    Ref<AmmoRef> ammoRef;
    int32_t amount = 0;
};

struct BotSpawnedEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId entityCharacterId;
};

struct ChangeWeaponInSlotEventComponent {
    EntityId weaponOwnerId;
    WeaponSlot weaponSlot{};
    EntityId nextWeaponId;
};

struct CreateGrenadeEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId entityCharacterId;
    Vector3 origin, throwVector;
    float startTime = 0; // on the clock of the match
    EntityId targetEntityCharacterId;
    std::shared_ptr<ProjectileConfiguration> projectileConfig;
    std::shared_ptr<ProjectileData> projectileData;
};

struct CreateMineEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId entityCharacterId;
    Vector3 origin;
    float startTime = 0;          // on the clock of the match
    int32_t maxNumberOnScene = 0; // the oldest beyond this are removed
    std::shared_ptr<MineConfiguration> mineConfig;
    std::shared_ptr<ProjectileData> projectileData;
};

struct ExplodeGrenadeEventComponent {
    static constexpr EventLife Life = EventLife::NextPass; // made in a physics step, and read in an update

    EntityId entityCharacterId;
    Vector3 origin;
    std::shared_ptr<ProjectileConfiguration> projectileConfig;
    std::shared_ptr<ProjectileData> projectileData;
    EntityId targetCharacterId;
};

struct ExplodeMineEventComponent {
    EntityId entityCharacterId;
    Vector3 origin;
    std::shared_ptr<MineConfiguration> mineConfig;
    std::shared_ptr<ProjectileData> projectileData;
};

struct ExplosiveBarrelExplosionEventComponent {
    Handle<ExplosiveBarrelView> explosiveBarrel;
    float explosionTime = 0;
};

// Picked-up ammunition that did not fit into the stock.
struct GetExtraAmmoEventComponent {
    int32_t extraAmmoAmount = 0;
    Ref<AmmoRef> ammoRef;
};

struct GiveMasterToPlayerEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    int32_t masteryAmount = 0;
};

struct InteractWithObjectEventComponent {
    EntityId objectEntityId;
};

struct LevelUpEventComponent {
    int32_t newLevel = 0;
    EntityId entityCharacterId;
};

struct ReloadEventComponent {
    EntityId entityCharacterId, weaponId;
    float multiplier = 0; // multiplies the duration
    ReloadWeaponType reloadWeaponType{};
    bool reloadWasCanceled = false;
};

struct RemoveMaterialReplacementEventComponent {
    EntityId invokerId, entityCharacterId;
    bool isRegular = false;
};

struct RemoveModifierEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId modifierId; // in the Modifiers context
};

struct SpawnBotEventComponent {
    Ref<BotAssemblyRef> botAssemblyRef;
    Vector3 spawnPosition;
    std::optional<Quaternion> spawnRotation; // none for any
    float spawnScale = 0;
    bool playFX = false, skipEmergence = false;
    String prefabName;
    int32_t waveId = 0, spawnId = 0;
    Ref<ElementalShieldRef> shieldRef;
    bool repeatable = false; // doesn't count for the wave
    Handle<SceneObject> spawnFxParent;
    String spawnFxName;
    bool isResurrected = false;
};

struct SpawnMissileEventComponent {
    std::shared_ptr<ILaunchData> launchData; // the trajectory
    EntityId instigatorEntityCharacterId;
    Ref<DamageZoneRef> damageZoneRef;
    Ref<DamageRef> damageRef;
    float lifeTime = 0, speed = 0, radius = 0, height = 0, damageRadius = 0;
    String missileFX, missileHitFlashFX, missileHitEnvFlashFX;
    SoundAssetId missileSFX, missileHitFlashSFX, newMissileHitEnvFlashSFX;
    String missileHitCameraShakeFX, missilePrefabName;
    std::shared_ptr<ICurve> missileSpeedCurve, projectileDamageCurve;
};

struct StartGrenadeThrowEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId entityCharacterId;
};

struct SwitchWeaponSlotEventComponent {
    EntityId weaponOwnerId;
    WeaponSlot weaponSlot{};
};

struct WeaponChangedEventComponent {
    EntityId weaponOwnerId;
    WeaponSlot weaponSlot{};
    EntityId weaponId, prevWeaponId;
    bool isPickup = false; // from a drop, not by a change of slot
};

struct WeaponCreatedEventComponent {
    EntityId weaponId;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Cutscenes::Components {

// Enables a bot's mind again after a cutscene.
struct EnableBotMindEventComponent {
    EntityId botCharacterId;
};

} // namespace Kvd::Features::Gameplay::Cutscenes::Components

namespace Kvd::Features::Gameplay::Skills::Components {

struct EndSkillEventComponent {
    EntityId entityCharacterId;
    Ref<SkillRef> skillRef;
};

struct KatanaSkillStrikeEventComponent {
    EntityId characterId;
};

// The dash has started.
struct StartDashEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId characterId;
};

struct StartEndDashEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId characterId;
    bool start = false; // false ends it
    float dashDuration = 0;
};

struct StartSkillEventComponent {
    EntityId entityCharacterId;
    Ref<SkillRef> skillRef;
};

} // namespace Kvd::Features::Gameplay::Skills::Components

namespace Kvd::Features::Gameplay::Telegraphing::Components {

struct CreateTelegraphZoneCircleEventComponent {
    Ref<TelegraphZoneRef> zoneRef;
    EntityId characterId;
    float radius = 0, duration = 0;
    Vector3 position;
    bool updateByOwnerTransform = false;
    bool isOwnBlow = false; // the owner strikes, and isn't the target
};

struct CreateTelegraphZoneSectorEventComponent {
    Ref<TelegraphZoneRef> zoneRef;
    EntityId characterId;
    float duration = 0, minRadius = 0, maxRadius = 0, angle = 0;
    Vector3 position;
    Quaternion rotation;
    bool updateByOwnerTransform = false;
    bool isOwnBlow = true;
};

} // namespace Kvd::Features::Gameplay::Telegraphing::Components
