#include "Purchases/StoreIapPricePlugin.h"

namespace Kvd::Store::Model {

using Iap::IapTransaction;

StoreIapPricePlugin::StoreIapPricePlugin(std::shared_ptr<MetaModel> model,
    std::shared_ptr<IClientGameAnalytics> analytics, std::shared_ptr<IIapModel> iap,
    std::shared_ptr<IStoreUIModel> storeUI, ServerProtocolType protocol)
    : AbstractStorePricePlugin(std::move(model), std::move(analytics)), _iap(std::move(iap)),
      _storeUI(std::move(storeUI)), _pending(meta->rules.Get<StorePendingRewardsRules>()),
      _isOffline(protocol == ServerProtocolType::Offline),
      _transactions(_iap->transaction().Subscribe([this](const IapTransaction* step) { OnTransaction(*step); })) {}

void StoreIapPricePlugin::Dispose() {
    _transactions.Dispose();
    tasks.End();
}

CanBuyErrorCode StoreIapPricePlugin::CanTakePrice(const IapPriceRef& price) const {
    if (!_iap->isReady().value()) return CanBuyErrorCode::Network;
    if (!_iap->hasProducts().value()) return CanBuyErrorCode::IapLoading;
    if (!_iap->IsLoaded(price.iapRef)) return CanBuyErrorCode::Unavailable;
    return _isStarting || _iap->isProcessing().value() ? CanBuyErrorCode::Processing : CanBuyErrorCode::None;
}

Async<bool> StoreIapPricePlugin::StartBuyTransaction(StoreProductId productId) {
    const Ref<IapPriceRef> price = &PriceOf(productId);
    const Ref<StoreProductRef> product = catalogRules.GetProductRef(productId);
    StorePendingRewardAnalyticsData data = AnalyticsDataOf(productId);
    data.storeBuyOrigin = _storeUI->buyOrigin();

    _isStarting = true;
    Disposable started([this] { _isStarting = false; });
    const auto rewardId = co_await store.BeginBuyForIap.Confirmed(productId, price->iapRef->productId, data);
    started.Dispose();
    Async<bool> purchase = _iap->Buy(price, StorePendingRewardsRules::GeneratePayload(rewardId));
    analytics->LogStorePurchaseStart(price->iapRef, product, data.storeBuyOrigin);
    co_return co_await std::move(purchase);
}

void StoreIapPricePlugin::OnTransaction(const IapTransaction& transaction) const {
    switch (transaction.kind) {
    case IapTransaction::Kind::Successful: return BeginTopUp(transaction);
    case IapTransaction::Kind::Claimed: return Claim(transaction);
    case IapTransaction::Kind::Failed: return LogFailure(transaction);
    }
    throw InvalidOperationException(Format("Not supported transaction {0}", transaction.iapTransactionId));
}

// A purchase that the bank started by itself has no pending reward yet.
void StoreIapPricePlugin::BeginTopUp(const IapTransaction& transaction) const {
    if (transaction.payload.topUpProducts == nullptr) return;
    const std::optional<StoreProductId> id = store.rules.GetAvailableTopUpProduct(transaction.payload.topUpProducts);
    if (!id) throw InvalidOperationException("No available products received in payload");
    StorePendingRewardAnalyticsData data = AnalyticsDataOf(*id, transaction.iapTransactionId);
    data.source = StorePendingRewardSource::TopUp;
    data.storeBuyOrigin = _storeUI->buyOrigin();
    store.BeginBuyForIap(*id, transaction.productId, data);
}

// Sends no command: the server runs the same rule when it consumes its notification. If the payment's reward is gone,
// the offline server grants the product anew. A backend doesn't: it has granted it before, and reports it again.
void StoreIapPricePlugin::Claim(const IapTransaction& transaction) const {
    const bool isFirst = store.rules.GetIapPaymentsCount() == 0;
    const auto endBuy = _isOffline ? &StoreRules::SettlePayment : &StoreRules::EndBuyForIap;
    IEndBuyResult result;
    meta->RunRule([&] {
        result = (meta->rules.Get<StoreRules>().*endBuy)(transaction.payload.pendingRewardId,
            transaction.iapTransactionId, transaction.purchaseTime, transaction.productId);
    });
    const auto* success = std::get_if<SuccessfulBuy>(&result);
    if (!success) return;
    const StorePendingRewardAnalyticsData data = _pending.GetAnalyticsData(success->validatedPendingRewardId);
    meta->RequestRulesUpdate();
    if (isFirst) analytics->LogFirstPurchase();
    if (data.source == StorePendingRewardSource::Store)
        analytics->LogStorePurchaseSuccess(data, _iap->GetIapRef(transaction.productId));
}

// The pending reward stays, for a payment that arrives after all.
void StoreIapPricePlugin::LogFailure(const IapTransaction& transaction) const {
    std::optional<StorePendingRewardId> id = transaction.payload.pendingRewardId;
    if (!id || !_pending.HasPendingRewardId(*id))
        id = _pending.FindPendingReward(transaction.iapTransactionId, DateTime::Min, {});
    if (id)
        analytics->LogStorePurchaseFail(_pending.GetAnalyticsData(*id), _iap->GetIapRef(transaction.productId),
            transaction.iapTransactionId, transaction.reason);
}

} // namespace Kvd::Store::Model
