#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Store::View {

// Asks before hard currency is spent. It closes unconfirmed when the product goes.
class StoreBuyConfirmViewModel final : public Ibo::UI::RootDialog<> {
public:
    StoreBuyConfirmViewModel(Ibo::UI::DialogsStack stack, StoreProductId productId, StoreFactory store);

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || !_store->catalog().IsAvailable(_productId);
    }

    LocalizedStringId productName() const { return product->name(); }
    // Name of the reward's first item, as the static data gives it.
    LocalizedStringId itemName() const {
        return _first.item ? UIEntityUtils::GetLidName(_first.item) : LocalizedStringId();
    }
    int64_t itemCount() const { return _first.count; }
    bool isSingleItem() const { return product->productRef()->reward.Count() == 1; }
    // Returns whether the rewards are listed. A single thing is seen in the product's picture.
    bool showsRewards() const { return !product->regionPack() && !(isSingleItem() && _first.count == 1); }
    bool isConfirmed() const { return _isConfirmed; }

    const std::shared_ptr<IStoreProductViewModel> product;
    const std::shared_ptr<StoreBuyButtonViewModel> buttonBuy;

private:
    const Ibo::UI::DialogsStack _stack;
    const StoreProductId _productId;
    const StoreFactory _store;
    InventoryItemCountPair _first;
    bool _isConfirmed = false;
};
DESCRIBED(StoreBuyConfirmViewModel)

} // namespace Kvd::Store::View
