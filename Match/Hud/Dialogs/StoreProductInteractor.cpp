#include "Hud/Dialogs/StoreProductInteractor.h"

#include "Core/Components/Singleton.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::StoreProductInteractor {

std::optional<StoreProductId> FindOffer(SingletonContext& singleton, Ref<StoreProductRef> product) {
    const auto store = singleton.services().TryResolve<IStoreModel>();
    const auto id = store && product ? store->GetStoreProductIdByRef(product) : std::nullopt;
    return id && store->CanBuy(*id) == CanBuyErrorCode::None ? id : std::nullopt;
}

bool SellsCurrency(SingletonContext&, Ref<InventoryRef>) { return false; }

Async<> ShowCurrencyOffers(SingletonContext&, Ref<InventoryRef>, int64_t) { co_return; }

Async<bool> PurchaseAsync(SingletonContext& singleton, StoreProductId product) {
    const SingletonEntity match = singleton.uniqueEntity();
    if (match.Has<PurchaseInProgressComponent>()) co_return false;
    const auto store = singleton.services().Resolve<IStoreModel>();
    const CancellationToken roomEnd = singleton.services().cts.Token();
    match.Set<PurchaseInProgressComponent>(true);
    const Disposable done([&] {
        if (!roomEnd.IsCancellationRequested()) match.Set<PurchaseInProgressComponent>(false);
    });
    const int32_t before = store->GetTotalBoughtCount(product);
    store->Buy(product);
    while (store->GetTotalBoughtCount(product) == before && store->CanBuy(product) == CanBuyErrorCode::Processing)
        co_await Application::Get().NextFrame(roomEnd);
    co_return store->GetTotalBoughtCount(product) > before;
}

} // namespace Gameplay::StoreProductInteractor
