/*
 * Backs two dialogs for a chain of offers: a popup with the current step and a window with the
 * next several. Both derive their content from the catalogue through queries tied to the meta
 * model, so steps advance as products become unavailable. The timers follow the first step found,
 * and running out of steps is what makes either dialog ask to close.
 */
#include "Screens/Store/StoreChainOffers.h"

namespace Kvd::Store::View {

DESCRIBE(StoreChainOfferPopup, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
                                   PROPERTIES(product, chainCatalogRef, timer) ACTIONS(LocateAndClose, Close))
DESCRIBE(StoreChainOffersWindow, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
                                     PROPERTIES(interstitial, products, timer, chainCatalogRef) ACTIONS(Close))

StoreChainOfferPopup::StoreChainOfferPopup(Ref<StoreChainCatalogRef> chain, StoreFactory store)
    : chainCatalogRef(chain), _store(std::move(store)),
      _product([this] { return FindCurrentStep(); },
          [this](std::optional<StoreProductId> id) { return id ? _store->GetProduct(*id) : nullptr; }, _store->meta),
      _timer([this] {
          // The timer depends on the current step, so it is null once the chain has none.
          return product() ? _store->GetTimer(product()->productId(), chainCatalogRef->timerTaskRef) : nullptr;
      }, _store->meta) {}

// The chain's order decides: the first step with an available product is the current one. Unlike
// GetSteps, this doesn't skip disabled products.
std::optional<StoreProductId> StoreChainOfferPopup::FindCurrentStep() const {
    for (const Ref<StoreProductRef> step : chainCatalogRef->products)
        if (const auto id = _store->catalog().GetAvailableProductId(step)) return id;
    return {};
}

void StoreChainOfferPopup::LocateAndClose() {
    // The last step may have gone by the time of the click; then the popup just closes.
    if (product()) product()->LocateProduct();
    Close();
}

StoreChainOffersWindow::StoreChainOffersWindow(Ref<StoreChainCatalogRef> chain, StoreFactory store)
    : chainCatalogRef(chain),
      products(Collection<StoreProductListItemViewModel>::element_type::Create([this] { return GetSteps(); },
          [this](const Step& step) { return _store->GetProductListItem(_store->GetProduct(step.first), step.second); },
          store->meta)),
      _store(std::move(store)),
      _timer(
          [this] {
              // The first listed step sets the timer for the whole window.
              return products->Count() > 0
                         ? _store->GetTimer((*products)[0]->item->productId(), chainCatalogRef->timerTaskRef)
                         : nullptr;
          }, _store->meta),
      _onClose(_store->uiModel->SetOfferPopupShown()) {
    // Runs in the body because building the list needs _store, which is declared after products.
    // The check is made once, so steps that appear later don't add an interstitial.
    for (const auto& step : *products)
        if (step->item->productRef()->price.As<IapPriceRef>())
            interstitial = std::make_shared<InterstitialViewModel>(_store->meta);
}

List<StoreChainOffersWindow::Step> StoreChainOffersWindow::GetSteps() const {
    List<Step> steps;
    for (const Ref<StoreProductRef> product : chainCatalogRef->products) {
        // Only listed steps count towards the limit, and 0 or less means no limit. With a limit of
        // 3 and the first two steps gone, steps three to five are listed at positions 0, 1 and 2.
        if (chainCatalogRef->pageLimit > 0 && steps.Count() == chainCatalogRef->pageLimit) break;
        const std::optional<StoreProductId> id = _store->catalog().GetAvailableProductId(product);
        // The count before the addition is the new step's position, so positions have no gaps
        // where steps were skipped.
        if (id && !_store->catalog().IsDisabled(*id)) steps.Add({*id, steps.Count()});
    }
    return steps;
}

void StoreChainOffersWindow::Close() {
    // The base class closes the dialog first; then the handle from SetOfferPopupShown, held since
    // construction, is given back.
    RootDialog::Close();
    _onClose.Dispose();
}

} // namespace Kvd::Store::View
