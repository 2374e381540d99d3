#pragma once
#include "Records/Armory.h"
#include "Records/Weapons.h"

namespace Kvd::Features::Gameplay::Drop::Presentation {

// Where the bars of a weapon's stats begin and end: across all weapons, or within its rarity.
enum class WeaponStatRangeMode : int32_t { Total, Rarity };

// The stats of a weapon as they are shown. Its power is multiplied by the player's, and rounded.
class WeaponStatData {
public:
    WeaponStatData(const WeaponRarityRef& rarity, Ref<WeaponStatsRef> stats, float powerMultiplier,
        const WeaponsConfigRef& config, WeaponStatRangeMode mode);

    // Each returns 0 for a stat that the records lack.
    double GetStatValue(Ref<VisualStatRef> stat) const { return Scale(stat, _statsRef->stats.Find(stat->stat)); }
    double GetMinStat(Ref<VisualStatRef> stat) const { return Scale(stat, _minStats->Find(stat)); }
    double GetMaxStat(Ref<VisualStatRef> stat) const { return Scale(stat, _maxStats->Find(stat)); }

private:
    double Scale(Ref<VisualStatRef> stat, const double* value) const;

    Ref<WeaponStatsRef> _statsRef;
    float _powerMultiplier;
    const Map<Ref<VisualStatRef>, double>*_minStats, *_maxStats;
};

using IWeaponStatData = WeaponStatData;

} // namespace Kvd::Features::Gameplay::Drop::Presentation

using Kvd::Features::Gameplay::Drop::Presentation::IWeaponStatData;
using Kvd::Features::Gameplay::Drop::Presentation::WeaponStatData;
using Kvd::Features::Gameplay::Drop::Presentation::WeaponStatRangeMode;
