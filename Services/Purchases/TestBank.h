#pragma once
#include "DI/Scope.h"
#include "Files/Preferences.h"
#include "Purchases/IBank.h"
#include "Records/Subscriptions.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Server/OfflineServer/OfflineServerBank.h"

namespace Kvd::Iap {

// The test bank's windows. Each returns the player's answer.
struct ITestBankWindows {
    virtual ~ITestBankWindows() = default;

    virtual Async<bool> ConfirmPurchase(Ref<IapRefBase> product, String price, CancellationToken token) = 0;
    // Asks the player to confirm a cancellation; without a plan it only says that there is nothing to cancel.
    virtual Async<bool> ConfirmCancellation(Ref<SubscriptionPlanRef> plan, CancellationToken token) = 0;
};

// What the test bank keeps between runs of the program.
struct TestBankLedger {
    struct Payment {
        String productId, transactionId, developerPayload;
        DateTime purchaseTime;
        std::optional<DateTime> expireTime;
    };
    struct Subscription {
        String productId;
        DateTime renewalTime;
        bool isCancelled = false;
    };

    List<Payment> openPayments; // until the server has saved what they bought
    List<Subscription> subscriptions;
};
DESCRIBED(TestBankLedger::Payment)
DESCRIBED(TestBankLedger::Subscription)
DESCRIBED(TestBankLedger)

// Stands in for the platform's shop on a desktop: it asks the player, takes no money, and reports the purchase to the
// offline server. A backend would not accept its payments, so online it is not available.
class TestBank final : public IBank, public IOfflineServerBank {
public:
    using Reported = ReadOnlyReactiveProperty<std::shared_ptr<const ServerProtocol::Offline::BankTransaction>>;

    TestBank(std::shared_ptr<IReference> reference, std::shared_ptr<Preferences> preferences,
        Jub::DI::Keyed<String, "playerId"> playerId, std::shared_ptr<JSON::IJSON> json,
        std::shared_ptr<ITimeContext> clock, ServerProtocolType protocol, Jub::DI::Provider<ITestBankWindows> windows);

    bool isAvailable() const override { return _isOffline; }
    bool isSubscriptionsAvailable() const override { return _isOffline; }
    bool isLoadingProducts() const override { return false; }
    const List<BankProduct>& products() const override { return _products; }

    Async<> LoadProducts(CancellationToken token) override;
    Async<BankPurchaseResult> Buy(String productId, String developerPayload, CancellationToken token) override;
    void RestorePurchases() override;
    Async<> ShowSubscriptionManager(CancellationToken token) override;

    const Reported& successfulConsumableBuy() const override { return _consumable; }
    const Reported& successfulSubscriptionBuy() const override { return _subscription; }
    void CloseTransaction(const String& productId, const String& transactionId) override;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using Transaction = ServerProtocol::Offline::BankTransaction;

    void Subscribe(const SubscriptionPlanRef& plan);
    void RenewSubscriptions();
    void Report(const TestBankLedger::Payment& payment) const;
    void Save() const;

    const std::shared_ptr<IReference> _reference;
    const std::shared_ptr<Preferences> _preferences;
    const String _key;
    const std::shared_ptr<JSON::IJSON> _json;
    const std::shared_ptr<ITimeContext> _clock;
    const bool _isOffline;
    const Jub::DI::Provider<ITestBankWindows> _windows;
    TestBankLedger _ledger;
    List<BankProduct> _products;
    const ReactiveProperty<std::shared_ptr<const Transaction>> _consumable, _subscription;
    mutable TaskScope _tasks;
};

// Returns the record that is sold under this id of the platform's shop, or none.
Ref<IapRefBase> FindIapRef(const IReference& reference, const String& productId);

} // namespace Kvd::Iap
