#pragma once
#include "Core/Configurations/WeaponStatAssets.h"
#include "Core/Forward.h"
#include "Records/Weapons.h"

struct SingletonContext;

namespace Kvd::Features::Gameplay::Modifiers {

struct WeaponModifierData {
    Ref<ModifierRef> modifierRef;
    bool isPassive = false; // also while the weapon is not in hand
};

} // namespace Kvd::Features::Gameplay::Modifiers

namespace Gameplay::Weapon {

using Kvd::Features::Gameplay::Modifiers::WeaponModifierData;

// A weapon as its records and files describe it. It never changes after CreateWeaponConfiguration. Times are in
// seconds.
struct WeaponConfiguration {
    // Copies the values of the records and reads no file. Without a list of perks the weapon has those of its skin.
    explicit WeaponConfiguration(Ref<WeaponRef> weapon, const List<Ref<WeaponPerkRef>>& perks = nullptr);

    // Returns 0 when the record has no such stat.
    float GetValue(WeaponStats stat) const;
    bool HasValue(WeaponStats stat) const;
    // Returns the stat times its multiplier. Only `power` has one: the damage multiplier of the hero's outfit.
    float GetOverridedValue(WeaponStats stat) const;

    int32_t clipSize() const;
    // Returns the pellets of a shot: at least 1 for a shotgun, and exactly 1 for any other weapon.
    int32_t pelletsPerShot() const;
    // Returns the time between two shots, before spin-up and buffs; infinite without a rate of fire.
    float ShotIntervalSeconds() const;
    // Returns the playback speed that fits the fire clip to the shot interval, or to a burst.
    float GetFireSpeed(float currentShotIntervalSeconds) const;
    // How long a kick and its boost take, in seconds. Needs weaponRecoilStats.
    float recoilUpDuration() const { return weaponRecoilStats->recoilUpDurationPrc * ShotIntervalSeconds(); }
    float recoilBoostDuration() const { return weaponRecoilStats->recoilBoostDurationPrc * ShotIntervalSeconds(); }
    // Factors on the carrier's speed. One that is not set falls back to the other, and that to 1.
    float charMoveSpeedMultiplier() const;
    float charShootMoveSpeedMultiplier() const;

    AmmoTypes ammoType() const { return weaponRef->ammoRef ? weaponRef->ammoRef->ammoType : AmmoTypes::None; }
    bool isAmmoInfinite() const { return ammoType() == AmmoTypes::Base; }
    // Returns metres; 0 for a weapon that fires no projectiles.
    float projectileRadius() const;

    // Returns the effects, sounds and icons; an empty record when the weapon has none.
    const WeaponAssetsRef& assets() const;
    const String& firstPersonPath() const { return assets().mainPartFP; }
    float tracerOccurrenceProbalityCoef() const { return assets().tracerOccurrenceProbality * 0.01f; }

    const Ref<WeaponRef> weaponRef;
    const String weaponId;                    // id of the record
    List<WeaponModifierData> weaponModifiers; // of a weapon with a skin
    float powerMultiplier = 1;

    float reloadInTime = 0, reloadOutTime = 0; // before the first cycle of reloading, and after the last
    float baseReloadTime = 3, baseReloadQuickTime = 1;
    float switchingShowAnimationDuration = 0.25f, switchingHideAnimationDuration = 0.25f;
    float fireAnimationDuration = 0;
    bool useMinPlaybackSpeedFire = false;
    float minPlaybackSpeedFire = 0;
    std::shared_ptr<const WeaponRecoilStats> weaponRecoilStats; // nullptr for no recoil

    std::shared_ptr<ICurve> projectileDamageCurve, projectileSpeedCurve;
    std::shared_ptr<ICurve> rateOfFireCurve; // factor on the shot interval by the progress of the spin-up
    float rateOfFireProgressTimeSec = 0, rateOfFireRestoreTimeSec = 0;
};

} // namespace Gameplay::Weapon

namespace Gameplay {

// Returns a new configuration with the run's perks. Throws an error that names a file that is missing or broken.
std::shared_ptr<WeaponConfiguration> CreateWeaponConfiguration(SingletonContext& singleton, Ref<WeaponRef> weapon);

} // namespace Gameplay
