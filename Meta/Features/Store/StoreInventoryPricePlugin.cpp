/*
 * Sells products for inventory items. A price that holds hard currency waits for the player's
 * answer when the store settings ask for it, and other prices are taken without a question. The
 * purchase and its analytics transaction share one new id.
 */
#include "Store/StoreInventoryPricePlugin.h"

#include "Files/Guid.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"

namespace Kvd::Store::Model {

CanBuyErrorCode StoreInventoryPricePlugin::CanTakePrice(const InventoryPriceRef& price) const {
    return meta->rules.inventory.CanTake(price.inventoryPrice) ? CanBuyErrorCode::None
                                                               : CanBuyErrorCode::InsufficientFunds;
}

Async<bool> StoreInventoryPricePlugin::StartBuyTransaction(StoreProductId productId) {
    const Ref<InventoryRef> hardCurrency = meta->rules.configRef.currencyHc;
    if (catalogRules.storeSettings()->showBuyConfirmForHC &&
        PriceOf(productId).inventoryPrice.items.Contains(hardCurrency)) {
        // The product may have run out while the question was open.
        if (!co_await (*_confirm)(productId) || CanBuy(productId) != CanBuyErrorCode::None) co_return false;
    }
    // Reached directly when no question is needed, otherwise only after a yes and a second CanBuy.
    EndBuyTransaction(productId);
    co_return true;
}

void StoreInventoryPricePlugin::EndBuyTransaction(StoreProductId productId) const {
    // The purchase may remove the product from the catalogue.
    const Ref<StoreProductRef> product = catalogRules.GetProductRef(productId);
    const InventoryItemsPrice& price = PriceOf(productId).inventoryPrice;
    const String id = NewGuid();
    // Opened before the purchase and given the spent items after it, so the spending is logged
    // once BuyForInventory has returned without throwing.
    const auto transaction = analytics->StartEcoTransaction(analytics->GetEcoSink(productId), id);
    store.BuyForInventory(productId, id, AnalyticsDataOf(productId, id));
    transaction->LogItemsSpent(price.items, product);
}

} // namespace Kvd::Store::Model
