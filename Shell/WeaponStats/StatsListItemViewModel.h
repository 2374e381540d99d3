#pragma once
#include "RecordHelpers/WeaponStatData.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Hux::Meta::Presentation {

// One stat of two weapons that change over time: the one in the slot, and the one that it is compared with. Not used by
// the game.
class StatsListItemViewModel final {
public:
    using Weapons = Observable<std::shared_ptr<const IWeaponStatData>>;

    StatsListItemViewModel(const Weapons& slotted, const Weapons& compared, Ref<VisualStatRef> stat);

    const String statIcon;
    const LocalizedStringId uiStatLid, lidValueFormat;
    const int32_t digitsCount;
    const bool inversed;
    const ReactiveProperty<double> currentValue, newValue, minValue, maxValue;

private:
    Disposable _subscription;
};
DESCRIBED(StatsListItemViewModel)

} // namespace Kvd::Hux::Meta::Presentation
