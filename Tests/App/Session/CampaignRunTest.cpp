#include "App/CampaignTest.h"
#include "Core/Components/Room.h"
#include "GameFlow/GameFlowRules.h"
#include "Records/Abilities.h"
#include "Regions/RegionsRules.h"
#include "Render/RenderQuality.h"
#include "Screens/MissionResult/MissionResultViewModel.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Session/GameplaySave.h"
#include "Session/OfflineGameplayStarter.h"
#include "Settings/PersistentSettings.h"

namespace {

using Gameplay::GameplayState;

struct CampaignRunTest : CampaignTest {
    void SetUp() override {
        StartGame();
        fullEnergy = Energy();
    }
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level < Diagnostics::LogLevel::Error) return;
        expectsErrors ? void(errors = errors + record.message) : GameTest::Handle(record);
    }

    std::shared_ptr<GameplayState> SavedRun() { return Get<Meta::GameplaySave>()->Load(); }
    Ref<RegionRef> Region(const char* id) { return Get<IReference>()->Get<RegionRef>(EntityRefId(id)); }
    int32_t StartedRuns() { return Rules<RegionsRules>().GetTotalRunCount(); }
    int32_t PaidRuns() { return Rules<GameFlowRules>().GetTotalRunCount(); }

    static constexpr int64_t Price = 5;
    int64_t fullEnergy = 0;
    bool expectsErrors = false;
    String errors = "";
};

} // namespace

TEST_F(CampaignRunTest, AResumedRunGoesOnInItsRoomAndCostsNoMoreEnergy) {
    EnterRun();
    EndRoom(RoomEndReasonTypes::Passed);
    EndRoom(RoomEndReasonTypes::Passed);
    Start();
    Click({5, 5}); // beside the question
    Tap(Key::Space);
    ASSERT_TRUE(Enters());
    EXPECT_EQ(Room().singleton.runData().roomIndex, 2);
    EXPECT_EQ(Energy(), fullEnergy - Price);
    EXPECT_EQ(SavedRun()->gameplayRestoreCount, 1);
}

TEST_F(CampaignRunTest, ARunLeftWhileTheHeroIsDownGoesOnWithTheHealthThatHeBroughtIn) {
    EnterRun();
    const float health = SavedRun()->health;
    const auto loseFocus = [this] {
        application.focused.value(false);
        Play(0.5);
        application.focused.value(true);
        PressBack();
        Play(1);
    };
    Hero().Get<HealthComponent>().health -= 15;
    const auto menu = Get<IReference>()->Get<AbilityRef>(EntityRefId("ability_tasting_menu"));
    Room().singleton.runData().HandleModifierUsage(menu->levels[0]->modifiers[0], 1);
    loseFocus();
    EXPECT_FLOAT_EQ(SavedRun()->health, health - 15);
    EXPECT_TRUE(SavedRun()->modifiersUsage.IsEmpty()) << "the room begins anew, and with it the choice of abilities";
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(Shows("ReviveScreen"));
    loseFocus();
    EXPECT_TRUE(Shown().Contains("ReviveScreen")) << Shown().View();
    EXPECT_EQ(SavedRun()->health, health);
}

TEST_F(CampaignRunTest, OnlyAButtonDeclinesARunAndLeadsToTheLandingScreen) {
    EnterRun();
    Start(1);
    Click({5, 5});
    ASSERT_TRUE(Shows("GenericWindow"));
    EXPECT_TRUE(SavedRun());
    const Disposable watching = Root().background().Subscribe(
        [](const auto& background) { EXPECT_TRUE(background) << "it stays until the lobby takes its place"; });
    Choose("Give up");
    EXPECT_TRUE(Shows("LandingScreen"));
    EXPECT_FALSE(SavedRun());
}

TEST_F(CampaignRunTest, AnAdvertDoublesWhatWasFoundBeforeADefeatInTheFirstRoom) {
    EnterRun();
    Room().singleton.runData().bonusCurrency = 20;
    EndRoom(RoomEndReasonTypes::Lose);
    ASSERT_TRUE(Shows("MissionResult"));
    const auto result = std::dynamic_pointer_cast<MissionResultViewModel>(Root().dialogs().back()->dialog);
    ASSERT_TRUE(result) << Shown().View();
    const auto count = [&] {
        int64_t sum = 0;
        for (const auto& reward : result->rewards())
            if (reward->inventoryItemCountPair.item->id.id == "sc") sum += reward->count();
        return sum;
    };

    ClickOn("Continue");
    const int64_t found = count(), owned = Brass();
    ClickOn("ExtraReward");
    Play(0.5);
    Choose("Stay");
    Play(2);
    EXPECT_EQ(count(), 2 * found);
    EXPECT_EQ(Brass(), owned + found);
    ClickOn("TakeRewards");
    ASSERT_TRUE(Shows("LandingScreen")) << Shown().View();
    ClosePopups();
    EXPECT_GE(Brass(), owned + found);
}

TEST_F(CampaignRunTest, APausedRoomOutlastsAnAbsenceOfAnyLength) {
    EnterRun();
    Hero().Get<HealthComponent>().health -= 15;
    const float health = Hero().Get<HealthComponent>().health;
    for (const TimeSpan absence : {2 * TimeSpan::Hour, 400 * TimeSpan::Day}) {
        application.focused.value(false);
        application.paused.value(true);
        Play(0.5);
        now = now + absence;
        application.paused.value(false);
        application.focused.value(true);
        Play(1);
        EXPECT_TRUE(Shown().EndsWith("PauseWindowViewModel")) << Shown().View();
        PressBack();
        Play(0.5);
        ASSERT_TRUE(IsInRoom());
        EXPECT_EQ(Hero().Get<HealthComponent>().health, health);
    }
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
}

// Without a graphics card the game starts on the lowest quality, which keeps no views for the next time.
TEST_F(CampaignRunTest, AnotherQualityInThePauseLeavesTheRunAlone) {
    SystemInfo::Current().SetGraphicsDevice("Mesa", "llvmpipe", "4.5");
    StartGame();
    EnterRun();
    Tap(Key::Escape);
    Play(0.5);
    ASSERT_EQ(RenderQuality::Current().name, "Low");
    Get<Kvd::Ibo::UI::Root::IPersistentSettings>()->isDefaultQuality().value(false);
    for (const char* button : {"Settings", "Graphics", "QualityPreset"}) ClickOn(button);
    EXPECT_EQ(RenderQuality::Current().name, "High");
    Tap(Letter('P')); // it resumes the match only when nothing covers the pause window
    PressBack();
    Play(0.5);
    EXPECT_TRUE(Shown().EndsWith("PauseWindowViewModel")) << Shown().View(); // it asks for no restart
    PressBack();
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
}

// A kill leaves the files as they are, so each state that they had after any frame is started from.
TEST_F(CampaignRunTest, AKillAfterAnyFrameTakesThePriceAndPaysTheResultAtMostOnce) {
    using Disk = std::map<std::string, std::string>;
    std::vector<Disk> disks;
    const int64_t brass = Brass();
    {
        const Disposable watching = application.Frames(Phase::End).Subscribe([&] {
            Disk disk;
            for (const String& path : Files::Below(Folders::Current().data))
                if (path.Contains("offlineGameState") || path.Contains("preferences"))
                    disk.emplace(path.View(), Files::Read(path));
            if (disks.empty() || disks.back() != disk) disks.push_back(std::move(disk));
        });
        EnterRun();
        Room().singleton.runData().GiveBonusCurrency(100);
        EndRoom(RoomEndReasonTypes::Lose);
        CloseResult();
    }
    // The two files are not written together: each also meets the other's previous state.
    for (size_t i = 1, count = disks.size(); i < count; i++) {
        Disk preferencesAhead = disks[i - 1];
        for (const auto& [path, bytes] : disks[i])
            if (String(path).Contains("preferences") && bytes.find("RunsBeforePayment") != std::string::npos)
                preferencesAhead[path] = bytes;
        if (std::ranges::count(disks, preferencesAhead) == 0) disks.push_back(std::move(preferencesAhead));
    }
    ASSERT_GE(disks.size(), 5u);
    for (const Disk& disk : disks) {
        SCOPED_TRACE(&disk - disks.data());
        EndGame();
        for (const auto& [path, bytes] : disk) Files::Write(path, bytes);
        Start();
        const bool isOffered = Shown().Contains("GenericWindow") && SavedRun();
        if (!isOffered) ASSERT_TRUE(Shows("LandingScreen"));
        EXPECT_EQ(Energy(), fullEnergy - StartedRuns() * Price);
        EXPECT_EQ(StartedRuns(), PaidRuns() + isOffered);
        EXPECT_EQ(Brass(), brass + PaidRuns() * 100);
    }
}

TEST_F(CampaignRunTest, EveryEndLeadsToTheLandingScreenAndAnotherRun) {
    EnterRun();
    Room().game.Set<MissionTimerComponent>(0.1f);
    CloseResult();
    EnterRun();
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
    EnterRun();
    EndRoom(RoomEndReasonTypes::UserExit);
    ASSERT_TRUE(Shows("LandingScreen"));
    ClosePopups();
    EnterRun();
    EXPECT_EQ(PaidRuns(), 3);
    EXPECT_EQ(Energy(), fullEnergy - 4 * Price);
}

TEST_F(CampaignRunTest, ARefusedStartTakesAndSavesNothing) {
    const auto starter = Get<ICommonGameplayStarter>();
    EXPECT_THROW(starter->Start(Region("region_06"), 1).Detach(), InvalidOperationException);
    EXPECT_EQ(Energy(), fullEnergy);
    EXPECT_FALSE(SavedRun());

    EnterRun();
    const String id = SavedRun()->id;
    EXPECT_THROW(starter->Start(Region("region_01"), 1).Detach(), InvalidOperationException);
    EXPECT_EQ(Energy(), fullEnergy - Price);
    EXPECT_EQ(SavedRun()->id, id);
}

TEST_F(CampaignRunTest, AFailedLoadOpensTheErrorWindowAndTheRunCanBeGivenUp) {
    EnterRun();
    const auto saved = SavedRun();
    saved->mapRefs.Clear();
    Get<Meta::GameplaySave>()->Save(*saved);
    Start();
    expectsErrors = true;
    Choose("Go on");
    ASSERT_TRUE(PlayUntil([&] { return game->HasFailed(); }, 10));
    EXPECT_TRUE(errors.Contains("Exception in gamePlay loading"));
    Play(1);
    Choose("OK");
    ASSERT_TRUE(Shows("GenericWindow"));
    Choose("Give up");
    ASSERT_TRUE(Shows("LandingScreen"));
    ClosePopups();
    EnterRun();
}

TEST_F(CampaignRunTest, ADamagedSaveIsDeletedAndThePlayerIsTold) {
    EnterRun();
    Get<Preferences>()->SetText("UnfinishedSave", "damaged");
    expectsErrors = true;
    Start();
    EXPECT_TRUE(Shows("LandingScreen"));
    EXPECT_TRUE(errors.Contains("Failed to deserialize gameplay state"));
    EXPECT_TRUE(std::ranges::any_of(application.FindComponents<Label>(),
        [](const Label* label) { return label->text().StartsWith("Your unfinished run"); }));
    EXPECT_FALSE(Get<Preferences>()->HasKey("UnfinishedSave"));
    EXPECT_EQ(Energy(), fullEnergy - Price);
}

TEST_F(CampaignRunTest, AStoppedRunKeepsItsSaveAndLetsAnotherStart) {
    EnterRun();
    const auto runner = Get<Meta::OfflineGameplayStarter>();
    runner->Stop();
    Play(0.2);
    EXPECT_FALSE(runner->gameStarted().value());
    EXPECT_TRUE(SavedRun());
    Get<ICommonGameplayStarter>()->Start(Region("region_01"), 1).Detach();
    EXPECT_TRUE(Enters());
}

TEST_F(CampaignRunTest, TwentyRunsKeepTheMemoryOfTheSecond) {
    size_t second = 0;
    for (int run = 1; run <= 20; run++) {
        Get<Meta::TimeManager>()->SetTrustDeviceTime(true);
        Get<Meta::TimeManager>()->SetTimeOffset(run * 40 * TimeSpan::Minute);
        Play(0.1);
        Get<ICommonGameplayStarter>()->Start(Region("region_01"), 1).Detach();
        ASSERT_TRUE(Enters()) << run;
        Play(0.2);
        EndRoom(RoomEndReasonTypes::Lose);
        CloseResult();
        if (run == 2) second = MemoryInUse();
    }
    EXPECT_LE(MemoryInUse(), second * 1.05);
}
