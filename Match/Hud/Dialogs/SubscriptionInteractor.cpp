#include "Core/GameplayScopeEntry.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/ServiceLocator.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/GenericWindow/GenericWindowViewModel.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Subscriptions/SubscriptionServerProtocol.h"

namespace Gameplay {

namespace {

// Works with the subscription that the landing screen offers.
class SubscriptionInteractor final : public ISubscriptionInteractor {
public:
    explicit SubscriptionInteractor(std::shared_ptr<ISubscriptionModel> model) : _model(std::move(model)) {}

    State GetSubscriptionState() const override {
        const SubscriptionId id = _model->rules.GetLandingSubscription();
        if (!_model->rules.IsAvailable(id)) return State::Unavailable;
        return _model->rules.IsActive(id) ? State::Active : State::NotActive;
    }

    Async<> ShowSubscriptionWindowAsync(Contexts& contexts) override {
        const auto& services = contexts.singleton.services();
        const auto show = services.Resolve<ShowSubscriptionsWindow>();
        return (*show)(_model->rules.GetLandingSubscription(), services.cts.Token());
    }

private:
    const std::shared_ptr<ISubscriptionModel> _model;
};

// For a run without the meta game: a press of a button subscribes.
class SubscriptionInteractorStub final : public ISubscriptionInteractor {
public:
    State GetSubscriptionState() const override { return *_slotState; }

    Async<> ShowSubscriptionWindowAsync(Contexts& contexts) override {
        const auto& services = contexts.singleton.services();
        const auto window = std::make_shared<GenericWindowViewModel>(services.Resolve<ILocalization>());
        window->SetHeader(LocalizedStringId("LID_SUBSCRIPTION_STUB"));
        window->AddButton(LocalizedStringId("LID_SUBSCRIPTION_STUB_SUBSCRIBE"), [state = _slotState, &shown = *window] {
            *state = State::Active;
            shown.Close();
        });
        window->AddButton(LocalizedStringId("LID_SUBSCRIPTION_STUB_CLOSE"), [&shown = *window] { shown.Close(); });
        return services.Resolve<Kvd::Ibo::UI::Root::IRootViewModel>()->ShowDialog(window, true, services.cts.Token());
    }

private:
    const std::shared_ptr<State> _slotState = std::make_shared<State>(State::NotActive); // shared with the window
};

const GameplayScopeEntry subscriptionRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ISubscriptionInteractor>([](Jub::DI::IScope& services) -> std::shared_ptr<ISubscriptionInteractor> {
        if (const auto model = services.TryResolve<ISubscriptionModel>())
            return std::make_shared<SubscriptionInteractor>(model);
        return std::make_shared<SubscriptionInteractorStub>();
    });
});

} // namespace

} // namespace Gameplay
