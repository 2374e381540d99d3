#include "Shell/WeaponStats/WeaponStatViewModel.h"

#include "Types/Describe.h"

namespace Gameplay::HUD {

DESCRIBE(WeaponStatViewModel,
    BASE(Kvd::Mvvm::IVersioned) PROPERTIES(statRef, newValue, currentValue, minValue, maxValue, currentValueRatio))
DESCRIBE(WeaponStatsViewModel, BASE(Kvd::Mvvm::IVersioned) PROPERTIES(stats))

float WeaponStatViewModel::currentValueRatio() const {
    const double range = maxValue() - minValue();
    return range == 0 ? 0 : static_cast<float>((currentValue() - minValue()) / range);
}

WeaponStatsViewModel::WeaponStatsViewModel()
    : stats(decltype(stats)::element_type::Create([this] { return MakeStats(); }, Kvd::Mvvm::Versioned::By(*this))) {}

void WeaponStatsViewModel::droppedWeapon(Ref<WeaponRef> record, WeaponStatViewModel::Weapon weapon) {
    _droppedRef = record;
    _droppedWeapon = std::move(weapon);
    _version++;
}

void WeaponStatsViewModel::currentWeapon(WeaponStatViewModel::Weapon weapon) {
    _currentWeapon = std::move(weapon);
    _version++;
}

List<std::shared_ptr<WeaponStatViewModel>> WeaponStatsViewModel::MakeStats() const {
    List<std::shared_ptr<WeaponStatViewModel>> rows;
    if (!_droppedWeapon) return rows;
    const auto& current = _currentWeapon ? _currentWeapon : _droppedWeapon;
    for (const Ref<VisualStatRef> stat : _droppedRef->weaponSkinRef->visualStats)
        rows.Add(std::make_shared<WeaponStatViewModel>(stat, current, _droppedWeapon));
    return rows;
}

} // namespace Gameplay::HUD
