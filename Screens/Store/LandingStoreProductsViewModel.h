#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"

namespace Kvd::Store::View {

// The products that have a button on the landing screen.
class LandingStoreProductsViewModel final : public Mvvm::IVersioned {
public:
    explicit LandingStoreProductsViewModel(StoreFactory store);

    int32_t version() const override { return _store->meta->version(); }

    const Collection<IStoreProductViewModel> products;

private:
    List<StoreProductId> GetShownProducts() const;

    const StoreFactory _store;
};
DESCRIBED(LandingStoreProductsViewModel)

} // namespace Kvd::Store::View
