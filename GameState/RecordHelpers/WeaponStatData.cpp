#include "RecordHelpers/WeaponStatData.h"

namespace Kvd::Features::Gameplay::Drop::Presentation {

WeaponStatData::WeaponStatData(const WeaponRarityRef& rarity, Ref<WeaponStatsRef> stats, float powerMultiplier,
    const WeaponsConfigRef& config, WeaponStatRangeMode mode)
    : _statsRef(stats), _powerMultiplier(powerMultiplier),
      _minStats(mode == WeaponStatRangeMode::Rarity ? &rarity.minStats : &config.totalMinStats),
      _maxStats(mode == WeaponStatRangeMode::Rarity ? &rarity.maxStats : &config.totalMaxStats) {}

double WeaponStatData::Scale(Ref<VisualStatRef> stat, const double* value) const {
    if (!value) return 0;
    return stat->stat == WeaponStats::power ? std::nearbyint(*value * _powerMultiplier) : *value;
}

} // namespace Kvd::Features::Gameplay::Drop::Presentation
