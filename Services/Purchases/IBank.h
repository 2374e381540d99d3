#pragma once
#include "Streams/ReactiveProperty.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Iap {

struct BankProduct {
    String id, formattedPrice;
};

enum class PurchaseStatus : int32_t { Paid, Cancelled, Failed, TimedOut };

struct BankPurchaseResult {
    PurchaseStatus status = PurchaseStatus::Failed;
    String transactionId; // of a paid purchase
    String errorCode, message;
};

// The platform's shop, which takes real money. It tells the server of each payment, and the server tells the game.
class IBank {
public:
    virtual ~IBank() = default;

    virtual bool isAvailable() const = 0;
    virtual bool isSubscriptionsAvailable() const = 0;
    virtual bool isLoadingProducts() const = 0;
    // Products of the bank; empty until they are loaded.
    virtual const List<BankProduct>& products() const = 0;

    virtual Async<> LoadProducts(CancellationToken token) = 0;
    // The payload comes back with the server's notification.
    virtual Async<BankPurchaseResult> Buy(String productId, String developerPayload, CancellationToken token) = 0;
    // Reports again the payments that the server has not confirmed, and renewals that are due.
    virtual void RestorePurchases() = 0;
    virtual Async<> ShowSubscriptionManager(CancellationToken token) = 0;
};

} // namespace Kvd::Iap

using Kvd::Iap::IBank;
