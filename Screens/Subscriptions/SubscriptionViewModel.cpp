#include "Screens/Subscriptions/SubscriptionViewModel.h"

#include "Rules/MetaRegistration.h"

namespace Kvd::Features::Subscriptions::Presentation {

DESCRIBE(SubscriptionViewModel, BASE(Mvvm::IVersioned) PROPERTIES(isActive, isPaid, subscriptionRef, visualRef)
                                    IMMUTABLE(subscriptionRef, visualRef))

static const MetaRegistration subscriptionRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope
        .Register<LandingSubscriptionViewModelFactory>([](Jub::DI::IScope& own) {
        return LandingSubscriptionViewModelFactory([meta = own.Resolve<MetaModel>()] {
            const Ref<SubscriptionRef> subscription =
                meta->rules.configRef.subscriptionsConfigRef->landingSubscriptionRef;
            return std::make_shared<SubscriptionViewModel>(subscription, meta);
        });
    }).ReuseScope();
});

} // namespace Kvd::Features::Subscriptions::Presentation
