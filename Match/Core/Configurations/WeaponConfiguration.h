#pragma once
#include "Core/Forward.h"
#include "Records/Weapons.h"

namespace Kvd::Features::Gameplay::Modifiers {

struct WeaponModifierData {
    Ref<ModifierRef> modifierRef;
    bool isPassive = false; // also while the weapon is not in hand
};

} // namespace Kvd::Features::Gameplay::Modifiers

namespace Gameplay::Weapon {

using Kvd::Features::Gameplay::Modifiers::WeaponModifierData;

// A weapon as its records describe it. It never changes.
struct WeaponConfiguration {
    // With these perks; those of its skin when there are none.
    explicit WeaponConfiguration(Ref<WeaponRef> weapon, const List<Ref<WeaponPerkRef>>& perks = nullptr);

    // 0 when the record has no such number.
    float GetValue(WeaponStats stat) const;
    // Between two shots, before anything changes it.
    float ShotIntervalSeconds() const { return 60 / GetValue(WeaponStats::rateOfFire); }

    const Ref<WeaponRef> weaponRef;
    List<WeaponModifierData> weaponModifiers; // of a weapon with a skin
    std::shared_ptr<ICurve> projectileDamageCurve, projectileSpeedCurve;
    float reloadInTime = 0, reloadOutTime = 0; // before the first cycle of reloading, and after the last
    float switchingShowAnimationDuration = 0, switchingHideAnimationDuration = 0; // until it is in hand, or put away
    std::shared_ptr<ICurve> rateOfFireCurve; // factor on the interval between shots, by the time of continuous fire
};

} // namespace Gameplay::Weapon
