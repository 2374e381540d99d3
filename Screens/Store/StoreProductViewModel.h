#pragma once
#include "Rules/MetaModel.h"
#include "Store/StoreModel.h"

namespace Kvd::Store::Presentation {

// A product with its button.
class StoreProductViewModel final : public Mvvm::IVersioned {
public:
    StoreProductViewModel(StoreProductId productId, std::shared_ptr<IStoreModel> store, std::shared_ptr<MetaModel> meta)
        : _productId(productId), _store(std::move(store)), _meta(std::move(meta)) {}

    int32_t version() const override { return _meta->version(); }

    bool canBuy() const { return _store->CanBuy(_productId) == CanBuyErrorCode::None; }
    void Buy() const { _store->Buy(_productId); }

private:
    const StoreProductId _productId;
    std::shared_ptr<IStoreModel> _store;
    std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(StoreProductViewModel)

struct StoreProductViewModelFactory : std::function<std::shared_ptr<StoreProductViewModel>(StoreProductId)> {
    using function::function;
};

} // namespace Kvd::Store::Presentation

using Kvd::Store::Presentation::StoreProductViewModel;
using Kvd::Store::Presentation::StoreProductViewModelFactory;
