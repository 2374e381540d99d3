#include "Screens/Store/StorePopups.h"

namespace Kvd::Store::View {

DESCRIBE(StorePopup, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) ACTIONS(Close))
DESCRIBE(StoreOfferwallPopup, BASE(StorePopup) PROPERTIES(product, timer) ACTIONS(ShowOfferwall))
DESCRIBE(StorePersistentTokenPopup, BASE(StorePopup) PROPERTIES(productGroup))
DESCRIBE(StoreQueueBoxPopupViewModel, BASE(StorePopup) PROPERTIES(queueBoxProduct))

std::optional<PersistentTokenId> FindTokenOf(const StoreProductRef& product, const PersistentTokenRules& tokens) {
    const List<InventoryItemCountPair> items = product.reward.GetItems();
    const auto item = items.IsEmpty() ? nullptr : items[0].item.As<PersistentTokenItemRef>();
    return item ? std::optional(tokens.GetTokenId(item)) : std::nullopt;
}

StoreOfferwallPopup::StoreOfferwallPopup(StoreProductId productId, StoreFactory factory)
    : StorePopup(std::move(factory)),
      _product([this, productId] { return store->catalog().IsAvailable(productId); },
          [this, productId](bool isOffered) { return isOffered ? store->GetProduct(productId) : nullptr; },
          store->meta) {}

void StoreOfferwallPopup::ShowOfferwall() {
    if (const auto card = product()) card->buyButton()->OnClickBuyButton();
    Close();
}

StorePersistentTokenPopup::StorePersistentTokenPopup(Ref<StoreProductGroupRef> group, StoreFactory factory)
    : StorePopup(std::move(factory)), _productGroup(store->GetProductGroup(group)) {
    if (!productGroup()) {
        Close();
        return;
    }
    const Ref<StoreProductRef> product = (*_productGroup->groupProducts)[0]->productRef();
    const auto token = FindTokenOf(*product, store->meta->rules.Get<PersistentTokenRules>());
    if (!token) throw InvalidOperationException("The first reward of " + product->id.id + " is no token.");
    _token = std::make_shared<PersistentTokenViewModel>(*token, store->meta);
    _stateAtOpening = GetTokenState();
}

std::shared_ptr<StoreProductGroupViewModel> StorePersistentTokenPopup::productGroup() const {
    return _productGroup->groupProducts->Count() > 0 ? _productGroup : nullptr;
}

bool StorePersistentTokenPopup::closeRequested() const {
    return RootDialog::closeRequested() || !productGroup() || GetTokenState() != _stateAtOpening;
}

} // namespace Kvd::Store::View
