#include "App/Hud/CampaignHudTest.h"
#include "Core/Components/Singleton.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "MetaCheats/CheatsModel.h"
#include "Records/Campaign.h"
#include "Records/GameplayConfig.h"
#include "Screens/Runs/GameplayStarters.h"

namespace {

struct ReviveScreenTest : CampaignHudTest {
    void Die() {
        Hero().Get<HealthComponent>().health = 0;
        ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("ReviveScreen"); }, 10));
        Play(0.5);
    }
    static bool IsAlive() { return IsInRoom() && Hero().Get<HealthComponent>().health > 0; }
    static int32_t RevivesUsed() { return Room().singleton.runData().revivesUsed.Count(); }
    int64_t Owned(Ref<InventoryRef> item) {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(item.As<CurrencyRef>());
    }
};

TEST_F(ReviveScreenTest, ManyPressesPayForOneRevive) {
    EnterRun();
    const auto offer = ReviveCommonViewModel(Room(), nullptr).commonRevive;
    ASSERT_TRUE(offer);
    Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(offer->item, 10);
    const int64_t before = Owned(offer->item);
    Die();
    EXPECT_TRUE(Shown().Contains("TopBar"));
    EXPECT_FALSE(FindButton("Advert")) << "one way at a time";
    PressRepeatedly("Common");
    EXPECT_TRUE(PlayUntil(IsAlive, 5));
    EXPECT_EQ(Owned(offer->item), before - offer->count);
    EXPECT_EQ(RevivesUsed(), 1);
}

TEST_F(ReviveScreenTest, TheRunIsLostWhenTheTimeIsOver) {
    EnterRun();
    Die();
    EXPECT_TRUE(PlayUntil([&] { return !Shown().Contains("ReviveScreen"); }, 20));
    EXPECT_FALSE(Shown().Contains("TopBar"));
    EXPECT_TRUE(PlayUntil([&] { return Shown().Contains("Result"); }, 20)) << Shown().View();
}

TEST_F(ReviveScreenTest, TheOffersOfWhatARevivalCostsCloseWithTheRoom) {
    EnterRun();
    Die();
    ClickOn("OtherWays");
    ClickOn("Super");
    ASSERT_TRUE(Shows("StoreInsufficientCurrencyWindow")) << Shown().View();
    EndRoom(RoomEndReasonTypes::Passed);
    EXPECT_FALSE(Shown().Contains("StoreInsufficientCurrencyWindow")) << Shown().View();
}

TEST_F(ReviveScreenTest, AnAdvertStartedInTheLastSecondRevivesOnce) {
    EnterRun();
    Die();
    ClickOn("OtherWays");
    Play(Room().singleton.services().gameplayCommonRef->reviveDialogDurationSeconds - 1.7);
    PressRepeatedly("Advert");
    FinishAdvert();
    EXPECT_TRUE(PlayUntil(IsAlive, 5));
    EXPECT_EQ(RevivesUsed(), 1);
}

TEST_F(ReviveScreenTest, TheCountdownWaitsForTheNoticeOfAnAdvertLeftEarly) {
    EnterRun();
    Die();
    const String reviveScreen = Shown();
    ClickOn("OtherWays");
    PressRepeatedly("Advert");
    Play(2);
    Choose("Walk out");
    Play(20);
    Choose("OK");
    Play(1);
    EXPECT_EQ(Shown(), reviveScreen);
    EXPECT_TRUE(PlayUntil([&] { return Shown().Contains("Result"); }, 30)) << Shown().View();
}

TEST_F(ReviveScreenTest, WhoBuysAmberInTheLastSecondHasTheTimeToUseIt) {
    EnterRun();
    Match().Get<GameplayOptionsComponent>().gameplayOptions->reviveData.superRevive =
        Get<PlayRules>()->reference->Get<ReviveRef>(EntityRefId("revive_super"));
    Die();
    const String reviveScreen = Shown();
    ClickOn("OtherWays");
    Play(Room().singleton.services().gameplayCommonRef->reviveDialogDurationSeconds - 1.7);
    ClickOn("Super");
    Play(1);
    ClickOn("StoreBuyButton");
    Play(1);
    Choose("Buy");
    ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("GenericReward"); }, 10)) << Shown().View();
    Play(1);
    PressBack();
    ASSERT_TRUE(PlayUntil([&] { return Shown() == reviveScreen; }, 5)) << Shown().View();
    Play(3);
    ClickOn("Super");
    EXPECT_TRUE(PlayUntil(IsAlive, 5)) << Shown().View();
}

TEST_F(ReviveScreenTest, WhoOnlyLooksAtAmberHasNoMoreTime) {
    EnterRun();
    Die();
    ClickOn("OtherWays");
    Play(Room().singleton.services().gameplayCommonRef->reviveDialogDurationSeconds - 4);
    ClickOn("Super");
    ASSERT_TRUE(Shows("StoreInsufficientCurrencyWindow")) << Shown().View();
    PressBack();
    EXPECT_TRUE(PlayUntil([&] { return !Shown().Contains("ReviveScreen"); }, 5)) << Shown().View();
}

TEST_F(ReviveScreenTest, TheCountdownWaitsForTheSubscriptionWindowAndSubscribingRevives) {
    // Unlocks the subscription.
    for (int i = 0; i < 2; i++) Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
    StartGame();
    const auto region = Get<PlayRules>()->reference->Get<RegionRef>(EntityRefId("region_01"));
    Get<ICommonGameplayStarter>()->Start(region, 1).Detach();
    ASSERT_TRUE(Enters());
    Die();
    const String reviveScreen = Shown();
    ClickOn("OtherWays");
    ClickOn("OfferSubscription");
    Play(20);
    PressBack();
    ASSERT_EQ(Shown(), reviveScreen);

    ClickOn("OfferSubscription");
    ClickOn("Subscribe");
    Play(2);
    Choose("Buy");
    EXPECT_TRUE(PlayUntil(IsAlive, 20)) << Shown().View();
    const auto& used = Room().singleton.runData().revivesUsed;
    ASSERT_EQ(used.Count(), 1);
    EXPECT_EQ(used[0].reviveRef, Room().singleton.options().reviveData.subscriptionRevive);

    // The free one takes no other way from him.
    const auto bottle = Get<PlayRules>()->reference->Get<InventoryRef>(EntityRefId("rt"));
    Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(bottle, 6 - Owned(bottle));
    for (const int64_t remaining : {5, 3, 0}) {
        Play(2);
        Die();
        ClickOn("Common");
        ASSERT_TRUE(PlayUntil(IsAlive, 5));
        EXPECT_EQ(Owned(bottle), remaining);
    }
    Play(2);
    Die();
    ClickOn("Advert");
    FinishAdvert();
    EXPECT_TRUE(PlayUntil(IsAlive, 5));
    Play(2);
    Die();
    EXPECT_FALSE(FindButton("Common") || FindButton("Advert")) << Shown().View();
}

} // namespace
