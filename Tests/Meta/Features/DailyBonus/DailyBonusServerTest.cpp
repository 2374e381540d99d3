#include "DailyBonus/DailyBonusModel.h"
#include "Files/Files.h"
#include "Saves/StateSynchronizationChecker.h"
#include "Support/ChildProcess.h"
#include "TestGame/OfflineGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

// With the game's own calendar.
std::shared_ptr<IReference> BuiltIn() {
    static const auto reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    return reference;
}

// Both sides of a game.
struct Session {
    explicit Session(const String& folder, int32_t day = 0) : server(folder, BuiltIn()) {
        const DateTime now = server.serverClock->now + day * TimeSpan::Day;
        server.clientClock->now = server.serverClock->now = now;
        rules.emplace(server.Start(), server.reference, server.clientClock, std::make_shared<IGameAnalytics>());
        meta = std::make_unique<MetaModel>(*rules, server.transport, ticks);
    }

    void NextDay() {
        server.clientClock->now = server.serverClock->now = server.clientClock->now + TimeSpan::Day;
        ticks.OnNext();
    }
    DailyBonusModel& bonus() { return meta->Get<DailyBonusModel>(); }

    OfflineGame server;
    std::optional<PlayRules> rules;
    Subject<> ticks;
    std::unique_ptr<MetaModel> meta;
};

struct DailyBonusServer : testing::Test {
    const Tests::TempFolder folder;
};

} // namespace

TEST_F(DailyBonusServer, ComesToTheSameStateWithEachClaim) {
    Session session(folder.Path());
    StateSynchronizationChecker::StateSynchronizationChecker checker(session.server.json, folder / "dumps",
        [](const Exception& error) { ADD_FAILURE() << error.Message().CString(); });
    const auto expectSame = [&](const char* claim) {
        checker.CheckStates(claim, *session.rules->gameState, *session.server.saves->Load());
    };
    const int32_t days = session.bonus().rules.GetDailyBonusRef().days.Count();
    for (int32_t day = 0; day < 2 * days && !HasFailure(); day++, session.NextDay()) {
        SCOPED_TRACE(day);
        EXPECT_FALSE(session.bonus().ClaimDay(session.bonus().rules.GetCurrentWeekDay()).IsEmpty());
        expectSame("of a day");
        if (!session.bonus().rules.CanClaimAnyMilestone()) continue;
        EXPECT_FALSE(session.bonus()
                .ClaimMilestone({session.bonus().rules.GetFirstUnclaimedOrCurrentMilestoneIndex()})
                .IsEmpty());
        expectSame("of a milestone");
    }
}

TEST_F(DailyBonusServer, NeitherLosesNorDoublesAClaimWhenTheGameIsKilled) {
    for (int32_t day = 0; day < 6 && !HasFailure(); day++) {
        Tests::ChildProcess player([&](const auto& report) {
            Session session(folder.Path(), day);
            report(0);
            session.bonus().ClaimAllDays();
            report(1);
            pause();
        });
        player.Next();
        const bool waits = day % 2;
        if (waits) player.Next();
        player.Kill();

        Session next(folder.Path(), day);
        const DailyBonusRules& rules = next.bonus().rules;
        if (waits) EXPECT_FALSE(rules.CanClaimAnyDay());
        next.bonus().ClaimAllDays();
        EXPECT_EQ(next.rules->gameState->dailyBonusState.totalDayClaims, day + 1);
    }
}

} // namespace Kvd::Test
