#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"

namespace Kvd::Features::Subscriptions::Rules {

enum class SubscriptionStatus : int32_t { Initial, ActiveTrial, ActivePaid, Expired };
DESCRIBED(SubscriptionStatus)

struct SubscriptionState {
    Ref<SubscriptionRef> subscriptionRef;
    SubscriptionStatus status{};
    Ref<SubscriptionPlanRef> currentPlanRef;
    DateTime expireTime;
    bool isInfinite = false;
    bool isExpirationPending = false;
    DateTime expirationPendingStart;
    bool isExpirationClaimed = false;
    int32_t payCounter = 0;
    int32_t popupCounter = 0;
    DateTime cooldownTill;
};

enum class SubscriptionType : int32_t { NotInitialized, Ambiguous, Subscription, Token };
DESCRIBED(SubscriptionType)

struct SubscriptionsCommonState {
    SubscriptionType subscriptionType{};
};

} // namespace Kvd::Features::Subscriptions::Rules

namespace Kvd::Features::PersistentToken::State {

struct PersistentTokenState {
    Ref<PersistentTokenRef> tokenRef;
    DateTime expireTime;
    bool isInfinite = false; // never expires
};

} // namespace Kvd::Features::PersistentToken::State
