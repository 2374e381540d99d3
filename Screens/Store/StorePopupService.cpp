#include "Screens/Store/StorePopupService.h"

#include "Screens/Store/StorePopups.h"

namespace Kvd::Store::Model {

void StorePopupService::Execute() {
    if (!_timer->IsDue(!_store->uiModel->isOfferPopupShown() && !_store->catalog().IsOfferPopupsSuppressed())) return;
    const std::optional<StoreProductId> productId = ChooseProduct();
    if (!productId) return;
    if (!_store->catalog().GetProductRef(*productId)->visualRef->timerTask) _invitations->TryOpen(); // counts it
    Show(*productId).Detach();
    _popups->OnPopupShown(*productId);
}

std::optional<StoreProductId> StorePopupService::ChooseProduct() const {
    const StoreCatalogRules& catalog = _store->catalog();
    List<StoreProductId> products = catalog.GetAvailableProducts();
    catalog.SortByOrder(products);
    catalog.KeepFirstOfEachGroup(products);
    products.RemoveIf([this](StoreProductId id) { return !CanAdvertise(id); });
    for (const StoreProductId id : products)
        if (catalog.GetProductRef(id)->categoryRef->ignoreCommonPopupsCooldown) return id;
    if (products.IsEmpty() || _popups->rules.IsAllProductsOnCooldown()) return {};
    return products[0];
}

bool StorePopupService::CanAdvertise(StoreProductId productId) const {
    const StoreProductRef& product = *_store->catalog().GetProductRef(productId);
    if (!product.visualRef->hasPopup || _store->catalog().IsDisabled(productId)) return false;
    // What runs out may be missed, so it waits only after a long break, and then only if it has a price.
    if (product.visualRef->timerTask ? _invitations->areWaiting() && !product.price.As<FreePriceRef>()
                                     : !_invitations->mayOpen())
        return false;
    if (const auto price = product.price.As<IapPriceRef>(); price && !_iap->IsLoaded(price->iapRef)) return false;
    if (product.price.As<OfferwallPriceRef>() && !_offerwall->isAvailable()) return false;
    if (product.categoryRef->category == StoreCategory::PersistentToken) {
        const auto& tokens = _store->meta->rules.Get<PersistentTokenRules>();
        const std::optional<PersistentTokenId> token = View::FindTokenOf(product, tokens);
        if (!token || (tokens.IsActive(*token) && !tokens.IsExpirationWarning(*token))) return false;
    }
    return _popups->rules.CanShowProduct(productId);
}

Async<> StorePopupService::Show(StoreProductId productId) const {
    const StoreProductRef& product = *_store->catalog().GetProductRef(productId);
    const StoreCategory category = product.categoryRef->category;
    if (category == StoreCategory::PersistentToken) return _windows->ShowStorePersistentTokenPopup(productId);
    if (category == StoreCategory::QueueBoxes) return _windows->ShowQueueBoxPopup(productId);
    if (const auto chain = product.catalogRef.As<StoreChainCatalogRef>()) return _windows->ShowChainOfferPopup(chain);
    if (product.price.As<OfferwallPriceRef>()) return _windows->ShowOfferwallPopup(productId);
    return _windows->ShowOffer(Ibo::UI::DialogsStack::dialogs, productId);
}

} // namespace Kvd::Store::Model
