#include "Hud/Dialogs/StoreProductInteractor.h"

#include "Core/Components/Singleton.h"
#include "Core/ServiceLocator.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Gameplay::StoreProductInteractor {

std::optional<Offer> FindOffer(SingletonContext& singleton, Ref<StoreProductRef> product) {
    const auto store = singleton.services().TryResolve<IStoreModel>();
    const auto id = store && product ? store->GetStoreProductIdByRef(product) : std::nullopt;
    if (!id || !store->IsGamePlayPurchaseEnabledForProduct(*id) || store->CanBuy(*id) != CanBuyErrorCode::None)
        return std::nullopt;
    return Offer{*id, (*singleton.services().Resolve<StorePriceViewModelFactory>())(product->price)};
}

bool SellsCurrency(SingletonContext& singleton, Ref<InventoryRef> currency) {
    const auto store = singleton.services().TryResolve<IStoreModel>();
    const auto id = store ? store->GetProductByReward(currency, StoreCategory::Currency) : std::nullopt;
    return id && store->IsGamePlayPurchaseEnabledForProduct(*id);
}

Async<> ShowCurrencyOffers(SingletonContext& singleton, Ref<InventoryRef> currency, int64_t neededCount) {
    const auto show = singleton.services().Resolve<Kvd::Ibo::UI::Meta::ShowStoreInsufficientCurrencyWindow>();
    return (*show)(currency, neededCount, singleton.services().cts.Token());
}

Async<bool> PurchaseAsync(SingletonContext& singleton, StoreProductId product) {
    const SingletonEntity match = singleton.uniqueEntity();
    if (match.Has<PurchaseInProgressComponent>()) co_return false;
    const auto store = singleton.services().Resolve<IStoreModel>();
    const CancellationToken roomEnd = singleton.services().cts.Token();
    match.Set<PurchaseInProgressComponent>(true);
    const Disposable done([&] {
        if (!roomEnd.IsCancellationRequested()) match.Set<PurchaseInProgressComponent>(false);
    });
    const bool isBought = co_await store->BuyAsync(product);
    co_return isBought && !roomEnd.IsCancellationRequested();
}

} // namespace Gameplay::StoreProductInteractor
