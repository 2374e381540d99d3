#pragma once
#include "Screens/Store/IStorePriceViewModel.h"
#include "Store/IStoreModel.h"
#include "Streams/Subject.h"

namespace Kvd::Store::View {

class StoreViewModelsFactory;
using StoreFactory = std::shared_ptr<StoreViewModelsFactory>;

// A click buys the product, says why it can't be bought, or leads to the missing funds.
class StoreBuyButtonViewModel final : public Mvvm::IVersioned {
public:
    static constexpr const char* LID_IAPS_LOADING = "LID_IAPS_LOADING";
    static constexpr const char* LID_NETWORK_ERROR_TEXT = "LID_NETWORK_ERROR_TEXT";
    static constexpr const char* LID_STORE_IAP_PRODUCT_UNAVAILABLE = "LID_STORE_IAP_PRODUCT_UNAVAILABLE";
    static constexpr const char* LID_STORE_AD_NOT_READY = "LID_STORE_ADS_UNAVAILABLE";
    static constexpr const char* LID_STORE_PROCESSING = "LID_STORE_PROCESSING";

    // The hints for a product that is still loading, and for one that can't be had.
    static LocalizedStringId LoadingHint(const StoreProductVisualRef& visual);
    static LocalizedStringId UnavailableHint(const StoreProductVisualRef& visual);

    StoreBuyButtonViewModel(StoreFactory store, StoreProductId productId);

    int32_t version() const override;

    bool canBuy() const { return GetCode() == CanBuyErrorCode::None; }
    // Returns whether a click does anything.
    bool canHandle() const;
    bool isLocked() const;
    bool isHighlighted() const;

    void OnClickBuyButton();
    // Replaces what a click does while the product can be bought.
    void HandleBuyExternal(std::function<void()> action) { _buy = std::move(action); }

private:
    CanBuyErrorCode GetCode() const;
    void Buy() const;

    const StoreFactory _store;
    const StoreProductId _productId;
    const Ref<StoreProductRef> _productRef;
    std::function<void()> _buy;

public:
    // Emits just before the purchase starts.
    const Subject<StoreProductId> onBuy;
    const std::shared_ptr<IStorePriceViewModel> price;
    const bool useAltButton, showBuyCount;
    const int32_t buyCount;
};
DESCRIBED(StoreBuyButtonViewModel)

} // namespace Kvd::Store::View

using Kvd::Store::View::StoreBuyButtonViewModel;
