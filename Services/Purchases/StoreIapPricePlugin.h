#pragma once
#include "Purchases/IapModel.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Store/StorePricePlugin.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Store::Model {

// Takes real money. A purchase first saves a pending reward, which the claimed transaction validates, also after a
// restart.
class StoreIapPricePlugin final : public AbstractStorePricePlugin<IapPriceRef>, public IDisposable {
public:
    StoreIapPricePlugin(std::shared_ptr<MetaModel> meta, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<IIapModel> iap, std::shared_ptr<IStoreUIModel> storeUI, ServerProtocolType protocol);
    void Dispose() override;

    bool CanPurchaseInGamePlay() const override { return catalogRules.IsGamePlayIapPurchaseEnabled(); }

private:
    CanBuyErrorCode CanTakePrice(const IapPriceRef& price) const override;
    Async<bool> StartBuyTransaction(StoreProductId productId) override;

    void OnTransaction(const Iap::IapTransaction& transaction) const;
    void BeginTopUp(const Iap::IapTransaction& transaction) const;
    void Claim(const Iap::IapTransaction& transaction) const;
    void LogFailure(const Iap::IapTransaction& transaction) const;

    const std::shared_ptr<IIapModel> _iap;
    const std::shared_ptr<IStoreUIModel> _storeUI;
    const StorePendingRewardsRules& _pending;
    const bool _isOffline;
    bool _isStarting = false; // until the server has saved the pending reward
    Disposable _transactions;
};

} // namespace Kvd::Store::Model
