#include "LoginFlow/ProtocolRegistrators.h"

#include "Clocks/TimeManager.h"
#include "LoginFlow/BKSAuthServerProtocol.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "LoginFlow/OfflineAuthServerProtocol.h"
#include "LoginFlow/OnlineToOfflinePlayerMigration.h"
#include "Records/Heroes.h"
#include "Saves/GameStateProvider.h"
#include "Scene/Application.h"
#include "Server/NewTransport/AdvertismentIdentifier.h"
#include "Server/NewTransport/BKSNotifierMock.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Server/ServerNotifications/OfflineServerBonusesService.h"
#include "TestGame/Backend.h"
#include "TestGame/PurseGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using namespace Features::OfflineServer::Bonuses;

struct Publisher final : IBonusSource {
    const Observable<List<ServerDataBonus>>& bonuses() const override { return offered; }
    void ConfirmBonus(const String& bonusId) override { confirmed = bonusId; }

    BehaviorSubject<List<ServerDataBonus>> offered{List<ServerDataBonus>{{"damaged", "{"}}};
    String confirmed;
};

static Async<Map<String, String>> ResolveBuiltInTests(String, DateTime) {
    co_return Map<String, String>{{"referenceId", "internal"}};
}

TEST(ProtocolRegistrators, LetPlayersPlayOnTheirDeviceAlone) {
    Application application;
    const Tests::TempFolder folder;
    const PurseGame records(folder.Path());
    Folders::SetCurrent({.data = folder / "data", .cache = folder / "cache", .content = folder.Path()});
    const auto preferences = std::make_shared<Preferences>(folder / "preferences");
    const std::shared_ptr<Crashlytics::ICrashlytics> crashes = records.crashes;
    const std::shared_ptr<ITimeContext> clock = std::make_shared<TestClock>();
    const auto provider = std::make_shared<IGameStateProvider>();

    Jub::DI::Container container;
    OfflineProtocolRegistrator::RegisterAuthProtocol(container.Scope("auth"));
    OfflineProtocolRegistrator::RegisterMetaProtocol(container.Scope("meta"));
    const auto auth = container.OpenScope("auth"), meta = container.OpenScope("meta");
    for (const auto& scope : {auth, meta}) {
        scope->SetContext<Preferences>(preferences);
        scope->SetContext<Crashlytics::ICrashlytics>(crashes);
        scope->SetContext<ITimeContext>(clock);
        scope->SetContext<IPlayerInfoHolder>(std::make_shared<IPlayerInfoHolder>(preferences));
    }
    meta->SetContext<String>("playerId", "me");
    meta->SetContext<IReference>(records.reference);
    auth->SetContext<Meta::Protocol::IABTestingStateFactory>(
        Meta::Protocol::IABTestingStateFactory(ResolveBuiltInTests));
    meta->SetContext<String>("stateSyncCheckerDumpFolder", folder / "dumps");
    meta->SetContext<ITimeContext>("server", clock);
    meta->SetContext<Meta::TimeManager>(Meta::TimeManager(
        preferences, std::make_shared<IRulesExecutionListener>(), [clock] { return clock->utcTime(); }));
    meta->SetContext<bool>("useStateChecker", true);
    meta->SetContext<IGameStateProvider>(provider);

    const auto publisher = std::make_shared<Publisher>();
    meta->SetContext<IBonusSource>(publisher);

    const auto login = auth->Resolve<IAuthServerProtocol>();
    const String playerId = login->AuthenticateWithCredentials({}).Result().playerId;
    EXPECT_EQ(login->ABTestingResolve().Result().abTesting.Get("referenceId"), "internal");
    const auto protocol = meta->Resolve<IServerProtocol>();
    const std::shared_ptr<GameState> client = protocol->StartSession({}).Result().data;
    provider->gameState = client;
    EXPECT_EQ(publisher->confirmed, "damaged");
    const auto saves = meta->Resolve<OfflineSaveStorage>();
    EXPECT_TRUE(saves->path().Contains(playerId));

    int32_t differences = 0;
    const auto before = SetUnhandledErrorHandler([&](const auto&) { differences++; });
    protocol->Update().Result();
    EXPECT_EQ(differences, 0);
    client->nickname = "another";
    protocol->Update().Result();
    EXPECT_EQ(differences, 1);
    SetUnhandledErrorHandler(before);

    Kvd::ServerProtocol::Offline::OnlineToOfflinePlayerMigration migration(preferences);
    EnvironmentState environment;
    environment.onlineStateAvailable = environment.onlineToOfflineMigrationEnabled = true;
    EXPECT_TRUE(migration.CanMigrate(environment));
    EXPECT_EQ(migration.ResolveServerProtocol(environment), Kvd::ServerProtocol::Offline::ServerProtocolType::BKS);
    migration.Migrate(client, saves, protocol).Result();
    EXPECT_FALSE(migration.CanMigrate(environment));
    EXPECT_EQ(migration.ResolveServerProtocol(environment), Kvd::ServerProtocol::Offline::ServerProtocolType::Offline);
    EXPECT_THROW(migration.Migrate(client, saves, protocol).Result(), InvalidOperationException);

    login->RequestRemoveAccount().Result();
    EXPECT_FALSE(Files::Exists(saves->path()));
    EXPECT_FALSE(migration.isMigrated());
    EXPECT_NE(login->AuthenticateWithCredentials({}).Result().playerId, playerId);
}

struct OnlinePlayers : Backend {
    OnlinePlayers() {
        OnlineProtocolRegistrator::RegisterAuthProtocol(container.Scope("auth"));
        OnlineProtocolRegistrator::RegisterMetaProtocol(container.Scope("meta"));
    }
    std::shared_ptr<Jub::DI::IConfigurableScope> Open(std::string_view name) {
        const auto scope = container.OpenScope(name);
        const auto environment = std::make_shared<EnvironmentState>();
        environment->bksUrl = server.Url("");
        scope->SetContext<EnvironmentState>(environment);
        scope->SetContext<NewTransport::BKSTokenContainer>(token);
        scope->SetContext<Meta::Protocol::OnlineTransportSettings>(
            Meta::Protocol::OnlineTransportSettings{.processException = [](const auto&) {}});
        scope->SetContext<Meta::Protocol::DeviceInfo>(
            Meta::Protocol::DeviceInfo{.platform = "linux", .deviceId = "device"});
        scope->SetContext<Preferences>(preferences);
        scope->SetContext<Crashlytics::ICrashlytics>(std::shared_ptr<Crashlytics::ICrashlytics>(crashes));
        scope->SetContext<ITimeContext>(std::shared_ptr<ITimeContext>(clock));
        return scope;
    }

    const Tests::TempFolder folder;
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
    std::shared_ptr<Crashes> crashes = std::make_shared<Crashes>();
    std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
    Jub::DI::Container container;
};

TEST_F(OnlinePlayers, LogInAndPlayWithTheBackend) {
    server.Answer("/auth", HttpResponse{.status = 200, .headers = {{"token", Token}}, .body = R"({"sid":"1"})"});
    Answer("checkIdNotifications", {{200, "{}"}});
    const Completion<String> advertisingId;
    const auto auth = Open("auth"), meta = Open("meta");
    meta->SetContext<bool>("useStateChecker", false);
    const auto login = auth->Resolve<IAuthServerProtocol>()->AuthenticateWithCredentials({"id"});
    Wait(login);
    EXPECT_EQ(login.Result().playerId, "me");
    EXPECT_EQ(FindHeader(server.TakeRequest().headers, "platform"), "linux");

    meta->SetContext<Fyr::Meta::Protocol::RequestAdvertisingId>(
        Fyr::Meta::Protocol::RequestAdvertisingId([&] { return advertisingId.Task(); }));
    const auto advertisement = meta->Resolve<Fyr::Meta::Protocol::AdvertismentIdentifier>();
    EXPECT_EQ(advertisement->value(), "device");
    advertisingId.SetResult("player");
    EXPECT_EQ(advertisement->value(), "player");

    const auto notifier = std::dynamic_pointer_cast<Ibo::BKSNotifierMock>(meta->Resolve<NewTransport::IBKSNotifier>());
    ASSERT_TRUE(notifier);
    int32_t heard = 0;
    const Disposable listening = notifier->ObserveMessageNotifications<String>().Subscribe(
        [&] { heard++; }, [&](const auto&) { heard++; }, [&] { heard++; });
    notifier->Reconnect();
    EXPECT_FALSE(notifier->connected().value());
    EXPECT_EQ(heard, 0);

    const auto protocol = meta->Resolve<IServerProtocol>();
    protocol->Update().Result();
    const auto notifications = protocol->CheckIdNotifications();
    Wait(notifications);
    EXPECT_TRUE(notifications.Result().IsEmpty());
    const HttpRequest request = server.TakeRequest();
    EXPECT_EQ(request.url, "/checkIdNotifications");
    EXPECT_EQ(FindHeader(request.headers, "token"), Token);
    EXPECT_EQ(FindHeader(request.headers, "rulesUpdateTimes"), std::to_string(clock->now.UnixMilliseconds()));
}

TEST_F(OnlinePlayers, KeepWhatLacksItsRecords) {
    const std::string state = R"({"heroStateTable":{"items":{0:{"heroRef":"medic"},1:{"heroRef":"scout"}}}})";
    Answer("startSession", {{200, R"({"data":)" + state + "}"}});
    Answer("consumeIdNotification", {{200, R"({"gameState":)" + state + "}"}});
    TestRecords records;
    records.Add<HeroRef>("scout");
    const auto meta = Open("meta");
    const auto provider = std::make_shared<IGameStateProvider>();
    meta->SetContext<IReference>(std::make_shared<IReference>(std::move(records.records), ""));
    meta->SetContext<bool>("useStateChecker", true);
    meta->SetContext<String>("stateSyncCheckerDumpFolder", folder / "dumps");
    meta->SetContext<IGameStateProvider>(provider);
    const auto protocol = meta->Resolve<IServerProtocol>();
    const auto session = protocol->StartSession({});
    Wait(session);
    provider->gameState = session.Result().data;
    EXPECT_EQ(provider->gameState->heroStateTable.items.Count(), 1);
    EXPECT_TRUE(provider->gameState->setAside.Contains("heroStateTable")) << "a move to this device saves it";

    String difference = "";
    const auto before = SetUnhandledErrorHandler([&](const auto& error) { difference = ErrorText(error); });
    const auto command = protocol->ConsumeIdNotification("bonus");
    Wait(command);
    command.Result();
    EXPECT_EQ(difference, "");
    SetUnhandledErrorHandler(before);
}

} // namespace Kvd::Test
