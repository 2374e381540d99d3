#include "AfkRewards/AfkRewardsModel.h"
#include "Features/PlayedGame.h"
#include "Rules/Drops/EvaluableRewardRules.h"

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

TEST_F(RewardsWhileAway, ComeForTwoHoursAtOnceInFull) {
    CompleteRegions(2);
    Grant("player_exp", 1000); // the desk has chalk for those who know of talents
    const auto& boost = *Record<EvaluableRewardRef>("afk_two_hours");
    for (const auto& [item, count] : Get<AfkRewardsModel>().rules.GetRewardsPerInterval(2 * TimeSpan::Hour)._items)
        EXPECT_EQ(rules->Get<EvaluableRewardRules>().ToCommonValue(boost, 1).GetAmount(item), count)
            << item->id.id.View();
}

} // namespace Kvd::Test
