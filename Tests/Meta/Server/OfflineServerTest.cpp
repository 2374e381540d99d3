#include "Server/OfflineServer/OfflineServer.h"

#include "Current/GameState.h"
#include "Records/Subscriptions.h"
#include "Saves/OfflineSaveException.h"
#include "Server/OfflineServer/OfflineServerBank.h"
#include "Support/ChildProcess.h"
#include "Support/ExpectedLog.h"
#include "TestGame/PurseGame.h"
#include "Text/ToText.h"

#include <gtest/gtest.h>

using Kvd::ServerProtocol::Offline::OfflineSaveException;

namespace Kvd::Test {

namespace {

using ServerNotifications::ServerNotificationContext;
using ServerProtocol::Offline::BankTransaction;

struct Bank final : IOfflineServerBank {
    const ReadOnlyReactiveProperty<std::shared_ptr<const BankTransaction>>& successfulConsumableBuy() const override {
        return bought;
    }
    const ReadOnlyReactiveProperty<std::shared_ptr<const BankTransaction>>& successfulSubscriptionBuy() const override {
        return subscribed;
    }
    void CloseTransaction(const String&, const String& transactionId) override { closed.Add(transactionId); }

    ReactiveProperty<std::shared_ptr<const BankTransaction>> bought, subscribed;
    List<String> closed;
};

// Gives ten for any purchase, and fails as often as it is told to.
struct Shop final : Features::Middleware::IMiddleware<ServerNotificationContext> {
    void Handle(Features::Middleware::MiddlewareContext<ServerNotificationContext>& context) override {
        context.value.playRules.Get<PurseRules>().Put(10);
        if (failures-- > 0) throw InvalidOperationException("The shop is closed");
        context.value.isHandled = true;
    }

    int32_t failures = 0;
};

struct OfflineServers : testing::Test {
    const Tests::TempFolder folder;
};

} // namespace

TEST_F(OfflineServers, SaveEachCommandOrNothingOfIt) {
    const Tests::ExpectedLog log{"purseServerProtocolPut failed", "unknown failed", "Can not consume"};
    PurseGame game(folder.Path());
    EXPECT_THROW(game.Put(1), InvalidOperationException); // before the session
    EXPECT_EQ(game.Start()->geoIpState.locale, "en");
    EXPECT_EQ(game.Put(5), 5);
    EXPECT_THROW(game.Put(-2), InvalidOperationException);
    EXPECT_EQ(game.Put(0), 5);
    const std::shared_ptr<GameState> state = game.saves->Load();
    EXPECT_THROW(
        game.transport->Send<ServerProtocol::CommandResponse<void>>("unknown", PurseGame::Parameters{{1}}).Result(),
        InvalidOperationException);
    EXPECT_THROW(game.protocol->ConsumeIdNotification("unknown").Result(), InvalidOperationException);
    EXPECT_EQ(game.saves->Load().get(), state.get()) << "the rows of another have another order";
    EXPECT_EQ(game.Put(1), 6);
    EXPECT_EQ(PurseGame(folder.Path()).Start()->dailyBonusState.totalDayClaims, 6);

    // A save that can't be written leaves the one before.
    const String& path = game.saves->path();
    const Bytes saved = Files::Read(path);
    Files::CreateFolder(path + ".tmp");
    EXPECT_THROW(game.Put(1), OfflineSaveException);
    EXPECT_EQ(Files::Read(path), saved);
    Files::Remove(path + ".tmp");
    EXPECT_EQ(game.Put(1), 7);
}

TEST_F(OfflineServers, LoseNoCommandWhenKilled) {
    PurseGame(folder.Path()).Start();
    int last = 0;
    for (int round = 0; round < 5 && !HasFailure(); round++) {
        Tests::ChildProcess player([&](const auto& report) {
            for (PurseGame game(folder.Path());;) report(game.Put(1));
        });
        for (int i = 0; i < round; i++) last = player.Next().value();
        player.Kill();
        while (const auto reported = player.Next()) last = *reported;
        const int found = PurseGame(folder.Path()).saves->Load()->dailyBonusState.totalDayClaims;
        EXPECT_TRUE(found == last || found == last + 1) << found << " after " << last;
        last = found;
    }
}

TEST_F(OfflineServers, KeepTheirOwnTime) {
    const Tests::ExpectedLog log{"Time is out of sync"};
    PurseGame game(folder.Path());
    game.clientClock->now = game.serverClock->now + 301 * TimeSpan::Second;
    EXPECT_EQ(game.Start()->timeMetricsState.lastSessionStartTime, game.serverClock->now);
    EXPECT_THROW(game.Put(1), InvalidOperationException);
    game.clientClock->now = game.serverClock->now + 300 * TimeSpan::Second;
    EXPECT_EQ(game.Put(1), 1);
    EXPECT_EQ(game.saves->Load()->timeMetricsState.totalTimeInGame, 300 * TimeSpan::Second);
}

// Texts cut times and close the gaps between rows, so both sides begin with what came through one.
TEST_F(OfflineServers, BeginWithWhatTheClientGets) {
    PurseGame game(folder.Path());
    game.clientClock->now = game.clientClock->now + TimeSpan(7);
    const std::shared_ptr<GameState> client = game.Start();
    EXPECT_EQ(game.saves->Load()->timeMetricsState.lastSessionStartTime, client->timeMetricsState.lastSessionStartTime);
    // What is not saved yet is not forgotten.
    game.clientClock->now = game.clientClock->now + TimeSpan::Minute;
    using namespace ServerProtocol;
    constexpr const char* heartBeat = "timeMetricsServerProtocolHeartBeat";
    game.server->handlers.Add<UpdateParameters>(
        heartBeat, [](PlayRules&, const auto&) { return DefaultCustomMessageResponsePayload(); });
    game.transport->Send<DefaultCustomMessageResponsePayload>(heartBeat, UpdateParameters()).Result();
    EXPECT_EQ(game.Put(1), 1);
    EXPECT_GE(game.saves->Load()->timeMetricsState.totalTimeInGame, TimeSpan::Minute);
}

TEST_F(OfflineServers, LeaveASaveAloneThatIsOutOfReach) {
    const Tests::ExpectedLog log{"startSession failed: Can't read"};
    PurseGame game(folder.Path());
    const String& path = game.saves->path();
    ASSERT_EQ(symlink("/proc/self/mem", path.CString()), 0); // which can't be read
    EXPECT_THROW(game.Start(), IOException);
    EXPECT_TRUE(Files::Exists(path));
}

TEST_F(OfflineServers, GoOnWhenTheSaveVanishes) {
    PurseGame game(folder.Path());
    game.Start();
    Files::Remove(game.saves->path());
    EXPECT_EQ(game.Put(1), 1);
    EXPECT_EQ(PurseGame(folder.Path()).Start()->dailyBonusState.totalDayClaims, 1);
}

TEST_F(OfflineServers, KeepADamagedSave) {
    const Tests::ExpectedLog log{"The saved game can't be read"};
    PurseGame(folder.Path()).Start();
    const String path = PurseGame(folder.Path()).saves->path();
    Files::Write(path, "damaged");
    PurseGame game(folder.Path());
    EXPECT_EQ(game.saves->GetStateCreationTime(), std::nullopt);
    EXPECT_THROW(game.Start(), OfflineSaveException) << "the player is told";
    EXPECT_EQ(Files::Read(path + ".damaged"), "damaged");
    game.Start();
    EXPECT_EQ(game.Put(1), 1);
}

TEST_F(OfflineServers, KnowTheirPlayerWithoutHisSettings) {
    PurseGame(folder.Path()).Start();
    PurseGame game(folder.Path());
    EXPECT_EQ(game.Put(3), 3);
    Files::Write(folder / "preferences", "damaged");
    EXPECT_EQ(PurseGame(folder.Path()).Start()->dailyBonusState.totalDayClaims, 3);
    EXPECT_EQ(PurseGame(folder.Path()).saves->path(), game.saves->path());
}

TEST_F(OfflineServers, ForgetARemovedPlayer) {
    const Tests::ExpectedLog log{"There is no saved game"};
    PurseGame game(folder.Path());
    game.Start();
    const String path = game.saves->path();
    game.saves->RemovePlayer();
    EXPECT_THROW(game.Put(1), InvalidOperationException);
    game.Start(); // the game still runs for a moment
    EXPECT_FALSE(Files::Exists(path));
    EXPECT_NE(PurseGame(folder.Path()).saves->path(), path);
}

TEST_F(OfflineServers, GiveWhatWasPaidForWhateverFails) {
    const Tests::ExpectedLog log{"consumeIdNotification failed"};
    PurseGame game(folder.Path());
    const auto bank = std::make_shared<Bank>();
    const auto shop = std::make_shared<Shop>();
    shop->failures = 1;
    game.server->RegisterServerNotificationMiddleware(shop);
    bank->bought.value(std::make_shared<BankTransaction>(BankTransaction{"gems", "paid"}));
    const ServerProtocol::Offline::OfflinePurchases purchases(
        game.server, game.reference, game.saves, game.serverClock, bank);
    game.Start();
    EXPECT_EQ(game.protocol->CheckIdNotifications().Result().Count(), 0);
    MainThread::RunPosted();

    const String id = game.protocol->CheckIdNotifications().Result()[0]->notificationId;
    const auto consume = [&] { game.protocol->ConsumeIdNotification(id).Result(); };
    EXPECT_THROW(consume(), InvalidOperationException);
    Files::CreateFolder(game.saves->path() + ".tmp");
    EXPECT_THROW(consume(), OfflineSaveException);
    EXPECT_TRUE(bank->closed.IsEmpty());
    Files::Remove(game.saves->path() + ".tmp");

    consume();
    EXPECT_EQ(String::Join(" ", bank->closed), "paid");
    EXPECT_EQ(PurseGame(folder.Path()).Start()->dailyBonusState.totalDayClaims, 10);
    EXPECT_THROW(consume(), InvalidOperationException);
}

TEST_F(OfflineServers, GiveAWholePeriodForEachPaymentOfASubscription) {
    using Features::Subscriptions::Rules::SubscriptionStatus;
    TestRecords records;
    auto& subscription = records.Add<SubscriptionRef>("subscription");
    auto& plan = records.Add<SubscriptionPlanRef>("plan");
    auto& month = records.Add<SubscriptionPeriodRef>("month");
    month.period = 30 * TimeSpan::Day;
    plan.subscriptionRef = &subscription;
    plan.periodRef = &month;
    plan.productId = "stay";
    OfflineGame game(folder.Path(), std::make_shared<IReference>(std::move(records.records), ""));
    const auto bank = std::make_shared<Bank>();
    const ServerProtocol::Offline::OfflinePurchases purchases(
        game.server, game.reference, game.saves, game.serverClock, bank);
    game.Start();
    const auto row = std::make_shared<SubscriptionState>();
    row->subscriptionRef = &subscription;
    game.saves->Load()->subscriptionStateTable.items.Add(SubscriptionId(0), row);

    const struct {
        SubscriptionStatus status;
        int32_t daysLeft, daysAfterwards;
    } cases[] = {{SubscriptionStatus::Initial, -9999, 30}, {SubscriptionStatus::ActivePaid, 12, 42},
        {SubscriptionStatus::ActivePaid, -70, 30}, // it ended while the player was away
        {SubscriptionStatus::Expired, -70, 30}, {SubscriptionStatus::Expired, 12, 42}}; // a wrong date has ended it
    int32_t index = 0;
    for (const auto& [status, daysLeft, daysAfterwards] : cases) {
        row->status = status;
        row->expireTime = game.serverClock->now + daysLeft * TimeSpan::Day;
        bank->subscribed.value(std::make_shared<BankTransaction>(BankTransaction{"stay", ToText(++index)}));
        MainThread::RunPosted();
        const auto notification =
            std::dynamic_pointer_cast<Iap::ServerNotifications::Portable::SubscriptionNotification>(
                game.protocol->CheckIdNotifications().Result().Last());
        EXPECT_EQ(notification->expireTime, game.serverClock->now + daysAfterwards * TimeSpan::Day) << index;
    }
}

} // namespace Kvd::Test
