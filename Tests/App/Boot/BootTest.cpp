#include "App/GameTest.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Environment/RuntimeGameProperties.h"
#include "Files/Files.h"
#include "Server/OfflineServer/OfflineServer.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Support/HttpServer.h"

#include <thread>

namespace {

struct BootTest : GameTest {
    // An environment in the data folder would override the server's, so the cache lies elsewhere.
    BootTest() {
        Folders folders = Folders::Current();
        folders.cache = folders.data + "/cache";
        Folders::SetCurrent(folders);
    }
    void Handle(const Diagnostics::LogRecord&) override {} // failures are what is tested

    // Runs until the first screen or an error window is up. Downloads take real time.
    bool Loads() {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        for (int i = 0; i < 5; i++) RunFrame();
        while (!game->GetMetaScope() && !game->HasFailed() && std::chrono::steady_clock::now() < limit) {
            RunFrame();
            std::this_thread::yield();
        }
        for (int i = 0; i < 5; i++) RunFrame();
        return game->GetMetaScope() && !game->HasFailed();
    }
    bool Boots() {
        CreateGame();
        game->Start().Detach();
        return Loads();
    }
    bool Restarts() {
        (*game->GetRootScope().Resolve<DoSoftRestart>())();
        return Loads();
    }
    void UseServer(const String& mode) {
        Files::Write(Folders::Current().data + "/" + RuntimeGameProperties::OverrideFileName,
            R"({"baseUrl":")" + server.Url("/") + R"(","configType":")" + mode + R"("})");
    }
    void PublishEnvironment(const String& id, const String& platformMembers = "") {
        const String json = R"({"bksId":")" + id + R"(","platforms":[{)" + platformMembers +
                            R"("platform":"android","protocolType":"Offline","authenticationType":"DEVICE_ID_ONLY"}]})";
        server.Answer(environmentPath, HttpResponse{.status = 200, .body = std::string(json.View())});
    }
    String EnvironmentId() { return game->GetMetaScope()->Resolve<EnvironmentState>()->bksId; }

    Tests::HttpServer server;
    const String environmentPath = String("/") + Kvd::Features::StartupEnvironmentState::EnvironmentConfig;
};

} // namespace

TEST_F(BootTest, ARestartFreesTheOldGameAndKeepsThePlayer) {
    ASSERT_TRUE(Boots());
    const String player = *game->GetMetaScope()->Resolve<String>("playerId");
    for (int i = 0; i < 3; i++) {
        const std::weak_ptr<Jub::DI::IScope> old = game->GetMetaScope();
        ASSERT_TRUE(Restarts());
        EXPECT_TRUE(old.expired());
        EXPECT_EQ(*game->GetMetaScope()->Resolve<String>("playerId"), player);
    }
}

TEST_F(BootTest, AnUnhandledErrorOpensTheErrorWindowUntilARestart) {
    ASSERT_TRUE(Boots());
    ReportUnhandled(std::make_exception_ptr(InvalidOperationException("Something broke.")));
    EXPECT_FALSE(Loads());
    EXPECT_TRUE(game->HasFailed());
    EXPECT_TRUE(Restarts());
}

TEST_F(BootTest, ADamagedSaveIsReportedAndKept) {
    ASSERT_TRUE(Boots());
    const String path = game->GetMetaScope()->Resolve<OfflineSaveStorage>()->path();
    game.reset();
    Files::Write(path, "damaged");
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(game->HasFailed());
    EXPECT_EQ(Files::Read(path + ".damaged"), "damaged");
    EXPECT_TRUE(Restarts());
}

TEST_F(BootTest, CachedContentFallsBackToTheLastGoodCopyAndThenToTheBuiltInOne) {
    UseServer("Cached");
    ASSERT_TRUE(Boots());
    EXPECT_EQ(EnvironmentId(), "offline");
    PublishEnvironment("remote");
    ASSERT_TRUE(Boots());
    EXPECT_EQ(EnvironmentId(), "remote");
    server.Answer(environmentPath, HttpResponse{.status = 200, .body = "{ damaged"});
    ASSERT_TRUE(Boots());
    EXPECT_EQ(EnvironmentId(), "remote");
}

TEST_F(BootTest, OnlineContentFailsWithoutItsServer) {
    UseServer("Online");
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(game->HasFailed());
}

TEST_F(BootTest, MaintenanceKeepsThePlayerOutUntilItEnds) {
    UseServer("Cached");
    PublishEnvironment("remote", R"("maintenance":true,)");
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(game->HasFailed());
    PublishEnvironment("remote");
    EXPECT_TRUE(Boots());
}
