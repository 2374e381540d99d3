#pragma once
#include "Rules/Command.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Features::Subscriptions {

// The subscriptions' commands. Purchases and renewals arrive as notifications instead.
class SubscriptionServerProtocol final : public FeatureModel<SubscriptionRules, "subscription"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(ClaimExpirationNotification, subscriptionId);
    COMMAND(OnPurchaseOfferShown, subscriptionId);
    COMMAND(OnPurchaseOfferShownManually, subscriptionId);
};

} // namespace Kvd::Features::Subscriptions

using Kvd::Features::Subscriptions::SubscriptionServerProtocol;
