#pragma once
#include "Rules/Command.h"
#include "Store/StoreRules.h"

namespace Kvd::Store {

// The purchase commands. Screens buy through `IStoreModel`, which picks the command for the product's price.
class StoreServerProtocol final : public FeatureModel<StoreRules, "store"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(BuyForFree, productId, transactionId, analyticsData);
    COMMAND(BuyForInventory, productId, transactionId, analyticsData);
    COMMAND(BeginBuyForIap, productId, iapProductId, analyticsData);
    COMMAND(BeginBuyForAds, productId, analyticsData);
    COMMAND(BuyForAdsWithSkip, productId, analyticsData);
    COMMAND(EndBuyForAds, adShowId, isSucceeded, transactionId, revenueMicros);
};

} // namespace Kvd::Store

using Kvd::Store::StoreServerProtocol;
