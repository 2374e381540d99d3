#pragma once
#include "Store/StorePricePlugin.h"

namespace Kvd::Store::Model {

// Asks the player whether he wants to pay, and returns his answer.
struct StoreConfirmBuy : std::function<Async<bool>(StoreProductId productId)> {
    using function::function;
};

// Takes items from the inventory; hard currency only after a confirmation, if the store's settings say so.
class StoreInventoryPricePlugin final : public AbstractStorePricePlugin<InventoryPriceRef> {
public:
    StoreInventoryPricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<StoreConfirmBuy> confirm)
        : AbstractStorePricePlugin(std::move(meta), std::move(analytics)), _confirm(std::move(confirm)) {}

    bool CanPurchaseInGamePlay() const override { return true; }

private:
    CanBuyErrorCode CanTakePrice(const InventoryPriceRef& price) const override;
    Async<bool> StartBuyTransaction(StoreProductId productId) override;
    void EndBuyTransaction(StoreProductId productId) const;

    const std::shared_ptr<StoreConfirmBuy> _confirm;
};

} // namespace Kvd::Store::Model
