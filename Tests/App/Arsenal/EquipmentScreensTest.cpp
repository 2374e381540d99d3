#include "App/Arsenal/ArsenalTest.h"
#include "Models/Figure.h"
#include "Screens/Equipment/BadgesModel.h"
#include "Text/Format.h"

static constexpr const char* Pack = "id_equipmentInventory_item_bellhop_pack_rarity_common_0";

struct EquipmentScreensTest : ArsenalTest {
    auto& Badges() { return *Get<BadgesModel>(); }
};

TEST_F(EquipmentScreensTest, TheNextRunHasTheHealthThatThePageShows) {
    StartWith({{Pack, 1}, {"sc", 5000}, {"part_backpack", 40}});
    const auto bareHealth = Equipment().GetOutfitSummary().healthTotal;
    Open(MainPages::Equipment);
    EXPECT_TRUE(Badges().equipBadgesModel.IsAnyRecommendedToEquip());
    Push("EquipmentListItem");
    Push("UpgradeMax");
    Push("Equip");
    EXPECT_FALSE(Shown().Contains("Details"));
    EXPECT_FALSE(Badges().equipBadgesModel.IsAnyRecommendedToEquip());
    const auto health = Equipment().GetOutfitSummary().healthTotal;
    EXPECT_GT(health, bareHealth);
    EXPECT_TRUE(Reads(Format("{0:N0}", health)));

    Open(MainPages::Home);
    ClosePopups();
    EnterRun();
    EXPECT_NEAR(Hero().Get<HealthComponent>().maxHealth, health, 0.5);
    EndRoom(RoomEndReasonTypes::UserExit);
    ASSERT_TRUE(Shows("LandingScreen"));
    ClosePopups();
    Open(MainPages::Equipment);
    EXPECT_TRUE(Reads(Format("{0:N0}", Equipment().GetOutfitSummary().healthTotal)));
}

TEST_F(EquipmentScreensTest, TheHeroInTheLobbyWearsHisItemAndIsTurnedByADrag) {
    StartWith({{Pack, 1}});
    Open(MainPages::Equipment);
    const auto bare = application.FindComponents<Figure>().size();
    Push("EquipmentListItem");
    Push("Equip");
    EXPECT_EQ(application.FindComponents<Figure>().size(), bare + 1);

    const auto figures = application.FindComponents<Figure>();
    const Figure& hero =
        **std::ranges::find_if(figures, [](Figure* each) { return each->Object().Path().Contains("Front"); });
    const Vector3 facing = hero.Object().transform.LocalToWorld().TransformDirection({0, 0, 1});
    Press({280, 380});
    for (const float x : {320.f, 380.f, 440.f}) Move({x, 380});
    EXPECT_LT(Dot(hero.Object().transform.LocalToWorld().TransformDirection({0, 0, 1}), facing), 0.9f);
}

TEST_F(EquipmentScreensTest, TheTopBarLeavesTheXOfTheTallestItemFree) {
    StartWith({{"id_equipmentInventory_item_domino_mask_rarity_legendary_0", 1}});
    Open(MainPages::Equipment);
    const String page = Shown();
    Push("EquipmentListItem");
    const Rect x = Rect::Around(FindButton("Close")->Object().GetComponent<RectTransform>()->WorldCorners());
    Click({x.Center().x, x.YMax() - 2});
    Play(1);
    EXPECT_EQ(Shown(), page);
}

TEST_F(EquipmentScreensTest, RecyclingReturnsWhatUpgradesTook) {
    StartWith({{Pack, 1}, {"sc", 5000}, {"part_backpack", 40}});
    const EquipmentId item = Equipment().GetAll()[0];
    const int64_t brass = Brass(), parts = Amount("part_backpack");
    Open(MainPages::Equipment);
    Push("EquipmentListItem");
    Push("Upgrade");
    Push("Upgrade");
    EXPECT_EQ(Equipment().GetUpgradeLevelIndex(item), 2);
    EXPECT_LT(Brass(), brass);

    Push("Recycle");
    Push("Downgrade");
    ClosePopups();
    EXPECT_EQ(Equipment().GetUpgradeLevelIndex(item), 0);
    EXPECT_EQ(Brass(), brass);
    EXPECT_EQ(Amount("part_backpack"), parts);
}

TEST_F(EquipmentScreensTest, FusionByHandAndThenOfAllTheRest) {
    StartWith({{Pack, 9}});
    Open(MainPages::Equipment);
    Push("Fusion");
    for (int32_t i = 0; i < 2; i++) Push("EquipmentFusionItem", i);
    Push("Fuse");
    EXPECT_TRUE(Shown().Contains("SingleFusionSuccess")) << Shown().View();
    EXPECT_EQ(Equipment().GetAll().Count(), 8);
    EXPECT_EQ(Equipment().GetTotalFusionCount(), 1);
    Push("Continue");

    EXPECT_TRUE(Badges().fusionBadgesModel.IsAnyFusionAvailable());
    Push("FuseAll");
    EXPECT_TRUE(Shown().Contains("FusionSuccess")) << Shown().View();
    Push("Continue");
    EXPECT_FALSE(Equipment().CanRunAutoFusion());
    EXPECT_LT(Equipment().GetAll().Count(), 8);
    EXPECT_EQ(Badges().fusionBadgesModel.IsAnyFusionAvailable(), Equipment().IsAnyFusionReady());
}
