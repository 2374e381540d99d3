#include "Subscriptions/SubscriptionRules.h"

#include "Current/Subscriptions.h"
#include "Records/FeatureConditions.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::Subscriptions::Rules {

namespace {

const MetaFeature<SubscriptionRules> subscriptionFeature;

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
