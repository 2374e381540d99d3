#include "Current/Subscriptions.h"

#include "Types/Describe.h"

namespace Kvd::Features::Subscriptions::Rules {

DESCRIBE(SubscriptionStatus, VALUES(Initial, ActiveTrial, ActivePaid, Expired))
DESCRIBE(SubscriptionState,
    FIELDS(subscriptionRef, status, currentPlanRef, expireTime, isInfinite, isExpirationPending, expirationPendingStart,
        isExpirationClaimed, payCounter, popupCounter, cooldownTill) UNIQUE(subscriptionRef))
DESCRIBE(SubscriptionType, VALUES(NotInitialized, Ambiguous, Subscription, Token))
DESCRIBE(SubscriptionsCommonState, FIELDS(subscriptionType))

} // namespace Kvd::Features::Subscriptions::Rules

namespace Kvd::Features::PersistentToken::State {

DESCRIBE(PersistentTokenState, FIELDS(tokenRef, expireTime, isInfinite) UNIQUE(tokenRef))

} // namespace Kvd::Features::PersistentToken::State
