#pragma once
#include "Mvvm/ViewModelCollection.h"
#include "RecordHelpers/WeaponStatData.h"

namespace Gameplay::HUD {

// One stat of a weapon, compared with the current one. Pass the same weapon twice to show it alone.
class WeaponStatViewModel final : public Kvd::Mvvm::IVersioned {
public:
    using Weapon = std::shared_ptr<const IWeaponStatData>;

    WeaponStatViewModel(Ref<VisualStatRef> stat, Weapon current, Weapon target,
        Kvd::Mvvm::VersionSource parent = Kvd::Mvvm::Versioned::immutable)
        : statRef(stat), _currentWeapon(std::move(current)), _droppedWeapon(std::move(target)),
          _parent(std::move(parent)) {}

    int32_t version() const override { return _parent->version(); }
    double newValue() const { return _droppedWeapon->GetStatValue(statRef); }
    double currentValue() const { return _currentWeapon->GetStatValue(statRef); }
    double minValue() const { return _currentWeapon->GetMinStat(statRef); }
    double maxValue() const { return _droppedWeapon->GetMaxStat(statRef); }
    // Returns 0 for a stat whose maximum equals its minimum.
    float currentValueRatio() const;

    const Ref<VisualStatRef> statRef;

private:
    const Weapon _currentWeapon, _droppedWeapon;
    const Kvd::Mvvm::VersionSource _parent;
};
DESCRIBED(WeaponStatViewModel)

// All stats that the skin of a dropped weapon shows, compared with the weapon in hand.
class WeaponStatsViewModel final : public Kvd::Mvvm::IVersioned {
public:
    WeaponStatsViewModel();
    WeaponStatsViewModel(const WeaponStatsViewModel&) = delete;

    int32_t version() const override { return _version; }
    void droppedWeapon(Ref<WeaponRef> record, WeaponStatViewModel::Weapon weapon);
    void currentWeapon(Ref<WeaponRef> record, WeaponStatViewModel::Weapon weapon);

    std::shared_ptr<Kvd::Mvvm::ViewModelCollection<std::shared_ptr<WeaponStatViewModel>>> stats;

private:
    List<std::shared_ptr<WeaponStatViewModel>> MakeStats() const;

    Ref<WeaponRef> _droppedRef, _currentRef;
    WeaponStatViewModel::Weapon _droppedWeapon, _currentWeapon;
    int32_t _version = 0;
};
DESCRIBED(WeaponStatsViewModel)

} // namespace Gameplay::HUD

using Gameplay::HUD::WeaponStatsViewModel;
using Gameplay::HUD::WeaponStatViewModel;
