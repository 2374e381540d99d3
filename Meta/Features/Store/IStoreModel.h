#pragma once
#include "Store/StoreCatalogRules.h"
#include "Tasks/Async.h"

namespace Kvd::Store::Model {

enum class CanBuyErrorCode : int32_t {
    None,
    InvalidProduct,
    InsufficientFunds,
    CantGiveReward,
    IapLoading,
    Network,
    Unavailable,
    Locked,
    AdNotReady,
    Unknown,
    Processing,
};
DESCRIBED(CanBuyErrorCode)

// The client's facade of the store, for every screen that sells something.
class IStoreModel {
public:
    virtual ~IStoreModel() = default;

    virtual const StoreCatalogRules& catalogRules() const = 0;
    // Returns none unless the catalogue offers the product or has it on cooldown.
    virtual std::optional<StoreProductId> GetStoreProductIdByRef(Ref<StoreProductRef> product) const {
        return catalogRules().GetStoreProductIdByRef(product);
    }
    // Returns the first offered product that can give the item, and one that is used up only if no other is left.
    // Category None searches the store's own pages.
    virtual std::optional<StoreProductId> GetProductByReward(Ref<InventoryRef> item, StoreCategory category) const = 0;

    virtual CanBuyErrorCode CanBuy(StoreProductId productId) const = 0;
    virtual bool CanBuyAnyProductInCategory(Ref<StoreCategoryRef> category) const = 0;
    // Returns whether the product was paid for; false at once for one that can't be bought. The reward is given later,
    // by StorePendingRewardsService.
    virtual Async<bool> BuyAsync(StoreProductId productId) = 0;
    void Buy(StoreProductId productId) {
        const Async<bool> purchase = BuyAsync(productId);
        if (purchase.IsFaulted()) purchase.Result();
    }

    // Return whether a product, a category's tab or any tab shows a badge.
    virtual bool IsNew(StoreProductId productId) const = 0;
    virtual bool IsNew(Ref<StoreCategoryRef> category) const = 0;
    virtual bool IsNewAny() const = 0;
    // Remove the badges that go once they are seen.
    virtual void MarkAsShown(StoreProductId productId) = 0;
    virtual void MarkAsShown(Ref<StoreCategoryRef> category) = 0;

    virtual int32_t GetTotalBoughtCount(StoreProductId productId) const = 0;
    virtual int32_t GetTotalBoughtCount(Ref<StoreProductRef> product) const = 0;
    virtual bool IsGamePlayPurchaseEnabled() const = 0;
    virtual bool IsGamePlayPurchaseEnabledForProduct(StoreProductId productId) const = 0;
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::CanBuyErrorCode;
using Kvd::Store::Model::IStoreModel;
