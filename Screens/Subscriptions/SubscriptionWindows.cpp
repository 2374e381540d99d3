#include "Screens/Subscriptions/SubscriptionWindows.h"

#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Subscriptions::Presentation {

DESCRIBE(SubscriptionWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(subscription, primePlan) ACTIONS(ShowRewards, Close))
DESCRIBE(SubscriptionExpiredWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(subscription) ACTIONS(Close))
DESCRIBE(SubscriptionButtonViewModel,
    BASE(SubscriptionViewModel) PROPERTIES(timeLeft, hasTimeLeft) ACTIONS(Open) VOLATILE(timeLeft, hasTimeLeft))

// In a match it lies above the dialog that has opened it.
SubscriptionWindowViewModel::SubscriptionWindowViewModel(SubscriptionId id,
    std::shared_ptr<SubscriptionViewModelFactory> make, std::shared_ptr<IClientGameAnalytics> analytics,
    std::shared_ptr<MetaNavigator> navigator)
    : subscription((*make)(id)), primePlan(subscription->primePlan()),
      _stack(navigator->isGameplayStarted() ? Ibo::UI::DialogsStack::offer : Ibo::UI::DialogsStack::dialogs) {
    analytics->LogOfferShow(subscription->subscriptionRef);
}

void SubscriptionButtonViewModel::Open() const {
    if (isActive())
        return (*scope->Resolve<Ibo::UI::Meta::ShowSubscriptionBenefitReward>())(subscriptionId, {}).Detach();
    if (!canClaimExpiration()) return ShowSubscriptionWindow();
    (*scope->Resolve<Ibo::UI::Meta::ShowSubscriptionExpiredWindow>())(subscriptionId, {}).Detach();
    model->ClaimExpirationNotification(subscriptionId);
}

} // namespace Kvd::Features::Subscriptions::Presentation
