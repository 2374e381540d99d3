/*
 * Sells products that cost nothing: the price check passes unconditionally, and the purchase goes
 * through without a question to the player or a payment to wait for.
 */
#pragma once
#include "Files/Guid.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Store::Model {

class StoreFreePricePlugin final : public AbstractStorePricePlugin<FreePriceRef> {
public:
    StoreFreePricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics)
        : AbstractStorePricePlugin(std::move(meta), std::move(analytics)) {}

    bool CanPurchaseInGamePlay() const override { return true; }

private:
    CanBuyErrorCode CanTakePrice(const FreePriceRef&) const override { return CanBuyErrorCode::None; }
    Async<bool> StartBuyTransaction(StoreProductId productId) override {
        const String id = NewGuid();
        // One fresh id serves as both the purchase id and the analytics transaction id, which ties
        // the two together.
        store.BuyForFree(productId, id, {.transactionId = id, .ecoSource = analytics->GetEcoSource(productId)});
        co_return true;
    }
};

} // namespace Kvd::Store::Model
