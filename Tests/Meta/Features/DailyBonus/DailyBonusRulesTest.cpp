#include "TestGame/DailyBonusGame.h"

namespace Kvd::Test {

namespace {

constexpr auto None = DailyRegularRewardsClaimError::None, Claimed = DailyRegularRewardsClaimError::Claimed,
               Locked = DailyRegularRewardsClaimError::Locked;

struct DailyBonus : DailyBonusGame {};

} // namespace

TEST_F(DailyBonus, GivesOneDayOfTheCalendarADay) {
    EXPECT_EQ(rules().CanClaimRegularRewards({0}), None);
    EXPECT_EQ(rules().CanClaimRegularRewards({1}), Locked);
    EXPECT_EQ(rules().ClaimDay({0}).ToInventoryRewards().GetAmount(&gold), 11);
    EXPECT_EQ(rules().GetCurrentWeekDay(), DailyBonusDayId{0}) << "until tomorrow";
    for (const int32_t day : {0, 1, 6, -1}) EXPECT_THROW(rules().ClaimDay({day}), InvalidOperationException) << day;
    EXPECT_TRUE(rules().ClaimAllDays().IsEmpty());

    // A day without a claim costs nothing.
    NextDay();
    NextDay();
    EXPECT_EQ(rules().CanClaimRegularRewards({0}), Claimed);
    EXPECT_EQ(rules().CanClaimRegularRewards({1}), None);
    for (int32_t day = 1; day < 7; day++, NextDay()) {
        EXPECT_EQ(rules().GetCurrentDays()[0].index, day / 3 % 2 * 3) << day;
        rules().ClaimAllDays();
    }
    EXPECT_EQ(Count(&gold), 11 + 21 + 31 + 41 + 51 + 61 + 11);
    EXPECT_EQ(rules().GetCurrentWeekDay(), DailyBonusDayId{1});
}

TEST_F(DailyBonus, CountsDownToTheNextDay) {
    game->clock->now = game->clock->now + 23 * TimeSpan::Hour;
    EXPECT_EQ(rules().GetTimeLeftUntilUpdate(), TimeSpan::Hour);
}

TEST_F(DailyBonus, GivesASecondRewardWhileItsConditionIsMet) {
    EXPECT_THROW(rules().ClaimBonusReward({0}), InvalidOperationException);
    rules().ClaimDay({0});
    EXPECT_FALSE(rules().CanClaimAnyDayBonus());
    Subscribe();
    EXPECT_TRUE(rules().CanClaimAnyDayBonus());
    rules().ClaimAllDays();
    EXPECT_EQ(Count(&gems), 1);

    NextDay();
    EXPECT_FALSE(rules().CanClaimAnyDayBonus()) << "only with or after the day's first reward";
    EXPECT_EQ(rules().ClaimDay({1}).infos.Count(), 2);
    for (const int32_t day : {0, 1}) EXPECT_THROW(rules().ClaimBonusReward({day}), InvalidOperationException) << day;
    EXPECT_EQ(Count(&gems), 2);
}

TEST_F(DailyBonus, GivesAllMilestonesThatWereReached) {
    for (int32_t day = 0; day < 7; day++, NextDay()) {
        EXPECT_EQ(rules().CanClaimAnyMilestone(), day >= 2) << day;
        rules().ClaimAllDays();
    }
    // After 2, 4 and 6 days; the third one is the first again.
    EXPECT_EQ(rules().CanClaimMilestone({2}), DailyBonusMilestoneClaimError::None);
    EXPECT_THROW(rules().ClaimMilestone({3}), InvalidOperationException);
    EXPECT_EQ(rules().ClaimMilestone({1}).infos.Count(), 3);
    EXPECT_EQ(Count(&keys), 1 + 2 + 1);
    EXPECT_THROW(rules().ClaimMilestone({2}), InvalidOperationException);
    EXPECT_EQ(rules().GetFirstUnclaimedOrCurrentMilestoneIndex(), 3);
}

TEST_F(DailyBonus, CanBeGivenOnceMoreWithAllThatIsLeftToClaim) {
    Subscribe();
    const InventoryRewards given = game->rules.inventory.Give({&extra, 2}).ToInventoryRewards();
    EXPECT_EQ(given.GetAmount(&gold), 16 + 11) << "half as much again, rounded down, and the day's own";
    EXPECT_EQ(given.GetAmount(&gems), 1);
    EXPECT_EQ(Count(&gold), 27);
    EXPECT_FALSE(rules().CanClaimAnyDay());
    EXPECT_EQ(game->rules.inventory.Give({&extra, 1}).ToInventoryRewards().GetAmount(&gold), 16);
}

} // namespace Kvd::Test
