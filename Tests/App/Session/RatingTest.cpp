#include "App/Events/EventsTest.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "TimeMetrics/TimeMetricsModel.h"

struct RatingTest : EventsTest {
    void ShowTheFirstRegion() {
        (*Get<ShowCampaigns>())(Record<RegionRef>("region_01"));
        ASSERT_TRUE(Shows("CampaignsScreen"));
    }
    int32_t CountRequests() {
        popups.clear();
        AnswerPopups();
        return popups["RateMeScreenViewModel"];
    }
};

TEST_F(RatingTest, IsAskedForAfterAWinByAPlayerWhoKnowsTheGame) {
    ShowTheFirstRegion();
    WinRun();
    CloseResult();
    Give("player_exp", 100'000);
    EXPECT_EQ(CountRequests(), 0) << "he hardly knows the game";
    ShowTheFirstRegion();
    EnterRun();
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
    Skip(2 * TimeSpan::Hour);
    Get<TimeMetricsModel>()->HeartBeat();
    EXPECT_EQ(CountRequests(), 0) << "he has lost";

    ShowTheFirstRegion();
    WinRun();
    ASSERT_TRUE(Shows("MissionResult"));
    ClickOn("Continue");
    ClickOn("TakeRewards");
    ASSERT_TRUE(Shows("LandingScreen"));
    EXPECT_EQ(CountRequests(), 1);
}
