#include "GameTest.h"

TEST_F(GameTest, ADayBeginsWithItsBonus) {
    constexpr const char *landing = "LandingScreenContentViewModel TopBarWindowViewModel",
                         *calendar = "LandingScreenContentViewModel TopBarWindowViewModel DailyBonusWindowViewModel";
    Start();
    EXPECT_EQ(Shown(), calendar) << "it opens by itself while there is something to claim";
    PressBack();
    EXPECT_EQ(Shown(), "GenericRewardViewModel") << "closing it claims the day";
    PressBack();
    EXPECT_EQ(Shown(), landing);
    PressBack();
    EXPECT_EQ(Shown(), landing) << "there is nothing to go back to";
    ClickOn("DailyBonusButton");
    EXPECT_EQ(Shown(), calendar);

    Start();
    EXPECT_EQ(Shown(), landing) << "the day was claimed before the game ended";
    Start(1);
    EXPECT_EQ(Shown(), calendar);
}

TEST_F(GameTest, GoesOnWhereItEnded) {
    Start();
    const DateTime begun = GetState().creationTime;
    now = now + TimeSpan::Day;
    Start();
    EXPECT_EQ(GetState().creationTime, begun);
    EXPECT_EQ(game->GetMetaScope()->Resolve<PlayRules>()->utcTime(), now);
    Start(2);
    EXPECT_EQ(game->GetMetaScope()->Resolve<PlayRules>()->utcTime(), now + 2 * TimeSpan::Day);
}
