#pragma once
#include "Screens/Store/AbstractProductGroupViewModel.h"

namespace Kvd::Store::View {

// One thing that can be bought in several ways: a box for a key, for an advert, or ten at once.
class StoreProductGroupViewModel final : public AbstractProductGroupViewModel {
public:
    StoreProductGroupViewModel(
        StoreFactory store, Ref<StoreProductGroupRef> group, StoreViewModelsFactory::OnBuyProduct onBuy);

    std::shared_ptr<IStoreProductViewModel> sampleProduct() const { return Shown(); }
    std::shared_ptr<TaskViewModel> removeTimer() const override { return _removeTimer.value(); }
    bool isHighlighted() const override;
    bool badgeVisible() const override { return _badgeVisible.value(); }

    // One product of each sub-group, the smallest count first.
    const Collection<IStoreProductViewModel> groupProducts;

private:
    StoreProductId Pick(List<StoreProductId> products) const override { return products[0]; }
    List<StoreProductId> PickVariants() const;
    std::shared_ptr<TaskViewModel> FindRemoveTimer() const;

    const Query<TaskViewModel> _removeTimer;
    const Mvvm::ValueQuery<bool> _badgeVisible;
};
DESCRIBED(StoreProductGroupViewModel)

} // namespace Kvd::Store::View
