#include "App/Boot/OnlineTest.h"
#include "Crashlytics/CrashlyticsRegistrator.h"
#include "Crashlytics/ICrashlytics.h"
#include "GameFlow/GameFlowRules.h"
#include "Rules/Protocol/ServerCommand.h"
#include "Screens/Errors/FatalErrorViewModel.h"
#include "Screens/Settings/PublisherPages.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"

namespace {

using namespace Kvd::NewTransport;
using Kvd::Meta::Protocol::OnlineServerProtocolTransport;
using Kvd::Meta::Protocol::OnlineTransportSettings;

// What a backend can do instead of what it was asked for, and the text that says so.
struct Refusal {
    const char* name;
    int32_t status; // 0 breaks the line
    const char* body;
    const char* text;
    const char* textAtLogin = text;
};

constexpr const char* NoLogin = "LID_ERROR_CODE_0502";

constexpr Refusal refusals[] = {
    {"faulty request", 400, "", "LID_SERVER_REFUSED", NoLogin},
    {"no login", 401, "", "LID_SERVER_REFUSED", NoLogin},
    {"no rights", 403, "", "LID_SERVER_REFUSED", NoLogin},
    {"unknown", 404, "", "LID_SERVER_REFUSED", NoLogin},
    {"expired session", 406, "", "LID_TOKEN_EXPIRED"},
    {"old content", 409, "", "LID_CONTENT_UPDATE_BODY"},
    {"fault of the server", 500, "", "LID_ERROR_CODE_0103", NoLogin},
    {"busy server", 503, "", "LID_ERROR_CODE_0103", NoLogin},
    {"maintenance", 509, "", "LID_MAINTENANCE_BODY"},
    {"cut line", 0, "", "LID_NETWORK_ERROR_TEXT", NoLogin},
    {"damaged answer", 200, "{ damaged", "LID_ERROR_CODE_0104", NoLogin},
    {"page of a Wi-Fi", 200, "<html>Log in</html>", "LID_ERROR_CODE_0104", NoLogin},
    {"answer of another kind", 200, "[1]", "LID_ERROR_CODE_0104", NoLogin},
};

HttpResponse AnswerOf(const Refusal& refusal) { return {.status = refusal.status, .body = refusal.body}; }

struct RefusalsTest : OnlineTest {
    // Presses the main button of the window for a failure, which must lead back into the game.
    void ExpectWindow(const char* text) {
        ASSERT_TRUE(RunsUntil([&] { return game->HasFailed(); })) << Shown().View();
        Play(0.5);
        EXPECT_TRUE(Says(Text(text))) << errors.View();
        backend->isLineDown = false;
        ErrorWindow().buttons[0]->OnClick();
        ASSERT_TRUE(Loads()) << errors.View();
        errors = "";
    }
    // Sends a command to a server as the game does, and returns when it has ended.
    void Send(const String& url, const String& command, std::chrono::milliseconds timeout) {
        const auto messenger =
            std::make_shared<BKSMessenger>(BKSSettings{.url = url, .howManyTries = 1, .timeout = timeout},
                Get<Kvd::JSON::IJSON>(), std::make_shared<BKSTokenContainer>());
        const auto transport = std::make_shared<OnlineServerProtocolTransport>(
            messenger, Get<ITimeContext>(), Get<Kvd::Crashlytics::ICrashlytics>(), *Get<OnlineTransportSettings>());
        const auto sent = transport->SendMessage(command, nullptr, &TypeOf<Map<String, String>>);
        while (!sent.IsCompleted()) MainThread::WaitAndRunPosted(std::chrono::milliseconds(5));
    }
    Kvd::GenericWindow::Presentation::GenericWindowViewModel& ErrorWindow() {
        return *dynamic_cast<Ibo::UI::Root::FatalErrorViewModel&>(*Root().exceptions().value()).errorDialog;
    }
};

} // namespace

TEST_F(RefusalsTest, EachRefusalOfEachCommandOpensAWindow) {
    ASSERT_TRUE(Boots()) << errors.View();
    List<String> commands{"startSession", "checkIdNotifications", "consumeIdNotification", "update", "offline-mode",
        "leaderboard", "profile", "aplyPromocode", "changeNickname", "ABTestingResolve"};
    for (const auto* command : Kvd::ServerProtocol::ServerCommand::All())
        if (!command->isCheat) commands.Add(command->name);

    Tests::HttpServer server;
    const auto isRefused = [&](const String& command, std::chrono::milliseconds timeout) {
        Send(server.Url(""), command, timeout);
        const bool hasWindow = game->HasFailed();
        Root().SetExceptions(nullptr);
        return hasWindow;
    };
    for (const String& command : commands) {
        const String path = "/" + command;
        for (const Refusal& refusal : refusals) {
            if (refusal.status)
                server.Answer(path, AnswerOf(refusal));
            else
                server.AnswerRaw(path, "");
            EXPECT_TRUE(isRefused(command, std::chrono::seconds(20))) << refusal.name << path.View();
        }
        server.AnswerRaw(path, "HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n{"); // and the line breaks
        EXPECT_TRUE(isRefused(command, std::chrono::seconds(20))) << path.View();
        server.Hold(path);
        EXPECT_TRUE(isRefused(command, std::chrono::milliseconds(10))) << path.View();
        server.Release(path);
    }
}

TEST_F(RefusalsTest, ATimeOutIsNoFaultToReportOrToAskTheSupportAbout) {
    ASSERT_TRUE(Boots()) << errors.View();
    Tests::HttpServer server;
    server.Hold("/update");
    const int32_t reports = Files::Below(Kvd::Crashlytics::ReportsFolder()).Count();
    Send(server.Url(""), "update", std::chrono::milliseconds(10));
    server.Release("/update");
    ASSERT_TRUE(RunsUntil([&] { return game->HasFailed(); }));
    Play(0.5);
    EXPECT_TRUE(Says(Text("LID_NETWORK_ERROR_TEXT")));
    EXPECT_EQ(ErrorWindow().buttons.Count(), 1);
    EXPECT_EQ(Files::Below(Kvd::Crashlytics::ReportsFolder()).Count(), reports);
}

TEST_F(RefusalsTest, TheWindowSaysWhatACommandHasMetAndItsButtonGoesOn) {
    ASSERT_TRUE(Boots()) << errors.View();
    for (const Refusal& refusal : refusals) {
        SCOPED_TRACE(refusal.name);
        AnswerOnce("/dailyBonusServerProtocolClaimAllDays", AnswerOf(refusal));
        PressBack(); // closing the wake-up call claims the day
        ExpectWindow(refusal.text);
    }
}

TEST_F(RefusalsTest, ARefusedStartOfASessionSaysWhyAndTheButtonTriesAgain) {
    for (const Refusal& refusal : refusals) {
        SCOPED_TRACE(refusal.name);
        for (const char* path : {"/auth", "/ABTestingResolve", "/startSession"}) {
            SCOPED_TRACE(path);
            AnswerOnce(path, AnswerOf(refusal));
            EXPECT_FALSE(Boots());
            ExpectWindow(path == String("/auth") ? refusal.textAtLogin : refusal.text);
        }
    }
    for (const char* path : {"/ABTestingResolve", "/startSession"}) {
        AnswerOnce(path, {.body = "{}"});
        EXPECT_FALSE(Boots());
        ExpectWindow("LID_ERROR_CODE_0104");
    }
}

TEST_F(RefusalsTest, APlayerWhoseAccountCantBeDeletedOrKeptIsToldWhyAndGoesOn) {
    ASSERT_TRUE(Boots()) << errors.View();
    for (const Refusal& refusal : refusals) {
        SCOPED_TRACE(refusal.name);
        ClosePopups();
        {
            Kvd::Settings::Presentation::SettingsWindowAccountPageViewModel page(
                Jub::DI::OwnScope(*game->GetMetaScope()));
            page.ShowRemoveAccount();
            Play(0.5);
            AnswerOnce("/gdpr-accept", AnswerOf(refusal));
            Choose("Delete all");
            ExpectWindow(refusal.text);
        }
        AnswerOnce("/auth", {.headers = {{"token", Tests::TestBackend::Token}},
                                .body = R"({"sid":"1","restrictions":[{"id":"7","name":"gdpr","until":4070908800000,
                             "accountId":"1","when":0,"action":{"name":"","parameters":{}},"order":0,"options":{}}]})"});
        CreateGame();
        game->Start().Detach();
        ASSERT_TRUE(RunsUntil([&] { return FindButton("Keep"); })) << errors.View();
        Play(0.5);
        AnswerOnce("/gdpr-cancel", AnswerOf(refusal));
        ClickOn("Keep");
        ExpectWindow(refusal.text);
    }
}

TEST_F(RefusalsTest, TheResultOfARunWaitsForTheNextStart) {
    int32_t paid = 0;
    for (const Refusal& refusal : refusals) {
        SCOPED_TRACE(refusal.name);
        now = clock->now = now + 3 * TimeSpan::Hour; // brings the energy for a run
        ASSERT_TRUE(Boots()) << errors.View();
        ClosePopups();
        if (&refusal == refusals)
            DownloadAndEnterRun();
        else
            EnterRun();
        AnswerOnce("/gameFlowServerProtocolApplyGameplayResults", AnswerOf(refusal));
        Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Lose);
        if (refusal.status == 409) { // the player sees his result first
            ASSERT_TRUE(Shows("MissionResult")) << Shown().View();
            ClickOn("Continue");
            ClickOn("TakeRewards");
        }
        ExpectWindow(refusal.text);
        ASSERT_TRUE(Shows("MissionResult")) << Shown().View();
        EXPECT_EQ(Rules<GameFlowRules>().GetTotalRunCount(), ++paid);
        CloseResult();
    }
}

TEST_F(RefusalsTest, AResultThatTheServerRefusesAgainLocksNobodyOut) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    DownloadAndEnterRun();
    backend->interfere = [](const String& path, const HttpRequest&) {
        return path == "/gameFlowServerProtocolApplyGameplayResults" ? std::optional<HttpResponse>({.status = 400})
                                                                     : std::nullopt;
    };
    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Lose);
    ASSERT_TRUE(RunsUntil([&] { return game->HasFailed(); })) << Shown().View();
    Play(0.5);
    ErrorWindow().buttons[0]->OnClick();
    ASSERT_TRUE(RunsUntil([&] { return !game->HasFailed(); }));
    ExpectWindow("LID_SERVER_REFUSED");
    EXPECT_TRUE(Shows("LandingScreen")) << Shown().View();
    EXPECT_EQ(Rules<GameFlowRules>().GetTotalRunCount(), 0);
}

TEST_F(RefusalsTest, NewContentDuringARunWaitsForItsEndAndHidesNoOtherFailure) {
    for (const bool hasOtherFailure : {false, true}) {
        ForgetDownloads();
        ASSERT_TRUE(Boots()) << errors.View();
        ClosePopups();
        DownloadAndEnterRun();
        backend->interfere = [](const String&, const HttpRequest& request) {
            return request.method == "POST" ? std::optional<HttpResponse>({.status = 409}) : std::nullopt;
        };
        Get<TimeMetricsModel>()->HeartBeat();
        Play(1);
        EXPECT_FALSE(game->HasFailed());
        EXPECT_FALSE(Get<MetaModel>()->isBroken()) << "the run can't go on";
        if (hasOtherFailure) {
            ReportUnhandled(std::make_exception_ptr(InvalidOperationException("Something broke.")));
        } else {
            Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Lose);
            EXPECT_TRUE(Shows("MissionResult")) << Shown().View();
            ClickOn("Continue");
            ClickOn("TakeRewards");
        }
        ASSERT_TRUE(RunsUntil([&] { return game->HasFailed(); })) << Shown().View();
        backend->interfere = nullptr;
        ExpectWindow(hasOtherFailure ? "LID_FATAL_ERROR_HEADER" : "LID_CONTENT_UPDATE_BODY");
        if (!hasOtherFailure) EXPECT_TRUE(Shows("MissionResult")) << "the server has it now";
    }
}
