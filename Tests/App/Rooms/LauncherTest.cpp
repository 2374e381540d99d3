#include "Launcher/Launcher.h"

#include "App/RoomTest.h"
#include "Core/MatchState.h"
#include "Launcher/Player.h"
#include "Quality/QelQualitySettings.h"
#include "Records/Campaign.h"
#include "Records/GameConfig.h"
#include "Records/Maps.h"
#include "Records/Scenarios.h"

namespace {

struct LauncherTest : RoomTest {
    void Open() { launcher = &Roomfall::Launcher::Open(game->GetRootScope(), reference); }
    Dropdown& GetDropdown(std::string_view name) const {
        const auto all = application.FindComponents<Dropdown>();
        return **std::ranges::find(
            all, name, [](const Dropdown* each) { return each->Object().Parent()->name.View(); });
    }
    void Choose(std::string_view name, std::string_view option) const {
        const List<DropdownOption>& options = GetDropdown(name).options();
        GetDropdown(name).value(std::ranges::find(options, String(option), &DropdownOption::text) - options.begin());
    }
    void PressPlay() {
        Step();
        ClickOn("Play");
        PlayUntil([&] { return IsInRoom() || !launcher->IsPlaying(); });
    }
    Gameplay::GameplayOptions Options(const String& choices) const {
        return GetGamePlayOptions(Roomfall::ParseLaunchChoices(choices, *reference), *reference);
    }

    Engine::Handle<Roomfall::Launcher> launcher;
};

} // namespace

TEST_F(LauncherTest, PlaysItsChoicesComesBackAndRemembersThem) {
    Open();
    Choose("map", "map_test");
    PressPlay();
    ASSERT_TRUE(IsInRoom());
    EXPECT_EQ(Room().singleton.runData().map()->id.id, "map_test");
    EXPECT_FALSE(launcher->panel->activeSelf());

    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::UserExit);
    Play(0.1);
    EXPECT_TRUE(launcher->panel->activeSelf());

    Open();
    const Dropdown& maps = GetDropdown("map");
    EXPECT_EQ(maps.options()[maps.value()].text, "map_test");
    PressPlay();
    EXPECT_TRUE(IsInRoom()); // the test ends in the middle of the run
}

TEST_F(LauncherTest, NamesBrokenContentAndStaysUsable) {
    Diagnostics::Logging::SetLogHandler("Test", nullptr);
    Open();
    Choose("map", "map_test");
    const GameplayCommonRef& common = *reference->GetAll<GameConfigRef>()[0]->gameplayCommonRef;
    for (const String* member : {&reference->Get<MapRef>(EntityRefId("map_test"))->sceneName,
             &common.characterPlayerEntityPath, &common.characterFPViewPath, &common.gameplayHUDPrefabPath}) {
        // A file that is missing, one that is no template, and a template of something else.
        for (const char* path : {"Characters/Nobody", "Texts/English/Pause", "Controls/Badge"}) {
            const String sound = std::exchange(const_cast<String&>(*member), path);
            PressPlay();
            const_cast<String&>(*member) = sound;
            ASSERT_TRUE(launcher->panel->activeSelf()) << path << " for " << sound.View();
            EXPECT_TRUE(launcher->status->text().Contains(path)) << launcher->status->text().View();
        }
    }
    PressPlay();
    EXPECT_TRUE(IsInRoom());
}

TEST_F(LauncherTest, PutsTheScenarioIntoTheChosenRoomOfTheRegion) {
    const auto options = Options("room=3,scenario=scenario_quiet,testBots=2,levelSeed=ba");
    EXPECT_EQ(options.mapRefs.Count(), options.regionRef->rooms.Count());
    EXPECT_EQ(options.roomIndex, 2);
    EXPECT_EQ(options.scenarioRefs[2]->id.id, "scenario_quiet");
    EXPECT_EQ(options.testBotInfos.Count(), 2);
    EXPECT_EQ(options.overrideLevelSeed, 26);
}

TEST_F(LauncherTest, PlaysAChosenMapAsTheOnlyRoom) {
    const auto options = Options("room=3,map=map_test");
    EXPECT_EQ(options.part, Gameplay::GameplayState::Part::Test);
    EXPECT_EQ(options.roomRefs.Count(), 1);
    EXPECT_EQ(options.roomIndex, 0);
    EXPECT_THROW(Options("map=nowhere"), FormatException);
    EXPECT_THROW(Options("colour=red"), FormatException);
}

TEST_F(LauncherTest, AppliesTheQualityAndBootsTheGame) {
    const auto quality = game->GetRootScope().Resolve<Common::QualitySettings::QelQualitySettings>();
    Open();
    Choose("quality", "Medium");
    Step();
    ClickOn("LoadMeta");
    EXPECT_EQ(quality->currentPreset()->_presetName, "Medium");
    ASSERT_TRUE(PlayUntil([&] { return FindButton("Newbie") != nullptr; }, 20));
    Play(0.5); // until the question can be answered
    ClickOn("Newbie");
    ClickOn("Confirm");
    EXPECT_TRUE(PlayUntil([&] { return game->GetMetaScope() != nullptr; }, 20));
    EXPECT_FALSE(launcher);
}

TEST_F(LauncherTest, TheWalkerOfAPreviewWalksAndJumpsOnTheFloor) {
    run.emplace(game->GetRootScope(), reference, Roomfall::ParseLaunchChoices("seed=1", *reference));
    const Async<> loading = run->Preview();
    ASSERT_TRUE(PlayUntil([&] { return loading.IsCompleted(); }));
    loading.Result();
    const Transform& walker = application.FindComponents<Gameplay::Player>().at(0)->Object().transform;
    const Vector3 start = walker.position();
    input.KeyDown(Key{'W'});
    Play(0.3);
    input.KeyUp(Key{'W'});
    EXPECT_NEAR(Distance(start, walker.position()), 3, 0.5);
    Tap(Key::Space);
    EXPECT_GT(walker.position().y, start.y + 0.3f);
    Play(2);
    EXPECT_NEAR(walker.position().y, start.y, 0.1);
}

TEST_F(LauncherTest, ProfilesTheGeneratorOfTheChosenMap) {
    const auto& maps = reference->GetAll<MapRef>();
    const auto generated =
        std::ranges::find_if(maps, [](auto map) { return !map->levelGeneratorConfigName.IsNullOrEmpty(); });
    Open();
    Choose("map", (*generated)->id.id.View());
    Roomfall::DebugInitGeneratorProfiler& profiler = *launcher->generatorProfiler;
    Step();
    ClickOn("Profile");
    EXPECT_FALSE(profiler._generatorProfilerButton->interactable());
    EXPECT_TRUE(PlayUntil([&] { return profiler._generatorProfilerText->text().EndsWith("ms"); }, 10));
    EXPECT_GE(profiler._generatorProfilerSlider->value(), 0.95f);

    ClickOn("Profile");
    Choose("map", "map_test"); // ends the measurement
    Play(2);
    EXPECT_EQ(profiler._generatorProfilerText->text(), "");
    Diagnostics::Logging::SetLogHandler("Test", nullptr);
    ClickOn("Profile");
    EXPECT_TRUE(profiler._generatorProfilerText->text().Contains("config for map \"map_test\""));
}

TEST_F(LauncherTest, ComesBackFromATestSceneAndReachesTheDamageCheck) {
    Open();
    Choose("testScene", "StageCleared");
    Step();
    ClickOn("OpenTestScene");
    EXPECT_FALSE(launcher);
    Tap(Key::Escape);
    Play(0.2);
    ClickOn("LoadDamageCheck");
    EXPECT_TRUE(PlayUntil([&] { return Shown().Contains("DPSChecking"); }, 20)) << Shown().View();
}
