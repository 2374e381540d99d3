#include "App/Boot/StartTest.h"
#include "Bindings/BindingElement.h"
#include "Current/GameState.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Environment/RuntimeGameProperties.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Partners/LocalPartnerSdk.h"
#include "Partners/OlvaWrapper.h"
#include "Records/GameConfig.h"
#include "Server/OfflineServer/OfflineServer.h"
#include "Settings/PersistentSettings.h"
#include "Support/HttpServer.h"

#include <ifaddrs.h>

using Kvd::Ibo::UI::Root::IQualityPersistentSettings;

// Tests run also without a network, which the game would blame for each failure.
extern "C" int getifaddrs(ifaddrs**) { return -1; }

namespace {

struct BootTest : StartTest {
    void UseServer(const String& mode, const String& contentSource = "EditorAssets") {
        Files::Write(Folders::Current().data + "/" + RuntimeGameProperties::OverrideFileName,
            R"({"baseUrl":")" + server.Url("/") + R"(","configType":")" + mode + R"(","dlcSourceType":")" +
                contentSource + R"("})");
    }
    void PublishEnvironment(const String& id, const String& platformMembers = "", const String& members = "") {
        const String json = "{" + members + R"("bksId":")" + id + R"(","platforms":[{)" + platformMembers +
                            R"("platform":"android","protocolType":"Offline","authenticationType":"DEVICE_ID_ONLY"}]})";
        server.Answer(environmentPath, HttpResponse{.status = 200, .body = std::string(json.View())});
    }
    String EnvironmentId() { return game->GetMetaScope()->Resolve<EnvironmentState>()->bksId; }

    Tests::HttpServer server;
    const String environmentPath = String("/") + Kvd::Features::StartupEnvironmentState::EnvironmentConfig;
};

} // namespace

TEST_F(BootTest, RestartsFreeTheOldGameAndKeepThePlayer) {
    ASSERT_TRUE(Boots());
    const String player = *game->GetMetaScope()->Resolve<String>("playerId");
    size_t second = 0;
    for (int i = 1; i <= 10; i++) {
        const std::weak_ptr<Jub::DI::IScope> old = game->GetMetaScope();
        ASSERT_TRUE(Restarts());
        EXPECT_TRUE(old.expired());
        EXPECT_EQ(*game->GetMetaScope()->Resolve<String>("playerId"), player);
        if (i == 2) second = MemoryInUse();
    }
    EXPECT_LE(MemoryInUse(), second + (1 << 20));
}

TEST_F(BootTest, AnotherQualityStaysUnlessTheRestartIsRefused) {
    ASSERT_TRUE(Boots());
    const auto preset = [&]() -> const auto& {
        return game->GetRootScope().Resolve<IQualityPersistentSettings>()->selectedQualityPresetIndex();
    };
    const std::function<void()> ways[] = {
        [&] { PressBack(); }, [&] { Click({5, 400}); }, [&] { CreateGame(), game->Start().Detach(); }};
    for (const auto& leave : ways) {
        ClosePopups();
        game->GetRootScope().Resolve<IQualityPersistentSettings>()->isDefaultQuality().value(false);
        preset().value(1);
        ClickOn("Settings");
        preset().value(0);
        PressBack();
        EXPECT_TRUE(Says("Another quality"));
        const std::weak_ptr<Jub::DI::IScope> old = game->GetMetaScope();
        leave();
        EXPECT_TRUE(Loads());
        EXPECT_TRUE(old.expired()) << "the game has started again";
        EXPECT_EQ(preset().value(), 0);
    }
}

TEST_F(BootTest, AnUnhandledErrorOpensTheErrorWindowUntilARestart) {
    ASSERT_TRUE(Boots());
    ReportUnhandled(std::make_exception_ptr(Kvd::Mvvm::BindingUpdateException("A label can't be read.")));
    EXPECT_TRUE(Loads()) << "it keeps what it shows";
    ReportUnhandled(std::make_exception_ptr(InvalidOperationException("Something broke.")));
    EXPECT_FALSE(Loads());
    EXPECT_TRUE(game->HasFailed());
    EXPECT_TRUE(Recovers());
}

TEST_F(BootTest, WhatStillFailsInTheOldGameDoesNotCoverTheNewOne) {
    ASSERT_TRUE(Boots());
    (*game->GetRootScope().Resolve<DoSoftRestart>())();
    ReportUnhandled(std::make_exception_ptr(InvalidOperationException("An answer came late.")));
    EXPECT_TRUE(Loads());
}

TEST_F(BootTest, WhatAPressStillOpensInTheOldGameEndsWithIt) {
    ASSERT_TRUE(Boots());
    ClosePopups();
    Press(CentreOf(FindButton("Settings")->Object()));
    (*game->GetRootScope().Resolve<DoSoftRestart>())();
    Release();
    EXPECT_TRUE(Loads());
    EXPECT_FALSE(Shown().Contains("SettingsWindow"));
}

TEST_F(BootTest, ADamagedSaveIsReportedAndKept) {
    ASSERT_TRUE(Boots());
    const String path = game->GetMetaScope()->Resolve<OfflineSaveStorage>()->path();
    EndGame();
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

TEST_F(BootTest, OnlyAnotherETagCountsAsNewContentAndOnlyOnce) {
    UseServer("Cached");
    const Bytes good = Files::Read(ContentFile("Startup/ABTesting.xml"));
    const auto publish = [&](const char* eTag, const Bytes& body) {
        if (!eTag) return server.Answer("/ABTesting.xml", HttpResponse{.status = 404});
        server.Answer("/ABTesting.xml", [this, eTag, body](const HttpRequest& request) {
            searches += request.method == "HEAD";
            HttpResponse answer{.body = body};
            if (*eTag) answer.headers.Add({"ETag", eTag});
            return answer;
        });
    };
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"", "", false}, {"1", "", false}, {"", "1", false}, {"1", "2", true}, {nullptr, "1", true}};
    for (const auto& [before, after, isNew] : cases) {
        SCOPED_TRACE(std::string(before ? before : "no file") + " then " + after);
        EndGame();
        Files::Remove(Folders::Current().cache);
        publish(before, good);
        ASSERT_TRUE(Boots()) << errors.View();
        publish(after, good);
        EXPECT_EQ(FindsNewContent(), isNew);
    }
    publish("3", "<html>Log in</html>"); // a Wi-Fi's page, which a restart can't use
    for (const bool isFirst : {true, false}) {
        ASSERT_TRUE(Restarts()) << errors.View();
        EXPECT_EQ(FindsNewContent(), isFirst);
    }
}

TEST_F(BootTest, AFirstStartWaitsForTheServerThatMayKeepThePlayersState) {
    const auto loseServer = [] {
        Files::Write(Folders::Current().data + "/" + RuntimeGameProperties::OverrideFileName,
            R"({"baseUrl":"http://127.0.0.1:1/","configType":"Cached"})");
    };
    loseServer();
    EXPECT_FALSE(Boots());
    Play(0.5);
    EXPECT_TRUE(Says("The server can't be reached")) << Shown().View();

    UseServer("Cached");
    PublishEnvironment("remote");
    ASSERT_TRUE(Boots());
    EndGame();
    Files::Remove(Folders::Current().cache);
    loseServer();
    ASSERT_TRUE(Boots()) << errors.View();
}

TEST_F(BootTest, APlayerWhoIsMovedToThisDeviceStaysHereWhenTheServerCouldKeepHisState) {
    UseServer("Cached");
    PublishEnvironment("remote");
    ASSERT_TRUE(Boots()) << errors.View();
    const auto saves = Get<OfflineSaveStorage>();
    // A row whose record is missing at the moment.
    saves->Load()->setAside.Add("heroStateTable", Kvd::JSON::Node::Parse(R"({"99":{"heroRef":"elsewhere"}})"));
    saves->Save(saves->Load());
    PublishEnvironment("remote", "", R"("onlineToOfflineMigrationEnabled":true,)");
    ASSERT_TRUE(Boots()) << errors.View();
    PublishEnvironment("remote", "", R"("onlineStateAvailable":true,)");
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_EQ(*Get<ServerProtocolType>(), ServerProtocolType::Offline);
    EXPECT_TRUE(Get<OfflineSaveStorage>()->Load()->setAside.Contains("heroStateTable"));
}

TEST_F(BootTest, OnlineContentFailsWithoutItsServer) {
    UseServer("Online");
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(game->HasFailed());
}

TEST_F(BootTest, AFirstStartWithoutTheServerOfItsContentBlamesTheConnection) {
    UseServer("Cached", "OnlineBundles");
    EXPECT_FALSE(Boots());
    Play(0.5);
    EXPECT_TRUE(Says("Check your internet connection"));
}

TEST_F(BootTest, MaintenanceKeepsThePlayerOutUntilItEnds) {
    UseServer("Cached");
    PublishEnvironment("remote", R"("maintenance":true,)");
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(game->HasFailed());
    PublishEnvironment("remote");
    EXPECT_TRUE(Boots());
}

TEST_F(BootTest, QuittingAtAWarningStartsNoSession) {
    UseServer("Cached");
    PublishEnvironment("remote", "", R"("freeSpaceRequirementSizeMB":2000000000,)");
    CreateGame();
    game->Start().Detach();
    ASSERT_TRUE(RunsUntil([&] { return Says("The disk is nearly full"); }));
    EndGame();
    for (const String& file : Files::Below(Folders::Current().data))
        EXPECT_FALSE(file.Contains("offlineGameState_")) << file.View();
}

TEST_F(BootTest, ARefusedAgeGateOrAgreementStartsNoPartner) {
    for (const bool isOldEnough : {false, true}) {
        CreateGame();
        const auto sdk = std::static_pointer_cast<OLVA::LocalPartnerSdk>(game->GetRootScope().Resolve<IPartnerSdk>());
        sdk->isOldEnough = isOldEnough;
        sdk->needsAgreement = true;
        const Async<> start = game->Start();
        Play(1);
        if (isOldEnough) PressBack();
        Play(1);
        EXPECT_FALSE(game->GetMetaScope());
        EXPECT_FALSE(game->GetRootScope().Resolve<IOlva>()->IsInitialized());
        EXPECT_FALSE(Files::Exists(Folders::Current().data + "/Analytics.jsonl"));
    }
}

TEST_F(BootTest, AnOfflineStartAsksNoServer) {
    UseServer("Offline");
    ASSERT_TRUE(Boots());
    EXPECT_EQ(server.RequestCount(), 0u);
}

TEST_F(BootTest, ADamagedAbDocumentLeavesTheLastGoodOne) {
    UseServer("Cached");
    const String good = Files::Read(ContentFile("Startup/ABTesting.xml"));
    for (const String& document : {good.Replace("internal", "remote"), good.Substring(0, 90)}) {
        server.Answer("/ABTesting.xml", HttpResponse{.body = Bytes(document.View())});
        ASSERT_TRUE(Boots());
        EXPECT_EQ(*Get<String>("referenceId"), "remote");
    }
}
