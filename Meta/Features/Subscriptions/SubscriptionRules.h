#pragma once
#include "Records/Subscriptions.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Subscriptions::Rules {

// Tells which subscriptions the player has.
class SubscriptionRules {
public:
    explicit SubscriptionRules(PlayRules& rules);

    bool IsActive(Ref<SubscriptionRef> subscription) const;
    // Not those that only began with a trial or came from a token.
    bool IsPaid(Ref<SubscriptionRef> subscription) const;

private:
    TrackedTable<SubscriptionState> _subscriptions;
};

} // namespace Kvd::Features::Subscriptions::Rules

using Kvd::Features::Subscriptions::Rules::SubscriptionRules;
