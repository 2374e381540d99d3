#include "Rules/Inventory/InventoryGiveReporter.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Subscriptions/SubscriptionService.h"
#include "Screens/Subscriptions/SubscriptionWindows.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Features::Subscriptions::Presentation {

namespace {

using Jub::DI::IScope;

template<class Window> Async<> ShowSubscriptionPopup(OwnScope scope, SubscriptionId id, CancellationToken token) {
    const auto navigator = scope->Resolve<MetaNavigator>();
    const Disposable popup = navigator->SetSubscriptionPopupShown();
    // During a match, the server is asked for payments only in a pause.
    const Disposable pause = navigator->SetGameplayPaused();
    const std::shared_ptr<Window> window(Jub::DI::Construct<Window>(*scope, id));
    if constexpr (std::same_as<Window, SubscriptionWindowViewModel>)
        scope->Resolve<ISubscriptionModel>()->OnPurchaseOfferShownManually(id);
    const auto root = scope->Resolve<Ibo::UI::Root::IRootViewModel>();
    co_await root->ShowDialog(window, true, token);
}

// The report only describes the benefits; nothing is given.
Async<> ShowBenefits(OwnScope scope, SubscriptionId id, CancellationToken) {
    const SubscriptionRules& rules = scope->Resolve<ISubscriptionModel>()->rules;
    InventoryGiveReporter reporter;
    for (const InventoryItemCountPair& benefit : rules.GetBenefitsRewards(id).GetItems()) {
        reporter.Push(benefit.item, benefit.count);
        reporter.WillGive(benefit.item, benefit.count);
        reporter.Pop();
    }
    const auto show = scope->Resolve<ShowGenericReward>();
    co_await (*show)(rules.configRef()->lidRewardCaption, reporter.GetReport());
}

template<class Show>
void BindFlow(Jub::DI::IScopeConfiguration& scope, Async<> (*flow)(OwnScope, SubscriptionId, CancellationToken)) {
    scope.Share<Show>([flow](IScope& services) { return Show(std::bind_front(flow, OwnScope(services))); });
}

const MetaScopeEntry subscriptionsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<SubscriptionViewModelFactory, SubscriptionViewModel>();
    scope.BindFactory<SubscriptionMascotViewModelFactory, SubscriptionMascotViewModel>();
    scope.Share<LandingSubscriptionViewModelFactory>([](IScope& services) {
        return LandingSubscriptionViewModelFactory(
            [model = services.Resolve<ISubscriptionModel>(), make = services.Resolve<SubscriptionViewModelFactory>()] {
            return (*make)(model->rules.GetLandingSubscription());
        });
    });
    BindFlow<ShowSubscriptionsWindow>(scope, ShowSubscriptionPopup<SubscriptionWindowViewModel>);
    BindFlow<Ibo::UI::Meta::ShowSubscriptionExpiredWindow>(
        scope, ShowSubscriptionPopup<SubscriptionExpiredWindowViewModel>);
    BindFlow<Ibo::UI::Meta::ShowSubscriptionBenefitReward>(scope, ShowBenefits);
    BindMetaService<Model::SubscriptionService>(scope);
});

const ShowsOnLanding<SubscriptionButtonViewModel> subscriptionButton(LandingPlace::Right, 40);

} // namespace

} // namespace Kvd::Features::Subscriptions::Presentation
