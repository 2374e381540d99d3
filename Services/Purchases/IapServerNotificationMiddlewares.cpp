#include "Purchases/IapServerNotificationMiddlewares.h"

#include "Offerwall/OfferwallRules.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Iap::ServerNotifications {

using Portable::OfferwallNotification;

// Calls the handler for the notification's class, and passes the notification on.
static void Dispatch(
    MiddlewareContext<NotificationContext>& context, auto onSubscription, auto onPurchase, auto onCredit) {
    const IServerNotification* notification = &context.value.serverNotification;
    const auto tryHandle = [&]<class T>(Tag<T>, auto handle) {
        const T* own = dynamic_cast<const T*>(notification);
        if (own) handle(*own);
        return own != nullptr;
    };
    // A subscription's notification derives from that of a purchase, so it is tested first.
    context.value.isHandled |= tryHandle(Tag<SubscriptionNotification>(), onSubscription) ||
                               tryHandle(Tag<IapNotification>(), onPurchase) ||
                               tryHandle(Tag<OfferwallNotification>(), onCredit);
    context.Next();
}

void IapServerNotificationClientMiddleware::Handle(MiddlewareContext<NotificationContext>& context) {
    Dispatch(context, [this](const auto& subscription) { _iap()->OnSubscriptionNotification(subscription); },
        [this](const auto& purchase) { _iap()->OnIapNotification(purchase); },
        [this](const auto& credit) { _offerwall()->OnOfferwallNotification(credit); });
}

void IapServerNotificationServerMiddleware::Handle(MiddlewareContext<NotificationContext>& context) {
    PlayRules& rules = context.value.playRules;
    const auto renew = [&](const SubscriptionNotification& paid) {
        rules.Get<SubscriptionRules>().UpdateExpiration(
            paid.productId, paid.expireTime, paid.paymentUSD, paid.iapTransactionId);
    };
    Dispatch(context, renew, [&](const auto& purchase) {
        HandleIapNotification(rules, purchase);
    }, [&](const auto& credit) { rules.Get<OfferwallRules>().ApplyTransaction(credit.notificationId, credit.amount); });
}

void IapServerNotificationServerMiddleware::HandleIapNotification(
    PlayRules& rules, const IapNotification& purchase) const {
    const IEndBuyResult result =
        rules.Get<StoreRules>().SettlePayment(DecodePayload(*_json, purchase.developerPayload).pendingRewardId,
            purchase.iapTransactionId, purchase.purchaseTime, purchase.productId);
    if (std::holds_alternative<SuccessfulBuy>(result)) return;
    const char* kind =
        std::holds_alternative<InvalidPendingRewardId>(result) ? "InvalidPendingRewardId" : "PendingRewardNotFound";
    _crashlytics->LogException(std::make_exception_ptr(
        InvalidOperationException(Format("Failed to give rewards for iap: {0}. {1} and product {2}", kind,
            purchase.iapTransactionId, purchase.productId))));
}

} // namespace Kvd::Iap::ServerNotifications
