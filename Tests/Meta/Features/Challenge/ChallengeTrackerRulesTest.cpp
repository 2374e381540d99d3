#include "Challenge/ChallengeTrackerRules.h"

#include "Records/Challenges.h"
#include "Records/CounterTasks.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(ChallengeTracker, CountsWhatWasDone) {
    TestRecords records;
    auto& challenge = records.Add<ChallengeRef>("challenge");
    auto& difficulty = records.Add<ChallengeDifficultyRef>("difficulty");
    auto& wins = records.Add<WinChallengeTaskRef>("wins");
    wins.challenges = {&challenge};
    wins.count = 1;
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    auto& tracker = game.rules.Get<ChallengeTrackerRules>();
    const auto task = game.rules.taskRules.Start(&wins);

    for (const auto status : {GameResultStatus::Abandoned, GameResultStatus::Loose, GameResultStatus::Win}) {
        EXPECT_FALSE(game.rules.taskRules.IsCompleted(task));
        tracker.TrackGameplayStarted(&challenge, &difficulty);
        tracker.TrackGameplayFinished(&challenge, &difficulty, status, 5);
    }
    EXPECT_TRUE(game.rules.taskRules.IsCompleted(task));
    EXPECT_EQ(tracker.GetGameplayStartCount(&challenge), 3);
    EXPECT_EQ(tracker.GetGameplayStartCount(&difficulty), 3);
    EXPECT_EQ(tracker.GetRoomsCleared(&challenge), 10);
    EXPECT_EQ(tracker.GetWinsCount(&difficulty), 1);
}

} // namespace Kvd::Test
