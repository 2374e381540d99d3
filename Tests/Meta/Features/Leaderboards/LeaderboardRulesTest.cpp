#include "Leaderboards/LeaderboardRules.h"

#include "Records/Leaderboards.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(Leaderboards, HaveAScoreAsLongAsTheyRun) {
    TestRecords records;
    auto& board = records.Add<LeaderboardRef>("board");
    board.startTime = DateTime(2026, 1, 2);
    board.endTime = DateTime(2026, 1, 3);
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    auto& rules = game.rules.Get<LeaderboardRules>();
    const auto scoreAt = [&](DateTime now) {
        game.clock->now = now;
        game.rules.Update();
        return rules.GetOwnValueForLeaderboard(&board);
    };
    EXPECT_EQ(scoreAt(board.startTime - TimeSpan(1)), std::nullopt);
    EXPECT_THROW(rules.IncrementValueForLeaderboard(&board, 1), KeyNotFoundException);
    EXPECT_EQ(scoreAt(board.startTime), 0);
    rules.IncrementValueForLeaderboard(&board, 5);
    EXPECT_THROW(rules.IncrementValueForLeaderboard(&board, -1), ArgumentException);
    EXPECT_EQ(scoreAt(board.endTime - TimeSpan(1)), 5);
    EXPECT_EQ(scoreAt(board.endTime), std::nullopt);
}

} // namespace Kvd::Test
