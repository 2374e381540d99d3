#include "App/RoomTest.h"
#include "Core/Components/Bots.h"
#include "MatchCheats/CheatsMenu.h"
#include "Startup/StartOption.h"

namespace {

using namespace Gameplay::Cheats::GameplayCheatsDialog;
using Gameplay::Cheats::CheatsMenu;

struct CheatsSwitch {
    CheatsSwitch() { StartOption::ReadAll(std::array{"--cheats"}); }
    ~CheatsSwitch() { StartOption::ReadAll({}); }
};

struct MatchCheatsTest : CheatsSwitch, RoomTest {
    CheatsMenu& Menu() { return *game->GetRootScope().Resolve<CheatsMenu>(); }
    const auto& Folder(const String& path) { return Menu().room()->dialog->menuTree.GetFolder(path).childs; }
    template<class T> T& Entry(const String& folder, const String& label) {
        for (const auto& item : Folder(folder))
            if (item->label == label) return dynamic_cast<T&>(*item);
        throw InvalidOperationException("No entry " + label);
    }
    void SpawnFirstBot() { static_cast<MethodItem&>(*Folder("Spawn a bot")[0]).Open(); }
    static GameGroup LiveBots() { return Room().game.GetGroup<AllOf<BotComponent>, NoneOf<DeadComponent>>(); }
};

} // namespace

TEST_F(MatchCheatsTest, TheKeyPausesTheRoomAndTheSwitchesOutlastIt) {
    Enter("room=1");
    Play(1);
    Tap(Key::BackQuote);
    Step();
    EXPECT_TRUE(Match().Has<PausedComponent>());
    Tap(Key::Escape); // only closes the menu
    Play(0.2);
    EXPECT_FALSE(Match().Has<PausedComponent>());
    Tap(Key::BackQuote);
    Step();
    Entry<BoolItem>("CheatConfig", "godMode").value(true);
    Entry<MethodItem>("Room", "Skip the room").Open();
    ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1 && IsInRoom() && Menu().room(); }, 20));

    Entry<BoolItem>("CheatConfig", "fireIsDisabled").value(true);
    const float health = Hero().Get<HealthComponent>().health;
    for (int32_t i = 0; i < 3; i++) SpawnFirstBot();
    Play(15);
    EXPECT_EQ(Hero().Get<HealthComponent>().health, health);
    Entry<BoolItem>("CheatConfig", "godMode").value(false);
    EXPECT_TRUE(PlayUntil([&] { return Hero().Get<HealthComponent>().health < health; }, 15));
}

TEST_F(MatchCheatsTest, TwoOfFourBotsDieAndTheOthersAreTwiceAsStrong) {
    Enter();
    Play(1);
    const int32_t before = LiveBots().Count();
    const auto totalHealth = [] {
        float sum = 0;
        for (const GameEntity bot : LiveBots()) sum += bot.Get<HealthComponent>().maxHealth;
        return sum;
    };
    const float none = totalHealth();
    SpawnFirstBot();
    const float one = totalHealth() - none;
    Entry<NumberItem>("Performance", "numberOfAutoKilledBotForEach 4").value(2);
    for (int32_t i = 0; i < 8; i++) SpawnFirstBot();
    EXPECT_EQ(LiveBots().Count(), before + 5);
    EXPECT_FLOAT_EQ(totalHealth() - none, one * 9);
    Play(1);
}

TEST_F(MatchCheatsTest, ThePanelsDescribeAFightWonWithOneShotKills) {
    Enter("room=1");
    SkipLevelUps();
    Step();
    for (const char* folder : {"Overlays", "Toggle Map Colliders"})
        for (const auto& item : Folder(folder))
            if (const auto toggle = std::dynamic_pointer_cast<BoolItem>(item)) toggle->value(true);
    for (const char* label : {"oneShotKill", "enableDropCountersInfo", "enableWeaponUnlocksInfo", "enableAmmoInfo"})
        Entry<BoolItem>("CheatConfig", label).value(true);
    AddScriptedPlayer();
    const auto overlay = Menu().room()->overlay.get();
    ASSERT_TRUE(PlayUntil([&] { return overlay->right.Contains("botPrototypeId"); }, 60));
    EXPECT_TRUE(overlay->right.StartsWith("<b>HP: 0</b>")) << std::string_view(overlay->right);
    for (const char* line : {"Level seed: ", "Room: 1\n", "Distance: ", "RPM: "})
        EXPECT_TRUE(overlay->left.Contains(line)) << std::string_view(overlay->left);
    EXPECT_FALSE(application.FindComponents<LineRenderer>().empty());
}

TEST_F(MatchCheatsTest, EveryBotCanBeSpawnedAndEveryAbilityTaken) {
    Enter();
    Step();
    Entry<BoolItem>("CheatConfig", "godMode").value(true);
    const auto press = [&](MenuTreeItem& button) {
        dynamic_cast<MethodItem&>(button).Open();
        EXPECT_FALSE(Menu().room()->dialog->popup()) << button.label.View();
    };
    for (const auto& ability : Folder("Take an ability")) press(*dynamic_cast<FolderItem&>(*ability).childs.Last());
    for (const char* folder : {"Spawn a bot", "Spawn a boss"}) {
        for (const auto& button : Folder(folder)) {
            const int32_t before = LiveBots().Count();
            press(*button);
            EXPECT_GT(LiveBots().Count(), before) << button->label.View();
        }
    }
    Play(1);

    Entry<MethodItem>("Take an ability/ability_air_mail", "ability_air_mail_levels_1").Open();
    ASSERT_TRUE(Menu().room()->dialog->popup());
    EXPECT_EQ(Menu().room()->dialog->popup()->msg, "The hero already has this level.");
}

TEST_F(MatchCheatsTest, RepeatingASearchOpensTheNextMatch) {
    Enter();
    Step();
    auto& dialog = *Menu().room()->dialog;
    for (const char* folder : {"TouchPad", "TouchPad", "TouchJoystick", "TouchPad"}) {
        dialog.Find();
        const auto popup = dialog.popup();
        popup->fieldValue = "sensitivity";
        popup->buttons.Last()->action();
        EXPECT_EQ(dialog.menuTitle(), folder);
    }
}
