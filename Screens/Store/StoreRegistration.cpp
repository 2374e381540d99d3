#include "Adverts/StoreAdPricePlugin.h"
#include "Purchases/StoreIapPricePlugin.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Store/LandingStoreProductsViewModel.h"
#include "Screens/Store/StorePendingRewardsService.h"
#include "Screens/Store/StorePopupService.h"
#include "Screens/Store/StoreProductLocator.h"
#include "Screens/Store/StoreRewardsProcessor.h"
#include "Shell/Navigation/PageEntries.h"
#include "Store/StoreFreePricePlugin.h"
#include "Store/StoreInventoryPricePlugin.h"

namespace Kvd::Store::View {

namespace {

using Jub::DI::IScope, Jub::DI::IScopeConfiguration;
using Windows = StoreViewModelProvider;

// The question lies below the top bar, unless the purchase starts in a dialog that would cover it there.
Async<bool> ConfirmBuy(OwnScope scope, StoreProductId productId) {
    const bool isCovered = Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExistsInStack(
        *scope->Resolve<Ibo::UI::Root::IRootViewModel>(),
        {DialogsStack::windowsWithTopBar, DialogsStack::dialogs, DialogsStack::pauseDialogs, DialogsStack::offer});
    return scope->Resolve<Windows>()->ConfirmStoreBuy(
        isCovered ? DialogsStack::offer : DialogsStack::dialogsWithTopBar, productId);
}

// The scope owns the plugins, and disposes them.
template<class Price, class Plugin> void AddPricePlugin(IStorePluginProvider& plugins, IScope& scope) {
    plugins.Add<Price>(scope.Resolve<Plugin>());
}

void BindPricePlugins(IScopeConfiguration& scope) {
    using namespace Model;
    using Features::Offerwall::Model::StoreOfferwallPricePlugin;
    scope.Bind<StoreFreePricePlugin>();
    scope.Bind<StoreInventoryPricePlugin>();
    scope.Bind<StoreAdPricePlugin>();
    scope.Bind<StoreIapPricePlugin>();
    scope.Bind<StoreOfferwallPricePlugin>();
    scope.Share<IStorePluginProvider>([](IScope& services) {
        const auto plugins = std::make_shared<IStorePluginProvider>();
        AddPricePlugin<FreePriceRef, StoreFreePricePlugin>(*plugins, services);
        AddPricePlugin<InventoryPriceRef, StoreInventoryPricePlugin>(*plugins, services);
        AddPricePlugin<AdsPriceRef, StoreAdPricePlugin>(*plugins, services);
        AddPricePlugin<IapPriceRef, StoreIapPricePlugin>(*plugins, services);
        AddPricePlugin<OfferwallPriceRef, StoreOfferwallPricePlugin>(*plugins, services);
        return plugins;
    });
    scope.Share<StoreConfirmBuy>(
        [](IScope& services) { return StoreConfirmBuy(std::bind_front(ConfirmBuy, OwnScope(services))); });
}

// Binds a function of ShowScreens.h to the provider, whose windows end with the scope. Only with a function that takes
// the caller's token do they end with that, too.
template<class Show, class Open> void BindShow(IScopeConfiguration& scope, Open open) {
    scope.Share<Show>([open](IScope& services) {
        return Show([open, windows = Jub::DI::Provider<Windows>(services)]<class... A>(A... arguments) {
            if constexpr (std::invocable<Open, Windows&, A...>)
                return std::invoke(open, *windows(), arguments...);
            else
                return [&]<size_t... I>(std::index_sequence<I...>) {
                    return std::invoke(open, *windows(), std::get<I>(std::tie(arguments...))...);
                }(std::make_index_sequence<sizeof...(A) - 1>());
        });
    });
}

void BindStoreWindows(IScopeConfiguration& scope) {
    namespace Screens = Ibo::UI::Meta;
    scope.Bind<Windows>();
    BindShow<Screens::ShowStore>(scope, &Windows::ShowStore);
    BindShow<Screens::ShowStoreProduct>(scope, &Windows::ShowStoreProduct);
    BindShow<Screens::ShowStoreInsufficientCurrencyWindow>(scope, &Windows::ShowStoreInsufficientCurrencyWindow);
    BindShow<Screens::ShowStoreSingleProductWindow>(scope, &Windows::ShowStoreSingleProductWindow);
    BindShow<Screens::ShowEnergyStore>(scope, [](Windows& windows, Ref<InventoryRef> energy, LocalizedStringId title) {
        return windows.ShowEnergyStore(energy, nullptr, title);
    });
    BindShow<Screens::ShowOffer>(scope, &Windows::ShowOffer);
    BindShow<Screens::ShowCVAOfferScreen>(scope, &Windows::ShowCVAOfferScreen);
    BindShow<Screens::ShowOfferCloseConfirm>(scope, &Windows::ShowOfferCloseConfirm);
    BindShow<Screens::ShowQueueBoxPopup>(scope, &Windows::ShowQueueBoxPopup);
    BindShow<Screens::ShowRandomDropInfo>(scope, &Windows::ShowRandomDropInfo);
    BindShow<Screens::ShowRandomDropQueueInfo>(scope, &Windows::ShowRandomDropQueueInfo);
    BindShow<Screens::ShowChainOfferPopup>(scope, &Windows::ShowChainOfferPopup);
    BindShow<Screens::ShowChainOfferWindow>(scope, &Windows::ShowChainOffersWindow);
    BindShow<Screens::ShowOfferwallPopup>(scope, &Windows::ShowOfferwallPopup);
    BindShow<Screens::ShowStorePersistentTokenPopup>(scope, &Windows::ShowStorePersistentTokenPopup);
}

const MetaScopeEntry storeRegistration([](IScopeConfiguration& scope) {
    BindPricePlugins(scope);
    BindStoreWindows(scope);
    scope.Bind<IStoreViewModelsFactory>();
    scope.Share<LocateStoreProduct>(
        [](IScope& services) { return LocateStoreProduct(std::bind_front(LocateProduct, OwnScope(services))); });
    scope.Bind<Model::StoreRewardsProcessor>();
    scope.Bind<Model::HomePopupTimer>().ReuseNone();
    BindMetaService<Model::StorePendingRewardsService>(scope);
    BindMetaService<Model::StorePopupService>(scope);
});

const ShowsOnLanding<LandingStoreProductsViewModel> landingStoreProducts(LandingPlace::Right, 50);
const PageBadge storeBadge(MainPages::Store, [](IScope& scope) { return scope.Resolve<IStoreModel>()->IsNewAny(); });

} // namespace

} // namespace Kvd::Store::View
