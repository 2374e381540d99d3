#pragma once
#include "Purchases/IBank.h"
#include "Store/StorePendingRewardsRules.h"

namespace Kvd::Iap {

// The steps of a purchase for real money: paid at the platform's shop, then claimed, which means confirmed by the
// server and ready to be granted; or failed.
struct IapTransaction {
    enum class Kind { Successful, Claimed, Failed };

    Kind kind;
    String productId, iapTransactionId;
    DateTime purchaseTime;
    const IapDeveloperPayload& payload;
    String reason; // of a failure
};

struct FailedSubscriptionTransaction {
    String productId;
};
struct SuccessfulSubscriptionTransaction {
    String productId;
};
struct ClaimedSubscriptionTransaction {
    String productId;
    DateTime expireTime;
    float paymentUSD = 0;
    String iapTransactionId;
};
using SubscriptionTransaction =
    std::variant<FailedSubscriptionTransaction, SuccessfulSubscriptionTransaction, ClaimedSubscriptionTransaction>;

} // namespace Kvd::Iap
