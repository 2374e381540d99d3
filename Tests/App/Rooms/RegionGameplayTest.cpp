#include "App/RoomTest.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/MatchState.h"
#include "Files/Folders.h"
#include "Records/Campaign.h"
#include "Records/Rooms.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Rooms/Level/LevelExit.h"

namespace {

using namespace Gameplay;

struct RegionGameplayTest : RoomTest {
    RegionGameplay& Runner() { return *run->scope().Resolve<RegionGameplay>(); }

    // Ends the room, and waits for the next one or for the end of the run.
    void EndRoom(RoomEndReasonTypes reason) {
        const SingletonEntity match = Match();
        RequestMatchEnd(Room().singleton, reason);
        ASSERT_TRUE(PlayUntil([&] { return outcome->IsCompleted() || (!match && IsInRoom()); }, 20));
    }
};

TEST_F(RegionGameplayTest, ListenersHearOfEachRoomAndOfTheEnd) {
    Enter("room=4,scenario=scenario_quiet"); // the fourth has no fight
    std::vector<std::string> heard;
    RegionGameplayEvents events;
    events.onLevelLoadingStarted = [&] {
        heard.push_back("load " + std::to_string(Runner().GetGameplayState().roomIndex));
    };
    events.onLevelEntered = [&] { heard.emplace_back("enter"); };
    events.onGameFinished = [&](RoomEndReasonTypes, const GameplayResult&) {
        heard.emplace_back(Runner().GetGameplayState().isGameplayFinished ? "finished" : "unfinished");
    };
    const Disposable listener = Runner().RegisterEventListener(events);
    Runner().RegisterEventListener(events).Dispose();

    EndRoom(RoomEndReasonTypes::Restart);
    for (int32_t i = 0; i < 3; i++) EndRoom(RoomEndReasonTypes::Passed);
    EXPECT_EQ(heard, (std::vector<std::string>{"load 3", "enter", "load 4", "enter", "load 5", "enter", "finished"}));
    const auto& result = outcome->Result().result.resultRecords[0];
    EXPECT_EQ(result.status, GameResultStatus::Win);
    EXPECT_EQ(result.lastPassedRoomIndex, 6);
    EXPECT_EQ(result.battleRoomsCleared, 2);
    EXPECT_EQ(result.roomCompletionTimes.Count(), 2);
}

TEST_F(RegionGameplayTest, ASaveInARoomHoldsItsBeginningAndTheRevivesSince) {
    Enter("room=2,scenario=scenario_quiet");
    Run().IncBossesKilledCount();
    Run().SetReviveUsed(Room().singleton.options().reviveData.commonRevive);
    Hero().Get<HealthComponent>().health = 7;
    const GameplayState saved = Runner().GetGameplayState();
    EXPECT_EQ(saved.bossesKilledCount, 0);
    EXPECT_EQ(saved.revivesUsed.Count(), 1);
    EXPECT_EQ(Runner().GetRealtimeGameplayDataForGameState().value().health, 7);

    EndRoom(RoomEndReasonTypes::Passed);
    EXPECT_EQ(Runner().GetGameplayState().bossesKilledCount, 1);
}

TEST_F(RegionGameplayTest, ALoadingScreenCoversTheChangeOfRooms) {
    Enter("room=1,scenario=scenario_quiet");
    const auto isCovered = [this] { return Shown().View().find("LoadingWithProgressBar") != std::string_view::npos; };
    RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1; }, 5));
    EXPECT_TRUE(isCovered());
    EXPECT_TRUE(PlayUntil([&] { return IsInRoom() && !isCovered(); }, 5));
}

std::vector<String> CampaignRegions() {
    std::vector<String> ids;
    const auto reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    for (const Ref<RegionRef> region : reference->GetAll<RegionRef>())
        if (region->gameplayType == GameplayType::Campaign) ids.push_back(region->id.id);
    return ids;
}

struct CampaignRoomsTest : RegionGameplayTest, testing::WithParamInterface<String> {};
INSTANTIATE_TEST_SUITE_P(Regions, CampaignRoomsTest, testing::ValuesIn(CampaignRegions()),
    [](const auto& info) { return std::string(info.param.View()); });

// Every bot is removed a moment after it has come, so the test needs no weapon that is strong enough.
TEST_P(CampaignRoomsTest, EveryRoomSendsAllItsBotsAndOpensItsExit) {
    frameTime = 0.25;
    Enter("region=" + GetParam());
    SkipLevelUps();
    while (!outcome->IsCompleted() && !HasFailure()) {
        SCOPED_TRACE(Run().room()->id.id.CString());
        const GameGroup bots = Room().game.GetGroup<AllOf<BotSpawnDataComponent>>(),
                        chests = Room().game.GetGroup<AllOf<MandatoryInteractiveObjectComponent>>();
        int32_t came = 0, expected = 0;
        for (const Ref<WaveRef> wave : GetWaves(Run().scenarioRef))
            for (const Ref<SpawnRef> spawn : wave->spawns) expected += spawn->count;
        EXPECT_TRUE(PlayUntil([&] {
            for (const GameEntity bot : bots) {
                came += !bot.Get<BotSpawnDataComponent>().repeatable;
                bot.Set<ToDeleteComponent>(true);
            }
            if (Match().Has<PausedComponent>()) Tap(Digit(1)); // some rooms begin with the choice of an ability
            if (Match().Has<ScenarioCompletedComponent>() && !chests.IsEmpty())
                Hero().Get<TransformComponent>().transform->transform.position(GetPosition(*chests.begin()));
            return Match().Get<LevelDataComponent>().levelExit->isOpen();
        }, 90));
        EXPECT_EQ(came, expected);
        EndRoom(RoomEndReasonTypes::Passed);
    }
}

} // namespace
