#include "Screens/Store/StoreProductLocator.h"

#include "OfferwallClient/OfferwallModel.h"
#include "Screens/Store/StoreViewModelProvider.h"
#include "Shell/Common/Hints.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::Store::View {

static Async<> LocateOfferwall(OwnScope scope, StoreProductId productId, Ref<StoreProductRef> product) {
    const auto offerwall = scope->Resolve<IOfferwallModel>();
    const auto storeUI = scope->Resolve<IStoreUIModel>();
    const auto hint = scope->Resolve<ShowLocalizedTextHint>();
    if (offerwall->isLoading() || offerwall->isLoggingIn())
        co_return (*hint)(StoreBuyButtonViewModel::LoadingHint(*product->visualRef));
    if (!offerwall->isAvailable()) co_return (*hint)(StoreBuyButtonViewModel::UnavailableHint(*product->visualRef));
    storeUI->OnLandingIconClicked();
    scope->Resolve<IClientGameAnalytics>()->LogAdClickedOfferwall(product);
    scope->Resolve<IStoreModel>()->MarkAsShown(productId);
    co_await offerwall->ShowOfferwall(product);
    storeUI->ResetOrigin();
}

static Async<> Locate(OwnScope scope, StoreProductId productId) {
    const StoreCatalogRules& catalog = scope->Resolve<IStoreModel>()->catalogRules();
    const Ref<StoreProductRef> product = catalog.GetProductRef(productId);
    const Ref<StoreCategoryRef> category = product->categoryRef;
    const auto storeUI = scope->Resolve<IStoreUIModel>();
    const auto windows = scope->Resolve<StoreViewModelProvider>();
    storeUI->OnProductLocate();

    if (product->price.As<OfferwallPriceRef>()) return LocateOfferwall(scope, productId, product);
    if (category == catalog.storeSettings()->landingCVACategoryRef) return windows->ShowCVAOfferScreen(productId);
    if (const auto chain = product->catalogRef.As<StoreChainCatalogRef>()) return windows->ShowChainOffersWindow(chain);
    if (category->category == StoreCategory::PersistentToken) return windows->ShowStorePersistentTokenPopup(productId);
    if (category->category != StoreCategory::QueueBoxes && product->visualRef->hasPopup)
        return windows->ShowOffer(DialogsStack::dialogs, productId);
    if (catalog.GetMainCategories().Contains(category)) {
        scope->Resolve<INavigationInteractor>()->NavigateTo({.page = MainPages::Store, .storeProductId = productId});
        storeUI->OnProductLocate(true);
    }
    return []() -> Async<> { co_return; }();
}

Async<> LocateProduct(OwnScope scope, StoreProductId productId) {
    // An offer may have opened by itself just before the player's press.
    if (scope->Resolve<StoreViewModelProvider>()->IsOfferDialogActive(productId)) co_return;
    co_await Locate(scope, productId);
}

} // namespace Kvd::Store::View
