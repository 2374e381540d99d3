#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay::Helpers, ILaunchData)

// The events of a shot, from firing to the hit.

namespace Gameplay::ECS::Components {

// The character will shoot in a moment.
struct WeaponPrepareShotEventComponent {
    EntityId shooterId, weaponId;
    int32_t count = 0;
};

// The character shoots now.
struct WeaponShotsCountComponent {
    EntityId shooterId, weaponId;
    int32_t count = 0;
};

// One bullet or projectile is fired.
struct WeaponShotEventComponent {
    EntityId ignoreCharacterEntityId; // it passes through this one
};

// Updates the recoil in a pass without a shot.
struct UpdateWeaponRecoilEventComponent {
    EntityId shooterId;
};

struct WeaponHitEventComponent {
    RaycastHit hit; // without a collider when it missed
    Vector3 hitPos;
    EntityId targetId; // known once the hit was handled
};

// The hit is the explosion of a missile.
struct ProjectileHitDataComponent {
    EntityId missileId;
    Vector3 position;
    float elapsedTime = 0; // of its flight
    std::shared_ptr<ILaunchData> launchData;
};

// The result of the hit.
struct WeaponHitResultComponent {
    EntityId hitEventId;
    EntityId damageEventId; // none when the shot hurt no character
};

// How a hit looks and sounds. On a damage event, it is shown only if the damage is applied and hurts the target.
struct HitPresentationEventComponent {
    EntityId shooterId, targetId;
    HitEffectType type{};
    Vector3 position, normal;
    Vector3 invokerPos; // where the shot came from
};

// Details of a weapon's hit.
struct HitWeaponEventComponent {
    bool isSecondaryHit = false, isRicochet = false;
    String customVfx; // instead of the usual effect
};

struct BotShotEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId botEntityCharacterId;
    Ref<BotPrototypeRef> botPrototypeRef;
    Ref<BotAttackRef> botAttackRef;
    Ray shotRay;
};

struct ChainLightingHitEventComponent {
    List<EntityId> characterIds; // in order of the jumps
    HitEffectType type{};
    List<String> vfxNames; // between two characters, and on each of them
    SoundAssetId sfxName;
};

struct ExplodeShotEventComponent {
    float damageCoef = 0; // multiplier
    float radius = 0;
    String vfxName;
    Vector3 hitPosition;
};

struct HitTriggerEffectEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    EntityId invokerId;
    List<EntityId> targetIds;
    std::shared_ptr<WeaponConfiguration> weaponConfig;
};

} // namespace Gameplay::ECS::Components
