#include "Current/GameState.h"
#include "Features/PlayedGame.h"
#include "Feedback/RateMeModel.h"
#include "Records/Campaign.h"
#include "Records/PlayerConditions.h"
#include "TimeMetrics/TimeMetricsRules.h"

namespace Kvd::Test {

using RatingRequest = PlayedGame;

TEST_F(RatingRequest, PaysOnceAndThenRests) {
    const auto playOnAPhone = [](PlayRules& server) {
        server.gameState->currentPlatform = Platform::Android;
        Tracked<TimeMetricsState>(server.state).Set(&TimeMetricsState::totalTimeInGame, 2 * TimeSpan::Hour);
    };
    Restart(playOnAPhone);
    EXPECT_ANY_THROW(Get<RateMeModel>().OnShowComplete());
    Grant("player_exp", 100'000);
    Restart(playOnAPhone);
    EXPECT_FALSE(Get<RateMeModel>().rules.CanShow()) << "he has just come";
    Wait(5 * TimeSpan::Minute);
    GameResultForPlayerPayload run = Victory(Record<RegionRef>("region_01"));
    run.status = GameResultStatus::Loose;
    Finish(std::move(run));
    EXPECT_FALSE(Get<RateMeModel>().rules.CanShow()) << "he has just lost";
    Finish(Victory(Record<RegionRef>("region_01")));
    ASSERT_TRUE(Get<RateMeModel>().rules.CanShow());
    const int64_t amber = Balance("hc");

    Get<RateMeModel>().OnShowComplete();
    EXPECT_FALSE(Get<RateMeModel>().rules.CanShow());
    Restart(playOnAPhone);
    Get<RateMeModel>().GivePendingReward();
    EXPECT_ANY_THROW(Get<RateMeModel>().GivePendingReward());
    EXPECT_EQ(Balance("hc"), amber + 30);
    EXPECT_FALSE(Get<RateMeModel>().rules.CanGiveReward());
    EXPECT_TRUE(IsInSync());
}

} // namespace Kvd::Test
