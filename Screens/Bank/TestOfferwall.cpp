#include "Screens/Bank/TestOfferwall.h"

#include "Rules/ILocalClientPrefs.h"
#include "Screens/Bank/Question.h"
#include "Server/OfflineServer/OfflineServerBank.h"
#include "Server/ServerNotifications/ServerNotifications.h"

namespace Kvd::Features::Bank {

static constexpr const char* TaskDoneKey = "TestOfferwallTaskDone";

void TestOfferwall::Dispose() {
    _tasks.End();
    _lifetime.Cancel();
}

void TestOfferwall::Connect(const String&) {
    _hasTask = !_scope->Resolve<ILocalClientPrefs>()->GetBool(TaskDoneKey);
    (_scope->TryResolve<OfflineServer>() ? OnConnectSuccess : OnConnectFailure).OnNext();
}

Async<> TestOfferwall::Show() {
    const auto texts = _scope->Resolve<ILocalization>();
    const Question question{"LID_TEST_OFFERWALL_TITLE", "Sprites/Noticeboard",
        {texts->GetStringSafe("LID_TEST_OFFERWALL_TASK"), texts->GetStringSafe("LID_TEST_OFFERWALL_NO_PARTNER")},
        "LID_TEST_OFFERWALL_DO", "LID_TEST_BANK_CLOSE"};
    if (co_await Ask(_scope->Resolve<ShowGenericWindowViewModel>(), question, _lifetime.Token())) CreditTask();
    OnContentDismiss.OnNext();
}

void TestOfferwall::CreditTask() {
    _hasTask = false;
    const auto credit = std::make_shared<Iap::ServerNotifications::Portable::OfferwallNotification>();
    credit->amount = Credit;
    _scope->Resolve<OfflineServer>()->AddNotification(credit,
        {"offerwall test task", [prefs = _scope->Resolve<ILocalClientPrefs>()] { prefs->SetBool(TaskDoneKey, true); }});
    _scope->Resolve<Kvd::ServerNotifications::Model::ServerNotifications>()->StartEscalatedTracking();
}

} // namespace Kvd::Features::Bank
