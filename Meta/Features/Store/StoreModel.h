#pragma once
#include "Current/Forward.h"
#include "Records/Store.h"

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

// What the player can buy.
class IStoreModel {
public:
    virtual ~IStoreModel() = default;

    // Only of products that the catalogue offers.
    virtual std::optional<StoreProductId> GetStoreProductIdByRef(Ref<StoreProductRef> product) const = 0;
    virtual CanBuyErrorCode CanBuy(StoreProductId productId) const = 0;
    // What can't be bought is ignored.
    virtual void Buy(StoreProductId productId) = 0;
    virtual int32_t GetTotalBoughtCount(StoreProductId productId) const = 0;
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::CanBuyErrorCode;
using Kvd::Store::Model::IStoreModel;
