#pragma once
#include "App/Boot/StartTest.h"
#include "Backend/TestBackend.h"
#include "Localization/Localization.h"
#include "TestGame/TestGame.h"
#include "TimeMetrics/TimeMetricsModel.h"

// The game of a player who logs in at a backend on this machine, and downloads his content there.
struct OnlineTest : StartTest {
    void SetUp() override {
        clock->now = now;
        List<Kvd::AssetManager::BundleDefinition> bundles;
        bundles.Add({"first", {"INITIAL", "ALL"}, {"Animations"}});
        bundles.Add({"lobby", {"META", "ALL"}, {"Models"}});
        bundles.Add({"rooms", {"ALL"}, {"Effects"}});
        backend.emplace(clock, bundles);
        backend->PointGameHere();
        serving = application.Frames().Subscribe([this] { backend->Serve(); });
    }
    void TearDown() override { game.reset(); }

    // The answer to the next request of this path. A status of 0 takes the line down.
    void AnswerOnce(const String& path, HttpResponse answer, const String& method = nullptr) {
        const auto next = std::make_shared<std::optional<HttpResponse>>(std::move(answer));
        backend->interfere = [=](const String& asked, const HttpRequest& request) {
            const bool isMeant = asked == path && (method.IsNull() || method == request.method);
            return isMeant ? std::exchange(*next, std::nullopt) : std::nullopt;
        };
    }
    // One for each step of the load that goes over the line.
    List<String> PathsOfALoad() const {
        return {"/Environment.config", "/auth", "/ABTestingResolve", "/StaticData.dfl", backend->resourceMapPath,
            backend->BundlePath("first"), "/Texts.zip", "/startSession", backend->BundlePath("lobby")};
    }
    void ForgetDownloads() {
        EndGame();
        Files::Remove(Folders::Current().cache);
        Files::Remove(Folders::Current().data + "/assetbundles");
    }
    void DownloadAndEnterRun() {
        ClickOn("ShowCampaigns");
        Play(0.5);
        EXPECT_TRUE(Says("needs a download of"));
        ClickOn("PrepareGate");
        ASSERT_TRUE(RunsUntil([&] {
            return !Says("needs a download of") && Shown().EndsWith("TopBarWindowViewModel");
        })) << Shown().View();
        EnterRun();
    }
    // The server's answers take real time, in which the game's clock hardly moves.
    void EnterRun() {
        PressPlay();
        ASSERT_TRUE(RunsUntil([&] { return IsInRoom() && !Shown().Contains("Loading"); })) << errors.View();
        Play(0.2);
    }
    bool Shows(const char* dialog) {
        return RunsUntil([&] { return Shown().Contains(dialog) && !Shown().Contains("Loading"); }) && (Play(0.5), true);
    }
    // Returns when the server has answered all commands: they are sent one after the other.
    void WaitForAnswers() {
        const Async<> last = Get<TimeMetricsModel>()->HeartBeat.Confirmed();
        ASSERT_TRUE(RunsUntil([&] { return last.IsCompleted(); })) << errors.View();
    }
    String Text(const char* id) { return game->GetRootScope().Resolve<ILocalization>()->GetString(id); }

    const std::shared_ptr<Kvd::Test::TestClock> clock = std::make_shared<Kvd::Test::TestClock>();
    std::optional<Tests::TestBackend> backend;
    Disposable serving;
};
