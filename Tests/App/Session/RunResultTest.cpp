#include "App/Events/EventsTest.h"
#include "Regions/RegionsModel.h"

using RunResultTest = EventsTest;

TEST_F(RunResultTest, LeadsToTheSubscriptionAndThenPaysItsReward) {
    Get<RegionsModel>()->SelectRegion(Get<IReference>()->Get<RegionRef>(EntityRefId("region_01")));
    WinRun();
    ASSERT_TRUE(Shows("MissionResult"));
    ClickOn("Continue");
    const int64_t brass = Brass();
    ClickOn("LongStay");
    ClickOn("Subscribe");
    Play(2);
    Choose("Buy");
    EXPECT_TRUE(PlayUntil([&] { return Brass() > brass; }, 10)) << Shown().View();

    Play(3);
    ClickOn("TakeRewards");
    ASSERT_TRUE(PlayUntil([&] { return TopDialog().StartsWith("PlayerLevelUp"); }, 30)) << Shown().View();
    EXPECT_FALSE(Shown().Contains("GenericReward")) << "one fanfare after the other";
    Play(2);
    PressBack();
    EXPECT_TRUE(PlayUntil([&] { return TopDialog().StartsWith("GenericReward"); }, 3)) << Shown().View();
}
