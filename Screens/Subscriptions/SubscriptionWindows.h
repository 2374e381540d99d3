#pragma once
#include "Rules/ClientGameAnalytics.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Subscriptions::Presentation {

// Offers a subscription, and closes once that is active.
class SubscriptionWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    SubscriptionWindowViewModel(SubscriptionId id, std::shared_ptr<SubscriptionViewModelFactory> make,
        std::shared_ptr<IClientGameAnalytics> analytics, std::shared_ptr<MetaNavigator> navigator);

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }
    bool closeRequested() const override { return RootDialog::closeRequested() || subscription->isActive(); }
    void ShowRewards() const { subscription->ShowRewards(); }

    const std::shared_ptr<SubscriptionViewModel> subscription;
    const SubscriptionViewModel::Plan primePlan;

private:
    const Ibo::UI::DialogsStack _stack;
};
DESCRIBED(SubscriptionWindowViewModel)

// Says that a subscription has ended, and closes if it is renewed.
class SubscriptionExpiredWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    SubscriptionExpiredWindowViewModel(SubscriptionId id, std::shared_ptr<SubscriptionViewModelFactory> make)
        : subscription((*make)(id)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || subscription->status() != SubscriptionStatus::Expired;
    }

    const std::shared_ptr<SubscriptionViewModel> subscription;
};
DESCRIBED(SubscriptionExpiredWindowViewModel)

// The subscription's button on the landing screen.
class SubscriptionButtonViewModel final : public SubscriptionViewModel {
public:
    SubscriptionButtonViewModel(
        std::shared_ptr<ISubscriptionModel> model, std::shared_ptr<MetaNavigator> navigator, OwnScope scope)
        : SubscriptionViewModel(model->rules.GetLandingSubscription(), model, std::move(navigator), scope) {}

    // Time until the subscription renews or ends. A plan without an end has none.
    TimeSpan timeLeft() const { return expireTime() - scope->Resolve<ITimeContext>()->utcTime(); }
    bool hasTimeLeft() const {
        return isActive() && !model->rules.IsInfinite(subscriptionId) && timeLeft() > TimeSpan();
    }
    // Opens the benefits while the subscription is active, the news of its end once, and otherwise its offer.
    void Open() const;
};
DESCRIBED(SubscriptionButtonViewModel)

} // namespace Kvd::Features::Subscriptions::Presentation
