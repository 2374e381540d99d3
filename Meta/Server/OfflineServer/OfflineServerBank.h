#pragma once
#include "Server/OfflineServer/OfflineServer.h"
#include "Streams/CompositeDisposable.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Iap::ServerNotifications::Portable {

// A purchase that the shop was paid for.
struct IapNotification : IServerNotification {
    String productId, developerPayload, iapTransactionId;
    DateTime purchaseTime;
};
DESCRIBED(IapNotification)

struct SubscriptionNotification final : IapNotification {
    DateTime expireTime;
    bool isTrialPeriod = false;
    float paymentUSD = 0;
};
DESCRIBED(SubscriptionNotification)

// Units that a partner has credited for a task of the offerwall.
struct OfferwallNotification final : IServerNotification {
    int32_t amount = 0;
};
DESCRIBED(OfferwallNotification)

} // namespace Kvd::Iap::ServerNotifications::Portable

namespace Kvd::ServerProtocol::Offline {

struct BankTransaction {
    String productId, transactionId, developerPayload;
    DateTime purchaseTime;
    std::optional<DateTime> expireTime; // of a subscription
    std::optional<double> paymentUSD;
};

// The shop's till. It reports a purchase again in each run of the program until the transaction is closed.
class IOfflineServerBank {
public:
    virtual ~IOfflineServerBank() = default;

    // The last ones, or none.
    virtual const ReadOnlyReactiveProperty<std::shared_ptr<const BankTransaction>>& successfulConsumableBuy() const = 0;
    virtual const ReadOnlyReactiveProperty<std::shared_ptr<const BankTransaction>>&
    successfulSubscriptionBuy() const = 0;
    // The player has what was paid for.
    virtual void CloseTransaction(const String& productId, const String& transactionId) = 0;
};

// Reports purchases to the server.
class OfflinePurchases {
public:
    OfflinePurchases(std::shared_ptr<OfflineServer> server, std::shared_ptr<const IReference> reference,
        std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<ITimeContext> clock,
        std::shared_ptr<IOfflineServerBank> bank);

private:
    void OnSuccessfulBuy(const BankTransaction& transaction);
    void OnSuccessfulSubscriptionBuy(const BankTransaction& transaction);
    void Notify(std::shared_ptr<IServerNotification> notification, const BankTransaction& transaction);

    std::shared_ptr<OfflineServer> _server;
    std::shared_ptr<const IReference> _reference;
    std::shared_ptr<OfflineSaveStorage> _saves;
    std::shared_ptr<ITimeContext> _clock;
    std::shared_ptr<IOfflineServerBank> _bank;
    CompositeDisposable _disposables;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::IOfflineServerBank;
