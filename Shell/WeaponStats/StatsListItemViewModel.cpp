/*
 * Follows two streams of weapons and turns them into the numbers of one stat, which a view then
 * writes and draws. The view model's constructor subscribes to both streams and updates four
 * reactive properties. The view's Bind combines those properties with the localized format and
 * passes each result to Show.
 */
#include "Shell/WeaponStats/StatsListItemViewModel.h"

#include "Bindings/ViewBinder.h"
#include "Shell/WeaponStats/StatComparisonView.h"
#include "Streams/Combine.h"
#include "Types/Describe.h"

namespace Kvd::Hux::Meta::Presentation {

DESCRIBE(StatsListItemViewModel, PROPERTIES(statIcon, uiStatLid))

StatsListItemViewModel::StatsListItemViewModel(const Weapons& slotted, const Weapons& compared, Ref<VisualStatRef> stat)
    : statIcon(stat->icon), uiStatLid(stat->lidTitle), lidValueFormat(stat->lidFormat), digitsCount(stat->digitsCount),
      inversed(stat->inversed) {
    const auto both = [](const Weapons::Item& first, const Weapons::Item& second) { return std::pair(first, second); };
    // Nothing is set until both streams have given a weapon. The callback holds this, so the
    // subscription must not outlive the object.
    _subscription = CombineLatest(both, slotted, compared).Subscribe([this, stat](const auto& weapons) {
        // The slotted weapon supplies the range and the current value, and the compared one
        // supplies just the new value.
        maxValue.value(weapons.first->GetMaxStat(stat));
        currentValue.value(weapons.first->GetStatValue(stat));
        newValue.value(weapons.second->GetStatValue(stat));
        minValue.value(weapons.first->GetMinStat(stat));
    });
}

// Not used by the game.
struct StatsListItemView final : ::Gameplay::HUD::StatComparisonView, Mvvm::IBindable<StatsListItemViewModel> {
    Mvvm::BindingHandle Bind(
        std::shared_ptr<StatsListItemViewModel> stat, const Mvvm::BindingContext& context) override {
        const auto localization = context.Get<ILocalization>();
        statNameLabel->text(localization->GetStringSafe(stat->uiStatLid));
        const auto compare = [stat, format = localization->GetStringSafe(stat->lidValueFormat)](
                                 double current, double other, double min, double max) {
            return ::Gameplay::HUD::StatComparison{current, other, min, max, format, stat->digitsCount, stat->inversed};
        };
        // The streams push their changes, so the update function has nothing to do. The view must
        // outlive the subscription, which holds this.
        return {[] {}, CombineLatest(compare, stat->currentValue, stat->newValue, stat->minValue, stat->maxValue)
                           .Subscribe([this](const ::Gameplay::HUD::StatComparison& values) { Show(values); })};
    }

    Handle<Label> statNameLabel;
};
DESCRIBED(StatsListItemView)
DESCRIBE(StatsListItemView, BASE(::Gameplay::HUD::StatComparisonView) FIELDS(statNameLabel))

} // namespace Kvd::Hux::Meta::Presentation
