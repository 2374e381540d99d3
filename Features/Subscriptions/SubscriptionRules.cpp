#include "Subscriptions/SubscriptionRules.h"

#include "Current/Subscriptions.h"
#include "Meta/MetaFeature.h"
#include "Records/FeatureConditions.h"

namespace Kvd::Features::Subscriptions::Rules {

namespace {

const MetaFeature<SubscriptionRules> feature;

} // namespace

SubscriptionRules::SubscriptionRules(PlayRules& rules) : _subscriptions(rules.state) {
    rules.conditionRules.Add<Reference::SubscriptionActiveConditionRef>([this](const auto& condition) {
        return IsActive(condition.subscriptionRef) && (!condition.payedOnly || IsPaid(condition.subscriptionRef));
    });
}

bool SubscriptionRules::IsActive(Ref<SubscriptionRef> subscription) const {
    const auto status = _subscriptions.GetOrDefault(&SubscriptionState::subscriptionRef, subscription).status;
    return status == SubscriptionStatus::ActiveTrial || status == SubscriptionStatus::ActivePaid;
}

bool SubscriptionRules::IsPaid(Ref<SubscriptionRef> subscription) const {
    return _subscriptions.GetOrDefault(&SubscriptionState::subscriptionRef, subscription).payCounter != 0;
}

} // namespace Kvd::Features::Subscriptions::Rules
