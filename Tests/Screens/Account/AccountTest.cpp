/*
 * Tests the account dialogs, the platform sign-in button and the login restrictions on view models
 * from a real container scope, with a fake server, clock and analytics. The fakes and callbacks
 * append what happens to strings, so one comparison checks both which calls came and in what
 * order. The fixture registers the features, opens the scope, hands it the fakes and only then
 * resolves the factory for the model. Dialogs have no views here, so a test plays the view's part
 * when one is to disappear.
 */
#include "Files/Folders.h"
#include "LoginFlow/OnlineToOfflinePlayerMigration.h"
#include "Records/GenericWindows.h"
#include "Scene/Application.h"
#include "Screens/Account/AccountRemoveInfoDialogViewModel.h"
#include "Screens/Account/LoginFlowRegistration.h"
#include "Screens/Account/SocialNetworkCredentialsViewModel.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Support/TempFolder.h"
#include "Support/TestTexts.h"
#include "TestGame/Crashes.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

using namespace LoginFlow;
using namespace LoginFlow::Presentation;

// Does as it is told.
struct AccountServer final : IAuthServerProtocol {
    Async<Meta::Protocol::ABTestingResolveResponsePayload> ABTestingResolve() override {
        co_return Meta::Protocol::ABTestingResolveResponsePayload{};
    }
    Async<AuthData> AuthenticateWithCredentials(AuthCredentials) override { co_return AuthData{}; }
    // Answers with whatever the test has put into attached.
    Async<AttachCredentialsResult> AttachCredentials(AuthCredentials) override { co_return attached; }
    Async<> RequestRemoveAccount() override { co_return; }
    Async<> CancelRemoveAccountRequest(String restrictionId) override {
        // Noted before the failure, so a refused attempt leaves its mark too.
        cancelled = cancelled + restrictionId;
        if (isTired) throw InvalidOperationException("The server is tired");
        co_return;
    }

    AttachCredentialsResult attached{};
    String cancelled = "";
    bool isTired = false;
};

struct Reports final : ISharedAnalytics {
    void LogGDPR(bool isRequest) override { told = told + (isRequest ? "request " : "cancel "); }

    String told = "";
};

struct Accounts : testing::Test {
    Accounts() {
        // Keeps the data folder inside the temporary one, apart from that of an installed game.
        Folders::SetCurrent({.data = folder / "data"});
        container.Scope("root").Bind<Ibo::UI::Root::IRootViewModel, Ibo::UI::Root::RootViewModel>();
        AddLoginFlowFeature(container.Scope("root"));
        GenericWindow::RegisterGenericWindows(container.Scope("root"));
        // Registrations come before this line, contexts after it, and the first Resolve comes
        // last, when what the model depends on is in place.
        scope = container.OpenScope("root");
        const auto preferences = std::make_shared<Preferences>(folder / "preferences");
        scope->SetContext<Preferences>(preferences);
        scope->SetContext<JSON::IJSON>(std::shared_ptr<JSON::IJSON>(std::make_shared<JSON::JSONCodec>()));
        scope->SetContext<ITimeContext>(std::shared_ptr<ITimeContext>(clock));
        // Signing in to the platform gives "mine", which a test later finds as the socialId in the
        // history.
        scope->SetContext<PlatformCredentialsSource>(std::make_shared<PlatformCredentialsSource>(
            CredentialsType::GooglePlay, [this] { return SignIn(); }, preferences));
        scope->SetContext<ISharedAnalytics>(std::shared_ptr<ISharedAnalytics>(reports));
        scope->SetContext<int32_t>("DialogCloseTimeout", 1000);
        scope->SetContext<Crashlytics::ICrashlytics>(std::make_shared<Crashes>());
        // Asking for help or a restart only leaves a word in done, so nothing really restarts
        // under the test.
        scope->SetContext<ShowSupport>(ShowSupport([this] { done = done + "help "; }));
        scope->SetContext<DoSoftRestart>(DoSoftRestart([this] { done = done + "restart "; }));
        scope->SetContext<ILocalization>(
            std::shared_ptr<ILocalization>(std::make_shared<Tests::TestTexts>(Map<String, String>())));
        model = (*scope->Resolve<SocialNetworkCredentialsModelFactory>())(
            AuthenticationType::ALL_PLATFORM_NETWORKS, server);
    }

    Async<String> SignIn() { co_return "mine"; }

    // Members are destroyed from the last to the first: the model and the scope go before the
    // container, and the application goes last.
    Application application;
    const Tests::TempFolder folder;
    std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
    std::shared_ptr<AccountServer> server = std::make_shared<AccountServer>();
    std::shared_ptr<Reports> reports = std::make_shared<Reports>();
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IConfigurableScope> scope;
    std::shared_ptr<SocialNetworkCredentialsModel> model;
    String done = "";
};

} // namespace

// A request to cancel that the server refuses leaves the dialog open for another try; one that it
// accepts closes it.
TEST_F(Accounts, CanBeKeptUntilTheyAreGone) {
    const auto dialog =
        std::make_shared<AccountRemoveInfoDialogViewModel>(model, "7", clock->now + TimeSpan::Hour, clock);
    EXPECT_TRUE(dialog->canCancelDeleteRequest());
    // Now the clock stands exactly at the time of removal, and that moment already counts as too
    // late.
    clock->now = clock->now + TimeSpan::Hour;
    EXPECT_FALSE(dialog->canCancelDeleteRequest());
    server->isTired = true;
    dialog->CancelAccountDelete();
    EXPECT_FALSE(dialog->closeRequested());
    server->isTired = false;
    dialog->CancelAccountDelete();
    EXPECT_TRUE(dialog->closeRequested());
    // One "7" from the refused attempt and one from the accepted.
    EXPECT_EQ(server->cancelled, "77");

    model->RequestRemoveAccount().Result();
    const auto make = scope->Resolve<SocialNetworkCredentialsModelFactory>();
    (*make)(AuthenticationType::DEVICE_ID_ONLY, server)->RequestRemoveAccount().Result();
    // Both attempts to cancel are reported, the refused one included. Of the two requests for
    // removal, made through models of different authentication types, only one is.
    EXPECT_EQ(reports->told, "cancel cancel request ");
}

TEST_F(Accounts, AreTiedToThoseOfAPlatform) {
    GameConfigRef config;
    // These two are told apart by their addresses: the config points to yes, so any other result
    // counts as a refusal.
    const GenericWindowResultRef yes, no;
    config.confirmSwitchAccountGenericWindowResultRef = &yes;
    const GenericWindowResultRef* answer = &no;
    String shown = "";
    // The three callbacks of the page show a hint, ask the player and restart. The first and the
    // last write to shown, which tells afterwards which of them ran.
    const auto button = std::make_shared<SocialNetworkCredentialsViewModel>(CredentialsType::GooglePlay, model,
        Mvvm::Versioned::immutable, &config,
        AccountPage{[&](const String& lid) { shown = shown + lid; }, [&](Ref<GenericWindowRef>) {
        // The answer is there before the task is returned, so LoginWith gets through without a
        // frame being run. answer is captured by reference, so changing it later changes the next
        // reply.
        const Completion<Ref<GenericWindowResultRef>> answered;
        answered.SetResult(answer);
        return answered.Task();
    }, [&] { shown = shown + "restart"; }});
    EXPECT_TRUE(button->showLoginWith());

    server->attached = AttachCredentialsResult::AnotherCredentialsAlreadyAttached;
    // The player says no: there is no restart, nothing enters the history and the button stays.
    button->LoginWith();
    EXPECT_EQ(shown, "");
    EXPECT_FALSE(scope->Resolve<CredentialsHistory>()->GetLastUsed());
    EXPECT_TRUE(button->showLoginWith());
    answer = &yes;
    // The player says yes: the credentials are remembered as last used and the restart is asked
    // for.
    button->LoginWith();
    EXPECT_EQ(shown, "restart");
    EXPECT_EQ(scope->Resolve<CredentialsHistory>()->GetLastUsed()->socialId, "mine");

    EXPECT_FALSE(button->showLoginWith());
    // The button is hidden by now, but a press that still arrives gets a hint. It is appended to
    // the earlier "restart".
    button->LoginWith();
    EXPECT_EQ(shown, "restartLID_LOGOUT_UNAVAILABLE");
}

// Restrictions are worked off one at a time, each dialog having to go before the next one shows.
// The first dialog belongs to the removal, although "offline-state" stands before "gdpr" in the
// list.
TEST_F(Accounts, MayBeKeptOutOfTheGame) {
    const auto processor = (*scope->Resolve<RestrictionProcessorFactory>())(model);
    // The cast holds because the fixture binds this very class to the interface.
    const auto root =
        std::static_pointer_cast<Ibo::UI::Root::RootViewModel>(scope->Resolve<Ibo::UI::Root::IRootViewModel>());
    List<Kvd::LoginFlow::ServerProtocol::Restriction> restrictions;
    for (const char* name : {"offline-state", "gdpr", "player-maintenance", "BAN"}) restrictions.Add({.name = name});
    // Kept rather than awaited: it is still running at the end of the test, and waiting for it
    // would never return.
    const Async<> processing = processor->Process(std::move(restrictions));
    // SetClosed tells the waiting code that the view is gone; the frame lets that code go on and
    // open the next dialog.
    const auto close = [&](Ibo::UI::ICloseableNoRxViewModel& dialog) {
        dialog.SetClosed();
        application.RunFrame(0.1);
    };
    const auto removal = std::dynamic_pointer_cast<AccountRemoveInfoDialogViewModel>(root->dialogs().at(0)->dialog);
    ASSERT_TRUE(removal);
    removal->Close();
    close(*removal);
    for (const char* header : {"LID_PLAYER_MAINTENANCE_DIALOG_HEADER", "LID_BAN_DIALOG_HEADER"}) {
        // Always at index 0, since the dialog before it has been closed.
        const auto window = std::dynamic_pointer_cast<GenericWindowViewModel>(root->dialogs().at(0)->dialog);
        EXPECT_EQ(window->header, header);
        window->buttons[0]->OnClick();
        // A press needn't close the window. One that doesn't ask to be closed stays, and the
        // processing goes on waiting for it.
        if (window->closeRequested()) close(*window);
    }
    EXPECT_EQ(done, "restart restart help ");
    EXPECT_FALSE(processing.IsCompleted());
    // Asked of a new object over the same Preferences, so the answer doesn't come from the
    // processor's own state.
    EXPECT_TRUE(
        Kvd::ServerProtocol::Offline::OnlineToOfflinePlayerMigration(scope->Resolve<Preferences>()).isMigrated());
}

} // namespace Kvd::Test
