/*
 * Binds a region pack to a count label and an optional badge. Bind reads the number of packs from
 * the surrounding product once and writes the badge, then returns an update callback that
 * recalculates the total. Show remembers the last number, so the label is rewritten only when it
 * changes.
 */
#include "Bindings/ViewBinder.h"
#include "Records/Campaign.h"
#include "Screens/Store/StoreProductViewModel.h"
#include "Text/Format.h"
#include "Ui/Label.h"

namespace Kvd::RegionPacks::Store::Presentation {

// Shows how much the packs of the product around it would give now, and how many packs those are.
class RegionPackStoreView final : public Component, public Mvvm::IBindableBase {
public:
    Handle<Label> _countText, _badgeText; // the second is optional
    String _badgeCountFieldName = "packCount";

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context) override {
        const auto pack = viewModel.As<RegionPackViewModel>();
        if (!pack) return {};
        const auto product = context.GetParent<IStoreProductViewModel>();
        // Without a product around it, or without a first reward, the view counts as one pack.
        const int64_t packs = product && product->firstReward() ? product->firstReward()->count() : 1;
        if (_badgeText)
            _badgeText->text(context.Get<ILocalization>()
                    ->GetStringSafe(pack->regionPackRef->badgeLid)
                    .Replace("{" + _badgeCountFieldName + "}", Format("{0}", packs)));
        // Forgets the number of the previous binding, so the first update writes the label even if
        // the count is equal.
        _shownCount.reset();
        // The number of packs is fixed at binding, while rewardCount is read again on each update:
        // 3 packs of 200 show 600, and 750 once a pack gives 250.
        const auto update = [this, pack, packs] { Show(packs * pack->rewardCount()); };
        update();
        return {update, Disposable()};
    }

private:
    void Show(int64_t count) {
        // The exchange stores the new count and yields the old one; an empty optional differs from
        // any number.
        if (std::exchange(_shownCount, count) != count) _countText->text(ToText(count, "N0", ' '));
    }

    std::optional<int64_t> _shownCount;
};
DESCRIBED(RegionPackStoreView)
DESCRIBE(RegionPackStoreView, BASE(Component) FIELDS(_countText, _badgeText, _badgeCountFieldName))

} // namespace Kvd::RegionPacks::Store::Presentation
