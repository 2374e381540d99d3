/*
 * Drives a buy button from the store model's verdict on one product. The state getters and the
 * click ask for that verdict afresh, so nothing here has to be invalidated when funds, loading or
 * locks change. A click either starts the purchase, through an external action if one is set, or
 * maps the refusal to a hint or to the funds dialog. What depends on the product's static data is
 * worked out once, in the constructor.
 */
#include "Screens/Store/StoreBuyButtonViewModel.h"

#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Common/Hints.h"
#include "Shell/Funds/FundsRegulator.h"

namespace Kvd::Store::View {

DESCRIBE(StoreBuyButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(canHandle, canBuy, isLocked, isHighlighted, price, useAltButton, showBuyCount,
        buyCount) ACTIONS(OnClickBuyButton) IMMUTABLE(price, useAltButton, showBuyCount, buyCount))

LocalizedStringId StoreBuyButtonViewModel::LoadingHint(const StoreProductVisualRef& visual) {
    // The product's own text wins; the common one is used only when that is empty.
    return visual.overrideLoadingLid.IsEmpty() ? LocalizedStringId(LID_IAPS_LOADING) : visual.overrideLoadingLid;
}

LocalizedStringId StoreBuyButtonViewModel::UnavailableHint(const StoreProductVisualRef& visual) {
    return visual.overrideNotAvailableLid.IsEmpty() ? LocalizedStringId(LID_STORE_IAP_PRODUCT_UNAVAILABLE)
                                                    : visual.overrideNotAvailableLid;
}

// The later members read _productRef, so it has to stay declared before them. A visual count of 0
// means that none is given and becomes 1.
StoreBuyButtonViewModel::StoreBuyButtonViewModel(StoreFactory store, StoreProductId productId)
    : _store(std::move(store)), _productId(productId), _productRef(_store->catalog().GetProductRef(productId)),
      price((*_store->scope->Resolve<StorePriceViewModelFactory>())(_productRef->price)),
      useAltButton(_productRef->price->buttonType == BuyButtonType::Gold),
      showBuyCount(_productRef->categoryRef == _store->catalog().storeSettings()->mysteryBoxCategoryRef),
      buyCount(_productRef->visualRef->count ? _productRef->visualRef->count : 1) {}

int32_t StoreBuyButtonViewModel::version() const { return _store->version(); }
CanBuyErrorCode StoreBuyButtonViewModel::GetCode() const { return _store->storeModel->CanBuy(_productId); }
bool StoreBuyButtonViewModel::isHighlighted() const { return _store->IsHighlighted(_productId); }

bool StoreBuyButtonViewModel::canHandle() const {
    using enum CanBuyErrorCode;
    const CanBuyErrorCode code = GetCode();
    // These three codes have no case in OnClickBuyButton, so a click on them would do nothing. A
    // new code needs a decision in both places.
    return code != InvalidProduct && code != CantGiveReward && code != Unknown;
}

bool StoreBuyButtonViewModel::isLocked() const {
    // Availability is checked first, so a product that has left the catalogue doesn't count as
    // locked.
    return _store->catalog().IsAvailable(_productId) && _store->catalog().IsLocked(_productId);
}

void StoreBuyButtonViewModel::OnClickBuyButton() {
    const auto hint = [this](
                          const LocalizedStringId& text) { (*_store->scope->Resolve<ShowLocalizedTextHint>())(text); };
    // The verdict may have changed since the button was drawn, so the click acts on the current
    // one.
    switch (GetCode()) {
    // An external action replaces Buy entirely: onBuy doesn't emit and the store model isn't asked
    // to buy, unless the action sees to it.
    case CanBuyErrorCode::None: return _buy ? _buy() : Buy();
    case CanBuyErrorCode::InsufficientFunds:
        // Only a price in inventory items can name what is missing; for other prices the click
        // ends here.
        if (const auto items = _productRef->price.As<InventoryPriceRef>())
            _store->scope->Resolve<IFundsRegulator>()->ShowInsufficientFunds(items->inventoryPrice);
        return;
    case CanBuyErrorCode::IapLoading: return hint(LoadingHint(*_productRef->visualRef));
    case CanBuyErrorCode::Network: return hint(LID_NETWORK_ERROR_TEXT);
    case CanBuyErrorCode::Unavailable: return hint(UnavailableHint(*_productRef->visualRef));
    case CanBuyErrorCode::Locked: return hint(_productRef->categoryRef->lidProductLocked);
    case CanBuyErrorCode::AdNotReady: return hint(LID_STORE_AD_NOT_READY);
    case CanBuyErrorCode::Processing: return hint(LID_STORE_PROCESSING);
    default: return;
    }
}

// A subscriber of `onBuy` may drop this button.
void StoreBuyButtonViewModel::Buy() const {
    // Both values are copied to locals because no member may be touched once the subscribers have
    // run.
    const std::shared_ptr<IStoreModel> store = _store->storeModel;
    const StoreProductId productId = _productId;
    // Emits through a temporary copy, so the subject in use outlives the button if a subscriber
    // destroys it.
    Subject<StoreProductId>(onBuy).OnNext(productId);
    store->Buy(productId);
}

} // namespace Kvd::Store::View
