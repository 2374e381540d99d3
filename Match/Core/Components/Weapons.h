#pragma once
#include "Core/Forward.h"
#include "Core/RunData/WeaponState.h"

// The weapons of characters. Each weapon is an entity of its own.

namespace Gameplay::ECS::Components {

struct WeaponSlotsComponent {
    WeaponSlot currentSlot{};
    std::array<EntityId, 3> weaponSlots{};
};

struct AmmoStatesComponent {
    List<AmmoState> ammoStates; // by AmmoTypes
};

struct OutOfAmmoComponent {};
struct WeaponComponent {};

struct WeaponConfigComponent {
    std::shared_ptr<WeaponConfiguration> weaponConfig;
};

struct WeaponOwnerComponent {
    EntityId entityCharacterId;
};

struct WeaponAmmoComponent {
    int32_t ammo = 0; // in the clip
    int32_t clipSize = 0;
    int32_t clipSizeBase = 0; // before buffs
};

struct WeaponModifierEntityData {
    EntityId modifierEntityId;
    bool isPassive = false; // also while the weapon is not in hand
};

// Modifiers that hold while the weapon is in hand.
struct ActiveWeaponModifiersComponent {
    List<WeaponModifierEntityData> weaponModifierEntityDatas;
};

// Marks a weapon that was just received, so that a larger clip is filled at once.
struct WeaponJustReceivedComponent {};

struct WeaponSwitchingTimerComponent {
    float time = 0; // left until the weapon can shoot
};

struct WeaponDropTimerComponent {
    float time = 0; // left until the weapon that was replaced falls
};

// Disables firing while any entity has it.
struct FireDisabledComponent {};

// Delayed shots, on an entity of their own.
struct WeaponPrepareShotComponent {
    EntityId shooterId, weaponId;
    int32_t count = 0;
    float timeLeft = 0;
};

struct LastShotTimeComponent {
    float time = 0;
};

struct LastBurstShotTimeComponent {
    float burstShotTime = 0;
    int32_t burstFiredCount = 0; // in this burst
};

struct WeaponShotIntervalComponent {
    float value = 0; // seconds between two shots
};

struct WeaponRateOfFireChangeComponent {
    float progress = 0; // 0 to 1 along the weapon's curve
};

// The charge of a weapon that must charge before it shoots.
struct ShootDelayProgressComponent {
    float delayTime = 0, decreaseTime = 0;
    float delayProgress = 0; // 0 to 1
};

// How long aiming takes before the first shot.
struct ShotDelayDataComponent {
    float delay = 0;
    float resetDelay = 0; // without a shot until it takes that long again
};

// A shot delay that overrides the weapon's when this entity is aimed at.
struct ShotDelayOverrideComponent {
    float delay = 0;
};

// The running delay before the first shot.
struct WeaponShotDelayComponent {
    float delayTimeLeft = 0, resetDelayTimeLeft = 0;
};

struct WeaponReloadTimerComponent {
    float timer = 0;    // time left
    float lastTime = 0; // when the timer ran last, on the clock of the match
    float fullTime = 0;
    bool cancelQueued = false;
};

// A time after reloading that still counts as reloading.
struct WeaponPostReloadTimerComponent {
    float timer = 0;
};

struct WeaponInstantReloadComponent {};

// Requests that reloading stops. A request that comes after the rounds are in ends the next reload.
struct InvokeReloadCancelComponent {};

struct WeaponSpreadComponent {
    float currentSpread = 0;
    float timeProgress = 0; // 0 to 1, grows while firing
    float timeProgressMultiplier = 0, buffMultiplier = 0;
};

// The spread as the crosshair shows it.
struct WeaponVisualSpreadComponent {
    float currentVisualSpread = 0;
};

struct WeaponRecoilComponent {
    Quaternion recoilAdditiveRotX, recoilAdditiveRotY;
    float currentRecoilAngle = 0, recoilTargetAngle = 0, recoilSpeed = 0, currentPitchAngle = 0, pitchTargetAngle = 0,
          pitchSpeed = 0, recoilShootDuration = 0, recoilDecayAngle = 0;
    bool recoilLimitReached = false, pitchLimitReached = false;
    RecoilState state{};
    float startTime = 0;
    int32_t recoilCount = 0;
    String weaponId;
};

// Kills earn some stronger shots.
struct WeaponPowerUpComponent {
    int32_t killAmountLeft = 0, killAmountRequired = 0, poweredShotsAmountLeft = 0, poweredShotsAmountMax = 0;
};

// What one shot carries. All events that follow from the shot share it.
struct WeaponShotDataComponent {
    std::shared_ptr<WeaponShotData> weaponShotData; // shared, so that changes reach all later readers
};

// Not used by the game.
struct WeaponPenetrationBuffDataComponent {
    int32_t penetrationsLeft = 0;
};

// Not used by the game.
struct WeaponRicochetBuffDataComponent {
    struct Data {
        float damageCoef = 0, radius = 0;
    };

    List<Data> dataset;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components {

// Where the weapon was picked up; the replaced one is dropped there.
struct WeaponWasTakenFromPoint {
    Handle<SceneObject> point;
};

} // namespace Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components

namespace Kvd::Gameplay::Elemental::Runtime::Components {

struct WeaponElementalEffectStrengthComponent {
    float current = 0; // 0 to 1
    float increasePerShot = 0, decreasePerSecond = 0;
};

} // namespace Kvd::Gameplay::Elemental::Runtime::Components
