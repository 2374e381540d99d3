#include "Server/ServerNotifications/ServerNotifications.h"

#include "Current/GameState.h"
#include "Scene/Application.h"
#include "Server/ServerNotifications/OfflineServerBonusesService.h"
#include "Server/ServerNotifications/ServerOperationMiddleware.h"
#include "Support/ChildProcess.h"
#include "Support/ExpectedLog.h"
#include "TestGame/PurseGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using ServerOperations::ServerOperationNotification;

struct GivePurseOperation final : IServerOperation {
    int32_t count = 0;
};
DESCRIBED(GivePurseOperation)
DESCRIBE(GivePurseOperation, BASE(IServerOperation) FIELDS(count))

namespace {

class GiftRules {
public:
    explicit GiftRules(PlayRules& rules) {
        rules.Get<ServerOperationRules>().Add<GivePurseOperation>(
            [&rules](const GivePurseOperation& operation) { rules.Get<PurseRules>().Put(operation.count); });
    }
};

const MetaFeature<GiftRules> gifts;

constexpr const char* Bonus = R"({"@type":"GivePurseOperation","count":5})";

struct Publisher : Features::OfflineServer::Bonuses::IBonusSource {
    const Observable<List<Features::OfflineServer::Bonuses::ServerDataBonus>>& bonuses() const override {
        return offered;
    }
    void ConfirmBonus(const String& bonusId) override { confirmed.Add(bonusId); }

    Subject<List<Features::OfflineServer::Bonuses::ServerDataBonus>> offered;
    List<String> confirmed;
};

// The moments of a bonus at which the program may die.
enum class Moment { Offered, Applied, Saved, Confirmed, None };

// Plays until then, in a process of its own. The publisher offers the bonus until he has noted that it was taken.
void PlayWithBonus(const String& folder, Moment last) {
    struct Life final : Publisher, Features::Middleware::IMiddleware<ServerNotifications::ServerNotificationContext> {
        void Reach(Moment moment) const {
            if (moment == last) _exit(0);
        }
        void Handle(Features::Middleware::MiddlewareContext<ServerNotifications::ServerNotificationContext>&) override {
            Reach(Moment::Applied);
        }
        void ConfirmBonus(const String&) override {
            Reach(Moment::Saved);
            Files::Write(noted, "");
            Reach(Moment::Confirmed);
        }

        String noted;
        Moment last{};
    };
    Tests::ChildProcess player([&](const auto&) {
        const auto life = std::make_shared<Life>();
        life->noted = folder + "/confirmed";
        life->last = last;
        PurseGame game(folder);
        game.server->RegisterServerNotificationMiddleware(
            std::make_shared<Features::ServerOperations::ServerOperationMiddleware>());
        game.server->RegisterServerNotificationMiddleware(life);
        const Features::OfflineServer::Bonuses::OfflineServerBonusesService service(
            life, game.server, game.json, game.crashes);
        if (!Files::Exists(life->noted)) life->offered.OnNext({{"gift", Bonus}});
        game.Start();
        life->Reach(Moment::Offered);
        const auto waiting = game.protocol->CheckIdNotifications();
        for (const auto& notification : waiting.Result())
            game.protocol->ConsumeIdNotification(notification->notificationId).Result();
    });
    EXPECT_FALSE(player.Next()); // it has ended
}

struct Fault final : Features::Middleware::IMiddleware<ServerNotifications::ServerNotificationContext> {
    void Handle(
        Features::Middleware::MiddlewareContext<ServerNotifications::ServerNotificationContext>& context) override {
        if (isThere) throw InvalidOperationException("The server is tired");
        context.Next();
    }

    bool isThere = false;
};

// Both sides of a game that runs, second by second.
struct Notifications : testing::Test {
    Notifications() {
        game.server->RegisterServerNotificationMiddleware(middleware);
        notifications->RegisterMiddleware(middleware);
        game.Start();
    }
    ~Notifications() override { notifications->Dispose(); }

    void Gift(int32_t count) {
        auto operation = std::make_shared<GivePurseOperation>();
        operation->count = count;
        auto notification = std::make_shared<ServerOperationNotification>();
        notification->operation = std::move(operation);
        game.server->AddNotification(std::move(notification));
    }
    void Pass(int32_t seconds) {
        for (int32_t i = 0; i < seconds; i++) application.RunFrame(1.001);
    }
    int32_t OnServer() { return game.saves->Load()->dailyBonusState.totalDayClaims; }
    int32_t OnClient() { return client.state->dailyBonusState.totalDayClaims; }

    Application application;
    const Tests::TempFolder folder;
    PurseGame game{folder.Path()};
    TestGame client{game.reference};
    Subject<> ticks;
    std::shared_ptr<MetaModel> meta = std::make_shared<MetaModel>(client.rules, game.transport, ticks);
    std::shared_ptr<Features::ServerOperations::ServerOperationMiddleware> middleware =
        std::make_shared<Features::ServerOperations::ServerOperationMiddleware>();
    bool isInMatch = false;
    std::shared_ptr<ServerNotifications::Model::ServerNotifications> notifications =
        std::make_shared<ServerNotifications::Model::ServerNotifications>(
            meta, game.protocol, [this] { return isInMatch; });
};

} // namespace

TEST_F(Notifications, ComeOnceToBothSides) {
    const Tests::ExpectedLog log{"The server is tired"};
    Gift(1);
    notifications->Init();
    EXPECT_EQ(OnClient(), 1);
    EXPECT_EQ(OnServer(), 1);

    Gift(2);
    Pass(58);
    EXPECT_EQ(OnClient(), 1);
    Pass(3);
    EXPECT_EQ(OnClient(), 3);

    Gift(4);
    notifications->StartEscalatedTracking();
    Pass(2);
    EXPECT_EQ(OnClient(), 7);

    // The server fails, and does its part the next time.
    const auto fault = std::make_shared<Fault>();
    game.server->RegisterServerNotificationMiddleware(fault);
    fault->isThere = true;
    Gift(8);
    Pass(61);
    EXPECT_EQ(OnClient(), 15);
    EXPECT_EQ(OnServer(), 7);
    fault->isThere = false;
    isInMatch = true;
    Pass(61);
    EXPECT_EQ(OnServer(), 7);
    isInMatch = false;
    Pass(61);
    EXPECT_EQ(OnClient(), 15);
    EXPECT_EQ(OnServer(), 15);
}

TEST_F(Notifications, BringEachBonusOnce) {
    const auto publisher = std::make_shared<Publisher>();
    const Features::OfflineServer::Bonuses::OfflineServerBonusesService service(
        publisher, game.server, game.json, game.crashes);
    for (int i = 0; i < 2; i++) publisher->offered.OnNext({{"broken", "{"}, {"gift", Bonus}});
    EXPECT_EQ(String::Join(" ", publisher->confirmed), "broken");
    notifications->Init();
    EXPECT_EQ(String::Join(" ", publisher->confirmed), "broken gift");
    EXPECT_EQ(OnServer(), 5);
}

TEST(ServerNotifications, BringABonusOnceWheneverTheGameDies) {
    for (const Moment last : {Moment::Offered, Moment::Applied, Moment::Saved, Moment::Confirmed}) {
        const Tests::TempFolder folder;
        PlayWithBonus(folder.Path(), last);
        PlayWithBonus(folder.Path(), Moment::None);
        PlayWithBonus(folder.Path(), Moment::None);
        EXPECT_EQ(PurseGame(folder.Path()).Start()->dailyBonusState.totalDayClaims, 5) << static_cast<int>(last);
        EXPECT_TRUE(Files::Exists(folder / "confirmed"));
    }
}

} // namespace Kvd::Test
