#include "Server/OfflineServer/OfflineServerBank.h"

#include "Current/GameState.h"
#include "Records/Subscriptions.h"
#include "Streams/Tasks.h"

namespace Kvd::Iap::ServerNotifications::Portable {

DESCRIBE(IapNotification, BASE(IServerNotification) FIELDS(productId, developerPayload, iapTransactionId, purchaseTime))
DESCRIBE(SubscriptionNotification, BASE(IapNotification) FIELDS(expireTime, isTrialPeriod, paymentUSD))
DESCRIBE(OfferwallNotification, BASE(IServerNotification) FIELDS(amount))

} // namespace Kvd::Iap::ServerNotifications::Portable

namespace Kvd::ServerProtocol::Offline {

using namespace Iap::ServerNotifications::Portable;
using Features::Subscriptions::Rules::SubscriptionStatus;

namespace {

template<class T> std::shared_ptr<T> NotificationOf(const BankTransaction& transaction) {
    auto notification = std::make_shared<T>();
    notification->productId = transaction.productId;
    notification->developerPayload = transaction.developerPayload;
    notification->iapTransactionId = transaction.transactionId;
    notification->purchaseTime = transaction.purchaseTime;
    return notification;
}

} // namespace

OfflinePurchases::OfflinePurchases(std::shared_ptr<OfflineServer> server, std::shared_ptr<const IReference> reference,
    std::shared_ptr<OfflineSaveStorage> saves, std::shared_ptr<ITimeContext> clock,
    std::shared_ptr<IOfflineServerBank> bank)
    : _server(std::move(server)), _reference(std::move(reference)), _saves(std::move(saves)), _clock(std::move(clock)),
      _bank(std::move(bank)) {
    // Never at once: the bank may already have transactions, which must wait until the session has started.
    const auto observe = [this](const auto& bought, auto notify) {
        ObserveOnMainThread(bought)
            .Subscribe([this, notify](const auto& transaction) {
            if (transaction) (this->*notify)(*transaction);
        }).AddTo(_disposables);
    };
    observe(_bank->successfulConsumableBuy(), &OfflinePurchases::OnSuccessfulBuy);
    observe(_bank->successfulSubscriptionBuy(), &OfflinePurchases::OnSuccessfulSubscriptionBuy);
}

void OfflinePurchases::OnSuccessfulBuy(const BankTransaction& transaction) {
    Notify(NotificationOf<IapNotification>(transaction), transaction);
}

void OfflinePurchases::OnSuccessfulSubscriptionBuy(const BankTransaction& transaction) {
    Ref<SubscriptionPlanRef> plan;
    for (const Ref<SubscriptionPlanRef> each : _reference->GetAll<SubscriptionPlanRef>())
        if (each->productId == transaction.productId) plan = each;
    if (!plan) throw InvalidDataException("Missing SubscriptionPlanRef for productId: " + transaction.productId);

    const SubscriptionState* current = nullptr;
    const std::shared_ptr<GameState> state = _saves->Load();
    if (state)
        for (const auto& [id, row] : state->subscriptionStateTable.items)
            if (row->subscriptionRef == plan->subscriptionRef) current = row.get();

    const Ref<SubscriptionPeriodRef> trial = plan->subscriptionRef->trialPeriod;
    auto notification = NotificationOf<SubscriptionNotification>(transaction);
    notification->isTrialPeriod = trial && (!current || current->status == SubscriptionStatus::Initial);
    const Ref<SubscriptionPeriodRef> period = notification->isTrialPeriod ? trial : plan->periodRef;
    const DateTime now = _clock->utcTime();
    notification->expireTime =
        transaction.expireTime.value_or((current ? std::max(current->expireTime, now) : now) + period->period);
    const double price = notification->isTrialPeriod ? 0 : plan->defaultPriceMils * 0.001;
    notification->paymentUSD = static_cast<float>(transaction.paymentUSD.value_or(price));
    Notify(std::move(notification), transaction);
}

void OfflinePurchases::Notify(std::shared_ptr<IServerNotification> notification, const BankTransaction& transaction) {
    _server->AddNotification(
        std::move(notification), {"purchase " + transaction.transactionId,
                                     [bank = _bank, product = transaction.productId, id = transaction.transactionId] {
        bank->CloseTransaction(product, id);
    }});
}

} // namespace Kvd::ServerProtocol::Offline
