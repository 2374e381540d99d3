#include "Purchases/IapServerNotificationMiddlewares.h"
#include "Purchases/TestBank.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Bank/Question.h"
#include "Screens/Bank/TestOfferwall.h"
#include "Shell/Blockers/PendingScreenBlocker.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Bank {

namespace {

using Jub::DI::IScope;

class TestBankWindows final : public Iap::ITestBankWindows {
public:
    TestBankWindows(std::shared_ptr<ShowGenericWindowViewModel> show, std::shared_ptr<ILocalization> texts)
        : _show(std::move(show)), _texts(std::move(texts)) {}

    // It lies above the blocker of the open purchase.
    Async<bool> ConfirmPurchase(Ref<IapRefBase> product, String price, CancellationToken token) override {
        const char* text = product.As<SubscriptionPlanRef>() ? "LID_TEST_BANK_SUBSCRIPTION" : "LID_TEST_BANK_PURCHASE";
        return Ask(_show,
            {"LID_TEST_BANK_TITLE", "Sprites/Till",
                {Format(_texts->GetStringSafe(text), price), _texts->GetStringSafe("LID_TEST_BANK_NO_MONEY")},
                "LID_TEST_BANK_BUY", "LID_CANCEL", Ibo::UI::DialogsStack::loadingScreen},
            std::move(token));
    }
    Async<bool> ConfirmCancellation(Ref<SubscriptionPlanRef> plan, CancellationToken token) override {
        const String text = plan ? Format(_texts->GetStringSafe("LID_TEST_BANK_RENEWS"),
                                       _texts->GetStringSafe(plan->subscriptionRef->visualRef->titleId))
                                 : _texts->GetStringSafe("LID_TEST_BANK_NO_SUBSCRIPTION");
        return Ask(_show,
            {"LID_TEST_BANK_SUBSCRIPTIONS", "Sprites/Till", {text},
                plan ? LocalizedStringId("LID_TEST_BANK_STOP_RENEWING") : LocalizedStringId(), "LID_TEST_BANK_CLOSE"},
            std::move(token));
    }

private:
    const std::shared_ptr<ShowGenericWindowViewModel> _show;
    const std::shared_ptr<ILocalization> _texts;
};

// The message may hold the error code as {0}.
Async<> ShowBankOutcome(OwnScope scope, const char* header, const char* message, const char* button, String errorCode,
    CancellationToken token) {
    using namespace GenericWindow::Presentation;
    const String text = Format(scope->Resolve<ILocalization>()->GetStringSafe(message), errorCode);
    co_await (*scope->Resolve<ShowGenericWindowViewModel>())([&](GenericWindowViewModel& window) {
        window.stack = Ibo::UI::DialogsStack::pendingPurchase;
        window.SetHeader(header);
        window.bodyPrototype.Add(std::make_shared<GenericWindowTextElementViewModel>(text));
        window.backButtonAction = [&window] { window.Close(); };
        window.AddButton<GenericWindowTextButtonRedViewModel>(button, window.backButtonAction);
    }, token);
}

Async<> ShowBankBuyFailed(OwnScope scope, String errorCode, String, CancellationToken token) {
    return ShowBankOutcome(scope, "LID_BANK_BUY_FAILED_HEADER", "LID_BANK_BUY_FAILED_MESSAGE",
        "LID_BANK_BUY_FAILED_BUTTON", errorCode, token);
}

Async<> ShowBankBuyTimeout(OwnScope scope, CancellationToken token) {
    return ShowBankOutcome(
        scope, "LID_BANK_BUY_TIMEOUT_HEADER", "LID_BANK_BUY_TIMEOUT_MESSAGE", "LID_BANK_BUY_TIMEOUT_BUTTON", "", token);
}

Async<> ShowBankBuyCancelled(OwnScope scope, CancellationToken token) {
    return ShowBankOutcome(scope, "LID_BANK_BUY_CANCELLED_HEADER", "LID_BANK_BUY_CANCELLED_MESSAGE",
        "LID_BANK_BUY_CANCELLED_BUTTON", "", token);
}

Disposable BlockScreens(OwnScope scope) {
    return scope->Resolve<IPendingScreenBlockerProvider>()->ShowPendingScreen(
        (*scope->Resolve<Ref<GameConfigRef>>())->storeSettings->pendingScreenBlockerRef);
}

Async<> ManageSubscriptions(OwnScope scope, CancellationToken token) {
    return scope->Resolve<IBank>()->ShowSubscriptionManager(std::move(token));
}

template<class Delegate> void BindToScope(Jub::DI::IScopeConfiguration& scope, auto function) {
    scope.Share<Delegate>(
        [function](IScope& services) { return Delegate(std::bind_front(function, OwnScope(services))); });
}

std::shared_ptr<KvdTapjoy::Tapjoy> CreateOfferwallSdk(IScope& scope) {
    const auto sdk = scope.Resolve<IPartnerSdk>();
    if (sdk->HasModule(KvdTapjoy::TapjoyAndroid::Module)) return std::make_shared<KvdTapjoy::TapjoyAndroid>(sdk);
    return std::make_shared<TestOfferwall>(OwnScope(scope));
}

const MetaScopeEntry bankRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<Iap::ITestBankWindows, TestBankWindows>();
    scope.Bind<Iap::TestBank>();
    scope.Register<IBank>([](IScope& services) { return services.Resolve<Iap::TestBank>(); });
    scope.Register<IOfflineServerBank>([](IScope& services) { return services.Resolve<Iap::TestBank>(); });
    scope.Bind<IIapModel>();
    BindToScope<Iap::ShowStorePendingScreenBlocker>(scope, BlockScreens);
    BindToScope<Iap::ShowBankBuyFailedDelegate>(scope, ShowBankBuyFailed);
    BindToScope<Iap::ShowBankBuyTimeoutDelegate>(scope, ShowBankBuyTimeout);
    BindToScope<Iap::ShowBankBuyCancelledDelegate>(scope, ShowBankBuyCancelled);
    BindToScope<Ibo::UI::Meta::ShowBankSubscriptionManager>(scope, ManageSubscriptions);

    scope.Share<KvdTapjoy::Tapjoy>(CreateOfferwallSdk);
    scope.Bind<IOfferwallModel>();

    using namespace Iap::ServerNotifications;
    scope.Bind<IMiddleware<NotificationContext>, IapServerNotificationClientMiddleware>("clientPurchases");
    scope.Bind<IMiddleware<NotificationContext>, IapServerNotificationServerMiddleware>("serverPurchases");
});

} // namespace

} // namespace Kvd::Features::Bank
