#include "App/Arsenal/ArsenalTest.h"
#include "Heroes/HeroesRules.h"
#include "MetaCheats/CheatsModel.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Store/IStoreModel.h"

struct HeroScreensTest : ArsenalTest {
    EntityRefId HeroInFront() { return Get<LandingScreenBackgroundModel>()->scene().foregroundHero()->heroRef()->id; }
};

TEST_F(HeroScreensTest, AHeroIsUnlockedChosenAndLevelledUp) {
    StartWith({{"hero_part_secretary", 20}, {"hc", 300}, {"hero_exp", 5000}, {"sc", 50000}, {"player_exp", 1000}});
    const auto& heroes = Rules<HeroesRules>();
    const HeroId hero = heroes.GetHeroIdByPart(Record<HeroPartRef>("hero_part_secretary"));
    Open(MainPages::Heroes);
    Choose("Iris Quill");
    Play(1);
    Push("Unlock");
    EXPECT_TRUE(heroes.IsHeroUnlocked(hero));
    EXPECT_TRUE(Shown().Contains("NewHeroFanfare")) << Shown().View();
    Push("Continue");
    if (!heroes.IsHeroEquipped(hero)) Push("EquipHero");
    EXPECT_TRUE(heroes.IsHeroEquipped(hero));

    const int32_t power = Equipment().GetOutfitSummary().gearScore();
    Push("LevelUp");
    EXPECT_EQ(heroes.GetLevelIndex(hero), 1);
    EXPECT_GT(Equipment().GetOutfitSummary().gearScore(), power);

    Push("LevelUp");
    EXPECT_TRUE(Reads("One more dash in a row")); // the next level adds neither health nor attack

    Push("Ranks");
    Push("Evolve");
    EXPECT_EQ(heroes.GetEvolutionIndex(hero), 1);
    EXPECT_TRUE(Shown().Contains("HeroRankUpFanfare")) << Shown().View();
}

TEST_F(HeroScreensTest, AHeroEquippedByARewardStandsInFrontInTheLobby) {
    StartWith({});
    const EntityRefId before = HeroInFront();
    Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(Record<InventoryRef>("id_hero_secretary"), 1);
    Play(1);
    const auto& heroes = Rules<HeroesRules>();
    EXPECT_NE(HeroInFront(), before);
    EXPECT_EQ(HeroInFront(), heroes.GetHeroRef(heroes.GetEquippedHero())->id);
}

TEST_F(HeroScreensTest, APurchaseLeavesTheChosenHeroInFront) {
    StartWith({{"hc", 100}});
    Open(MainPages::Heroes);
    Choose("Iris Quill");
    Play(1);
    const EntityRefId chosen = HeroInFront();
    const auto store = Get<IStoreModel>();
    store->Buy(*store->GetStoreProductIdByRef(Record<StoreProductRef>("product_brass_1")));
    Play(1);
    Push("ConfirmBuy");
    PressBack(); // the reward
    Play(1);
    EXPECT_EQ(HeroInFront(), chosen);
}

TEST_F(HeroScreensTest, ATalentIsLearntFromItsTooltip) {
    StartWith({{"tc", 50}, {"sc", 5000}, {"player_exp", 1000}});
    const int32_t power = Equipment().GetOutfitSummary().gearScore();
    const int64_t chalk = Amount("tc");
    Open(MainPages::Talents);
    Push("Medal");
    Push("Learn");
    EXPECT_EQ(Amount("tc"), chalk - 20);
    EXPECT_GT(Equipment().GetOutfitSummary().gearScore(), power);
}

TEST_F(HeroScreensTest, ATooltipThatIsScrolledAwayStaysClosed) {
    StartWith({});
    Open(MainPages::Talents);
    Push("Medal");
    ASSERT_TRUE(Reads("Reach level 3 first."));
    input.MouseMove({640, 360});
    for (const float notches : {-10.f, 10.f}) {
        input.MouseScroll({0, notches});
        Play(0.2);
    }
    EXPECT_FALSE(Reads("Reach level 3 first."));
}

TEST_F(HeroScreensTest, ANewLevelIsCelebratedOnce) {
    StartWith({{"player_exp", 1000}});
    EXPECT_GT(Rules<PlayerLevelRules>().GetClaimedLevelIndex(), 0);
    EXPECT_FALSE(Shown().Contains("PlayerLevelUpFanfare"));
}
