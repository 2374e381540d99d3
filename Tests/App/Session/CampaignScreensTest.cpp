#include "AfkRewards/AfkRewardRules.h"
#include "App/Events/EventsTest.h"
#include "GameFlow/GameFlowRules.h"
#include "MetaCheats/CheatsModel.h"
#include "Screens/Campaign/CampaignsScreenViewModel.h"
#include "Screens/Campaign/SelectedRegionViewModel.h"
#include "Screens/Campaign/ShowCampaigns.h"

namespace {

struct CampaignScreensTest : CampaignTest {
    Ref<RegionRef> Region(const char* id) { return Get<IReference>()->Get<RegionRef>(EntityRefId(id)); }
    bool HasLabel(const String& text) {
        return std::ranges::count(application.FindComponents<Label>(), text, [](Label* each) { return each->text(); });
    }
};

} // namespace

TEST_F(CampaignScreensTest, AWinShowsItsRewardsAndOpensTheNextRegionABoxAndTheNightDesk) {
    const int64_t brass = Brass();
    Kvd::Features::Regions::Presentation::SelectedRegionViewModel selected(
        *Get<MetaModel>(), Get<RegionsModel>(), Get<ShowCampaigns>());
    std::vector<int32_t> numbers;
    const Disposable watching = selected.regionNumber.Subscribe([&](int32_t number) { numbers.push_back(number); });
    WinRun();
    ASSERT_TRUE(Shows("MissionResult"));
    ClickOn("Continue");
    const int64_t given =
        Rules<GameFlowRules>().GetLastMissionReward()->GetAmount(Get<PlayRules>()->configRef.currencySc);
    EXPECT_GT(given, 0);
    EXPECT_GE(Brass(), brass + given);
    EXPECT_TRUE(HasLabel(ToText(given)));
    ClickOn("TakeRewards");
    ASSERT_TRUE(Shows("LandingScreen"));
    ClosePopups();
    if (Shown().Contains("BattlePassIntro")) ClickOn("Close"); // it ignores the back key
    ClosePopups();
    EXPECT_EQ(numbers, std::vector({1, 2}));
    selected.Dispose();

    const auto box = Region("region_01")->actRef->rewardBoxes[0];
    ASSERT_TRUE(Rules<RegionsRules>().CanClaim(box));
    ClickOn("ShowCampaigns");
    ClickOn("ClaimBox");
    EXPECT_TRUE(Rules<RegionsRules>().IsClaimed(box));
    EXPECT_TRUE(Shows("Reward"));

    ClosePopups();
    WinRun(); // the night desk opens with the second region
    CloseResult();
    StartGame(1);
    const int64_t before = Brass();
    const int64_t gathered =
        Rules<AfkRewardRules>().CalculateRewards().GetAmount(Get<PlayRules>()->configRef.currencySc);
    EXPECT_GT(gathered, 0);
    ClickOn("AfkRewardsButton");
    ClickOn("Boost");
    ASSERT_TRUE(Shows("BoostDialog"));
    PressBack();
    ClickOn("Collect");
    EXPECT_GE(Brass(), before + gathered);
}

TEST_F(CampaignScreensTest, ALockedRegionOrActIsShownButNeitherStoredNorStarted) {
    const int64_t energy = Energy();
    ClickOn("ShowCampaigns");
    Choose("The Linen Floors");
    Play(0.2);
    PressPlay();
    EXPECT_TRUE(HasLabel("Win the regions before it first."));
    Choose("Act 2: Staff Only");
    Play(0.2);
    EXPECT_FALSE(HasLabel("Go down"));
    EXPECT_EQ(Rules<RegionsRules>().GetSelectedRegionRef(), Region("region_01"));
    EXPECT_EQ(Energy(), energy);
}

TEST_F(CampaignScreensTest, ASkippedRegionGivesWayToTheNext) {
    Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(Get<PlayRules>()->configRef.currencyHc, 500);
    ClickOn("ShowCampaigns");
    for (const char* next : {"region_02", "region_03"}) {
        ClickOn("SkipRegion");
        ClickOn("ConfirmBuy");
        Play(2);
        EXPECT_EQ(Rules<RegionsRules>().GetSelectedRegionRef(), Region(next));
    }
    EnterRun();
    EXPECT_EQ(Room().singleton.runData().regionRef, Region("region_03"));
}

TEST_F(CampaignScreensTest, OnlyPlayAnywayGetsPastTheHardLock) {
    const auto region = (*Get<RegionViewModelFactory>())(Region("region_04"));
    ASSERT_TRUE(region->isHardLockedOnly());
    const std::pair<const char*, bool> ways[] = {
        {nullptr, true}, {"Close", true}, {"PlayAnyway", false}, {"Previous", true}};
    for (const auto& [button, isRefused] : ways) {
        const Async<bool> check = region->CheckHardLocked();
        ASSERT_TRUE(Shows("HardLock"));
        button ? ClickOn(button) : PressBack();
        ASSERT_TRUE(PlayUntil([&] { return check.IsCompleted(); }, 5));
        EXPECT_EQ(check.Result(), isRefused) << (button ? button : "back");
    }
    EXPECT_TRUE(Shows("CampaignsScreen"));
}

struct ReminderTest : EventsTest {
    void PressPlay(const char* region) {
        (*Get<ShowCampaigns>())(Record<RegionRef>(region));
        ASSERT_TRUE(Shows("CampaignsScreen"));
        Get<MetaNavigator>()->redirectsBeforeGameplay = 0; // as after a run
        ClickOn("PlayRegion");
    }
};

TEST_F(ReminderTest, OneWindowAtMostAsksBeforeARun) {
    Give("player_exp", 5000);
    Give("tc", 500);
    AnswerPopups();
    PressPlay("region_01");
    ASSERT_TRUE(Shows("GenericWindow"));
    PressBack();
    PressBack(); // to the lobby
    PressPlay("region_04");
    ASSERT_TRUE(Shows("HardLock"));
    ClickOn("PlayAnyway");
    EXPECT_TRUE(Enters()) << Shown().View();
}
