#pragma once
#include "Rules/Command.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Features::Subscriptions {

// The subscriptions' model: queries through `rules`, and the commands. Purchases and renewals arrive as notifications.
class SubscriptionServerProtocol final : public FeatureModel<SubscriptionRules, "subscription"> {
public:
    using FeatureModel::FeatureModel;

    bool IsPurchaseAvailable(SubscriptionId id) const { return rules.IsAvailable(id) && !rules.IsActive(id); }

    COMMAND(ClaimExpirationNotification, subscriptionId);
    COMMAND(OnPurchaseOfferShown, subscriptionId);
    COMMAND(OnPurchaseOfferShownManually, subscriptionId);
};
using ISubscriptionModel = SubscriptionServerProtocol;

} // namespace Kvd::Features::Subscriptions

using Kvd::Features::Subscriptions::ISubscriptionModel;
using Kvd::Features::Subscriptions::SubscriptionServerProtocol;
