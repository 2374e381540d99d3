#include "App/Hud/CampaignHudTest.h"
#include "Core/RunData/GameplayOptions.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "Inventory/InventoryModel.h"
#include "Shell/Common/MetaNavigator.h"

namespace {

struct ReviveScreenTest : CampaignHudTest {
    void SetUp() override {
        CampaignHudTest::SetUp();
        EnterRun();
    }
    void Die() {
        Hero().Get<HealthComponent>().health = 0;
        ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("ReviveScreen"); }, 10));
        Play(0.5);
    }
    static bool IsAlive() { return IsInRoom() && Hero().Get<HealthComponent>().health > 0; }
    int64_t Owned(Ref<InventoryRef> item) {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(item.As<CurrencyRef>());
    }
};

TEST_F(ReviveScreenTest, TwoPressesPayForOneRevive) {
    const auto offer = ReviveCommonViewModel(Room(), nullptr).commonRevive;
    ASSERT_TRUE(offer);
    const int64_t before = Owned(offer->item);
    Die();
    EXPECT_TRUE(Shown().Contains("TopBar"));
    ReviveCommonViewModel screen(Room(), nullptr);
    screen.UseCommonRevive();
    screen.UseCommonRevive();
    screen.UseSuperRevive();
    screen.Finish();
    EXPECT_TRUE(PlayUntil(IsAlive, 5));
    EXPECT_EQ(Owned(offer->item), before - offer->count);
    EXPECT_EQ(Room().singleton.runData().revivesUsed.Count(), 1);
}

TEST_F(ReviveScreenTest, TheRunIsLostWhenTheTimeIsOver) {
    Die();
    EXPECT_TRUE(PlayUntil([&] { return !Shown().Contains("ReviveScreen"); }, 20));
    EXPECT_FALSE(Shown().Contains("TopBar"));
    EXPECT_TRUE(PlayUntil([&] { return Shown().Contains("Result"); }, 20)) << Shown().View();
}

} // namespace
