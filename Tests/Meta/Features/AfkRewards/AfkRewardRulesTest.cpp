#include "AfkRewards/AfkRewardsModel.h"
#include "Features/PlayedGame.h"

namespace Kvd::Test {

using RewardsWhileAway = PlayedGame;

TEST_F(RewardsWhileAway, BuildUpInWholeStepsUntilTheirLimit) {
    CompleteRegions(2);
    Get<AfkRewardsModel>().Consume();
    const auto experienceAfter = [&](TimeSpan span) {
        ComeBackAfter(span);
        const InventoryRewards rewards = Get<AfkRewardsModel>().rules.CalculateRewards();
        const int64_t* count = rewards.AsDictionary().Find(Record<InventoryRef>("player_exp"));
        return count ? *count : 0;
    };
    EXPECT_EQ(experienceAfter(9 * TimeSpan::Minute), 0);
    EXPECT_EQ(experienceAfter(12 * TimeSpan::Minute), 2);
    EXPECT_EQ(experienceAfter(400 * TimeSpan::Day), 72);
    Get<AfkRewardsModel>().Consume();
    EXPECT_ANY_THROW(Get<AfkRewardsModel>().Consume());
    EXPECT_TRUE(IsInSync());
}

} // namespace Kvd::Test
