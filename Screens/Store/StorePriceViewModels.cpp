#include "Screens/Store/StorePriceViewModels.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Features::Store::Presentation {

DESCRIBE(IStorePriceViewModel, BASE(Mvvm::IVersioned) PROPERTIES(priceBaseRef))
DESCRIBE(FreeStorePriceViewModel, BASE(IStorePriceViewModel) PROPERTIES(freePriceRef))
DESCRIBE(InventoryStorePriceViewModel, BASE(IStorePriceViewModel) PROPERTIES(inventoryPriceRef, inventoryPrice))
DESCRIBE(IapStorePriceViewModel, BASE(IStorePriceViewModel) PROPERTIES(iapPriceRef, isLoading, isLoaded, priceString))
DESCRIBE(OfferwallPriceViewModel, BASE(IStorePriceViewModel) PROPERTIES(offerwallPriceRef, isLoading, isAvailable))
DESCRIBE(AdsStorePriceViewModel,
    BASE(IStorePriceViewModel) PROPERTIES(adsPriceRef, placement, isReady, isOnCooldown, isSkipEnabled,
        cooldownTimeRemaining) VOLATILE(isReady, isOnCooldown, cooldownTimeRemaining))

static std::shared_ptr<IStorePriceViewModel> MakePriceViewModel(OwnScope scope, Ref<PriceBaseRef> source) {
    using Jub::DI::Construct;
    IStorePriceViewModel* made = nullptr;
    if (const auto price = source.As<AdsPriceRef>()) made = Construct<AdsStorePriceViewModel>(*scope, price);
    if (const auto price = source.As<IapPriceRef>()) made = Construct<IapStorePriceViewModel>(*scope, price);
    if (const auto price = source.As<InventoryPriceRef>())
        made = Construct<InventoryStorePriceViewModel>(*scope, price);
    if (const auto price = source.As<OfferwallPriceRef>()) made = Construct<OfferwallPriceViewModel>(*scope, price);
    if (const auto price = source.As<FreePriceRef>()) made = Construct<FreeStorePriceViewModel>(*scope, price);
    if (!made) throw ArgumentException("There is no view model for " + TypeOf(*source).name, "source");
    return std::shared_ptr<IStorePriceViewModel>(made);
}

static const MetaScopeEntry storePricesRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<IAdsStoreModel>();
    scope.Bind<IIapStoreModel>();
    scope.Share<StorePriceViewModelFactory>([](Jub::DI::IScope& services) {
        return StorePriceViewModelFactory(std::bind_front(MakePriceViewModel, OwnScope(services)));
    });
});

} // namespace Kvd::Features::Store::Presentation
