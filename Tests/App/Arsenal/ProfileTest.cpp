#include "App/Arsenal/ArsenalTest.h"
#include "PlayerNickname/PlayerNicknameRules.h"
#include "PlayerProfile/PlayerProfileModel.h"
#include "Screens/Profile/PlayerProfileWindowViewModel.h"

struct ProfileTest : ArsenalTest {
    // What is typed replaces the name in the field, also after a refusal.
    void Rename(const char* typed) {
        if (!Shown().Contains("PlayerNickname")) Push("Rename");
        input.Type(typed);
        Step();
        Tap(Key::Return);
        Play(1);
    }
    const String& Nickname() { return Rules<PlayerNicknameRules>().GetNickname(); }
};

TEST_F(ProfileTest, ANameKeepsItsAllowedCharactersOrIsRefusedWithAReason) {
    StartWith({{"hc", 500}});
    const String first = Nickname();
    Open(MainPages::Profile);
    Rename("Жозефина");
    EXPECT_EQ(Nickname(), first);
    EXPECT_TRUE(Reads("We need something to call you."));

    Rename("<b>Jo</b>");
    EXPECT_EQ(Nickname(), "bJob");
    EXPECT_FALSE(Shown().Contains("PlayerNickname"));
    EXPECT_TRUE(Reads("bJob"));

    const int64_t amber = Amount("hc");
    Rename("Josephine");
    EXPECT_EQ(Amount("hc"), amber - 50);
    Rename("Joe");
    EXPECT_EQ(Nickname(), "Josephine");
    EXPECT_TRUE(Reads("The ink is still wet. Come back later."));
}

TEST_F(ProfileTest, AWornItemCanBeInspected) {
    StartWith({{"id_equipmentInventory_item_bellhop_pack_rarity_common_0", 1}});
    Open(MainPages::Equipment);
    Push("EquipmentListItem");
    Push("Equip");
    Open(MainPages::Home);
    ClosePopups();
    Open(MainPages::Profile);
    Push("Inspect");
    EXPECT_TRUE(Shown().Contains("PlayerProfileEquipmentInstanceDetails")) << Shown().View();
    PressBack();
    PressBack();
    EXPECT_TRUE(Shown().Contains("LandingScreenContent")) << Shown().View();
}

TEST_F(ProfileTest, AnotherPlayerIsShownWithoutTheWayToRename) {
    PlayerProfileData profile = Get<PlayerProfileModel>()->GetLocalPlayerProfileData();
    profile.playerId = "somebody";
    const auto window = (*Get<Kvd::Features::PlayerProfile::Presentation::PlayerProfileWindowViewModelFactory>())();
    window->InternalUpdate(std::move(profile));
    Root().ShowDialog(window).Detach();
    Play(1);
    EXPECT_TRUE(Reads("Guest number: somebody"));
    for (const Button* button : application.FindComponents<Button>()) EXPECT_NE(button->Object().name, "Rename");
    PressBack();
    EXPECT_FALSE(Shown().Contains("PlayerProfileWindow"));
}
