#pragma once
#include "Rules/MetaModel.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Features::Subscriptions::Presentation {

// A subscription, shown beside what it gives.
class SubscriptionViewModel final : public Mvvm::IVersioned {
public:
    SubscriptionViewModel(Ref<SubscriptionRef> subscription, std::shared_ptr<MetaModel> meta)
        : subscriptionRef(subscription), visualRef(subscription->visualRef), _meta(std::move(meta)),
          _rules(_meta->rules.Get<SubscriptionRules>()) {}

    int32_t version() const override { return _meta->version(); }

    bool isActive() const { return _rules.IsActive(subscriptionRef); }
    bool isPaid() const { return _rules.IsPaid(subscriptionRef); }

    const Ref<SubscriptionRef> subscriptionRef;
    const Ref<SubscriptionVisualRef> visualRef;

private:
    std::shared_ptr<MetaModel> _meta;
    const SubscriptionRules& _rules;
};
DESCRIBED(SubscriptionViewModel)

// Makes that of the subscription which the screens speak of.
struct LandingSubscriptionViewModelFactory : std::function<std::shared_ptr<SubscriptionViewModel>()> {
    using function::function;
};

} // namespace Kvd::Features::Subscriptions::Presentation

using Kvd::Features::Subscriptions::Presentation::LandingSubscriptionViewModelFactory;
using Kvd::Features::Subscriptions::Presentation::SubscriptionViewModel;
