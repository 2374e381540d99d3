#pragma once
#include "DI/OwnScope.h"
#include "Purchases/IapTransactions.h"
#include "Records/Subscriptions.h"
#include "Rules/MetaModel.h"
#include "Server/OfflineServer/OfflineServerBank.h"
#include "Streams/Subject.h"

namespace Kvd::Iap {

using ServerNotifications::Portable::IapNotification;
using ServerNotifications::Portable::SubscriptionNotification;

// Covers the screens while a purchase is open, until the result is disposed.
struct ShowStorePendingScreenBlocker : std::function<Disposable()> {
    using function::function;
};
// Tell the player that a purchase did not go through. Each finishes when its window is closed.
struct ShowBankBuyFailedDelegate : std::function<Async<>(String errorCode, String message, CancellationToken token)> {
    using function::function;
};
struct ShowBankBuyTimeoutDelegate : std::function<Async<>(CancellationToken token)> {
    using function::function;
};
struct ShowBankBuyCancelledDelegate : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// The client's side of purchases for real money, one at a time. It grants nothing itself: the store's price plugin and
// the subscription service act on its transactions.
class IapModel final : public IDisposable {
public:
    IapModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IBank> bank, OwnScope scope)
        : _meta(std::move(meta)), _bank(std::move(bank)), _scope(scope) {}

    // Loads the products, and from then on keeps checking whether the bank is available.
    void Start() { WatchBank().Detach(); }
    void Dispose() override;

    bool isBankAvailable() const { return _bank->isAvailable(); }
    bool isSubscriptionsAvailable() const { return isBankAvailable() && _bank->isSubscriptionsAvailable(); }
    const ReadOnlyReactiveProperty<bool>& isReady() const { return _isReady; }
    const ReadOnlyReactiveProperty<bool>& hasProducts() const { return _hasProducts; }
    const ReadOnlyReactiveProperty<bool>& isProcessing() const { return _isProcessing; }

    bool IsLoading(Ref<IapRefBase> product) const { return _bank->isLoadingProducts() && !IsLoaded(product); }
    bool IsLoaded(Ref<IapRefBase> product) const { return Find(product) != nullptr; }
    // Returns the bank's own text, or an empty one for a product that is not loaded.
    String GetPriceString(Ref<IapRefBase> product) const;
    Ref<IapRefBase> GetIapRef(const String& productId) const;

    // Returns whether the purchase was claimed; false at once while another one is open. A payment that is claimed
    // after the time-out still arrives.
    Async<bool> Buy(Ref<IapPriceRef> price, IapDeveloperPayload payload);
    Async<bool> Buy(Ref<SubscriptionPlanRef> plan);
    void RestorePurchases();

    const Observable<const IapTransaction*>& transaction() const { return _transaction; }
    const Observable<SubscriptionTransaction>& subscriptionTransaction() const { return _subscriptionTransaction; }

    void OnIapNotification(const IapNotification& notification);
    void OnSubscriptionNotification(const SubscriptionNotification& notification);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using Report = std::function<void(const BankPurchaseResult&)>;

    const BankProduct* Find(Ref<IapRefBase> product) const;
    Async<> WatchBank();
    void SetFlag(const ReactiveProperty<bool>& flag, bool value) const;
    Async<bool> Purchase(String productId, String payload, Report report);
    Async<BankPurchaseResult> PayAndClaim(String productId, String payload, Report report);
    Async<BankPurchaseResult> Pay(String productId, String payload);
    void ShowFailure(const BankPurchaseResult& result) const;
    Async<> AskServerSoon() const;

    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<IBank> _bank;
    const OwnScope _scope;
    const ReactiveProperty<bool> _isReady{false}, _hasProducts{false}, _isProcessing{false};
    const Subject<const IapTransaction*> _transaction;
    const Subject<SubscriptionTransaction> _subscriptionTransaction;
    Set<String> _claimed; // transaction ids
    bool _isDisposed = false;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};
using IIapModel = IapModel;

// Returns an empty payload for a text that is empty or can't be decoded.
IapDeveloperPayload DecodePayload(JSON::IJSON& json, const String& text);

} // namespace Kvd::Iap

using Kvd::Iap::IIapModel;
