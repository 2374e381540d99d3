#pragma once
#include "Core/Contexts.h"
#include "Scene/Application.h"
#include "Screens/Store/IStorePriceViewModel.h"
#include "Store/IStoreModel.h"

namespace Gameplay {

// Buys store products, such as adverts, from within a match.
namespace StoreProductInteractor {

struct Offer {
    StoreProductId productId;
    std::shared_ptr<IStorePriceViewModel> price;
};

// Returns none when the product cannot be bought now, or the run has no store.
std::optional<Offer> FindOffer(SingletonContext& singleton, Ref<StoreProductRef> product);
// Returns whether the store has a product with this currency that may be bought during a match.
bool SellsCurrency(SingletonContext& singleton, Ref<InventoryRef> currency);
// Finishes when the window has closed.
Async<> ShowCurrencyOffers(SingletonContext& singleton, Ref<InventoryRef> currency, int64_t neededCount);
// Returns whether the product was bought; false at once while another purchase runs.
Async<bool> PurchaseAsync(SingletonContext& singleton, StoreProductId product);

} // namespace StoreProductInteractor

} // namespace Gameplay
