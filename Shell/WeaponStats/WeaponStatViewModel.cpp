/*
 * Builds the comparison rows for a dropped weapon and the one in hand. Each setter stores a weapon
 * with its record and raises the version, which the stats collection is tied to. MakeStats makes
 * one row for each stat of the dropped weapon's skin.
 */
#include "Shell/WeaponStats/WeaponStatViewModel.h"

#include "Types/Describe.h"

namespace Gameplay::HUD {

DESCRIBE(WeaponStatViewModel,
    BASE(Kvd::Mvvm::IVersioned) PROPERTIES(statRef, newValue, currentValue, minValue, maxValue, currentValueRatio))
DESCRIBE(WeaponStatsViewModel, BASE(Kvd::Mvvm::IVersioned) PROPERTIES(stats))

float WeaponStatViewModel::currentValueRatio() const {
    // With a range from 20 to 120, a current value of 70 gives 0.5. The result isn't clamped.
    const double range = maxValue() - minValue();
    return range == 0 ? 0 : static_cast<float>((currentValue() - minValue()) / range);
}

// The collection's callback holds this, so the object must stay where it is and can't be copied.
WeaponStatsViewModel::WeaponStatsViewModel()
    : stats(decltype(stats)::element_type::Create([this] { return MakeStats(); }, Kvd::Mvvm::Versioned::By(*this))) {}

void WeaponStatsViewModel::droppedWeapon(Ref<WeaponRef> record, WeaponStatViewModel::Weapon weapon) {
    _droppedRef = record;
    _droppedWeapon = std::move(weapon);
    _version++;
}

void WeaponStatsViewModel::currentWeapon(Ref<WeaponRef> record, WeaponStatViewModel::Weapon weapon) {
    _currentRef = record;
    _currentWeapon = std::move(weapon);
    _version++;
}

List<std::shared_ptr<WeaponStatViewModel>> WeaponStatsViewModel::MakeStats() const {
    List<std::shared_ptr<WeaponStatViewModel>> rows;
    if (!_droppedWeapon) return rows;
    for (const Ref<VisualStatRef> stat : _droppedRef->weaponSkinRef->visualStats) {
        // The time to reload one shell can't be compared with that for a magazine.
        const bool isComparable = _currentRef && _currentRef->weaponSkinRef->visualStats.Contains(stat);
        // Without a comparable stat the dropped weapon takes both places, so the row shows no
        // difference.
        rows.Add(std::make_shared<WeaponStatViewModel>(
            stat, isComparable ? _currentWeapon : _droppedWeapon, _droppedWeapon));
    }
    return rows;
}

} // namespace Gameplay::HUD
