#include "Rooms/Director/Scenario.h"

#include "Core/Components/Player.h"
#include "Match/MatchTest.h"

namespace {

// A scenario whose bots appear at the origin, in a room from z 0 to 100 with a cap of 5.
struct ScenarioTest : MatchTest {
    ScenarioTest() { common.nonPlayerCharactersCountLimit = 5; }

    WaveRef& AddWave(int32_t count) {
        WaveRef& wave = waves.emplace_back();
        wave.op = WaveStartConditionOp::AND;
        if (!record.waves.IsEmpty()) wave.previousWave = record.waves.Last();
        wave.spawns.Add(&AddSpawn(count));
        record.waves.Add(&wave);
        return wave;
    }
    SpawnRef& AddSpawn(int32_t count) {
        SpawnRef& spawn = spawns.emplace_back();
        spawn.bot = &assembly;
        spawn.count = count;
        return spawn;
    }

    void Place(const SpawnData& request, bool skipEmergence) {
        for (int32_t i = 0; i < request.BotsToSpawn; i++)
            living.emplace_back(Bot()).Add<BotSpawnDataComponent>(
                request.WaveId, request.SpawnId, nullptr, request.Repeatable);
        standing += skipEmergence ? request.BotsToSpawn : 0;
    }
    // Returns the number of living bots after so many seconds.
    size_t Run(float seconds) {
        if (!scenario)
            scenario.emplace(
                played, contexts, Vector3{}, Vector3{0, 0, 100}, std::bind_front(&ScenarioTest::Place, this));
        for (int32_t frame = 0; frame < seconds * 8; frame++) scenario->Update(0.125f);
        return living.size();
    }
    void Kill(size_t count) {
        for (; count > 0; count--, living.pop_front()) living.front().Set<DeadComponent>(true);
    }

    std::deque<WaveRef> waves;
    std::deque<SpawnRef> spawns;
    ScenarioRef record;
    Ref<BaseScenarioRef> played = &record;
    std::optional<Scenario> scenario;
    std::deque<GameEntity> living;
    int32_t standing = 0;
};

TEST_F(ScenarioTest, AWaveWaitsForItsShareOfDeadAndTheScenarioForAll) {
    AddWave(3);
    AddWave(2).deadEnemiesPercentage = 66.7f;
    EXPECT_EQ(Run(1), 3u);
    Kill(1);
    EXPECT_EQ(Run(1), 2u);
    Kill(1);
    EXPECT_EQ(Run(1), 3u);
    EXPECT_EQ(standing, 3) << "only the first wave skips its emergence";
    Kill(3);
    const GameEntity spawner = Character();
    spawner.Add<SpawnerComponent>();
    Run(1);
    EXPECT_FALSE(scenario->completed());
    spawner.Destroy();
    Run(1);
    EXPECT_TRUE(scenario->completed());
}

TEST_F(ScenarioTest, BotsWaitWhileTheRoomIsFull) {
    AddWave(4);
    AddWave(4);
    EXPECT_EQ(Run(1), 5u);
    Kill(2);
    EXPECT_EQ(Run(1), 5u);
    Kill(5);
    EXPECT_EQ(Run(1), 1u);
}

TEST_F(ScenarioTest, AnyConditionStartsAnOrWave) {
    AddWave(1);
    WaveRef& ambush = AddWave(1);
    ambush.op = WaveStartConditionOp::OR;
    ambush.timeAfterRoomStart = -1;
    ambush.timeAfterPrevWaveStart = 60;
    ambush.deadEnemiesPercentage = 100;
    ambush.distancePercentage = 50;
    EXPECT_EQ(Run(10), 1u);
    hero.Get<TransformComponent>().transform->transform.position({30, 0, 50});
    EXPECT_EQ(Run(1), 2u);
}

TEST_F(ScenarioTest, ClocksStandStillWhileTheHeroIsDead) {
    AddWave(1).timeAfterRoomStart = 5;
    Run(4);
    hero.Set<DeadComponent>(true);
    EXPECT_EQ(Run(10), 0u);
    hero.Set<DeadComponent>(false);
    EXPECT_EQ(Run(0.5f), 0u);
    EXPECT_EQ(Run(1), 1u);
}

TEST_F(ScenarioTest, ReinforcementsComeWhileARegularBotLives) {
    SpawnRef& reinforcements = AddSpawn(1);
    reinforcements.spawnRepeatPeriod = 2;
    reinforcements.spawnedLimit = 2;
    AddWave(1).repeatableSpawns.Add(&reinforcements);
    EXPECT_EQ(Run(20), 3u);
    Kill(3);
    EXPECT_EQ(Run(20), 0u);
    EXPECT_TRUE(scenario->completed());
}

TEST_F(ScenarioTest, BotsWithForeignIdsOnlyKeepTheRoomOpen) {
    AddWave(0);
    living.emplace_back(Bot()).Add<BotSpawnDataComponent>(7, -1);
    Run(1);
    EXPECT_FALSE(scenario->completed());
    Kill(1);
    Run(1);
    EXPECT_TRUE(scenario->completed());
}

TEST_F(ScenarioTest, ATemplateMustReplaceGenericBots) {
    BotAssemblyRef generic;
    generic.generic = true;
    AddWave(1);
    spawns[0].bot = &generic;
    EXPECT_THROW(Run(1), Exception);

    TemplateScenarioRef filled;
    filled.baseScenario = &record;
    filled.replacements.Add(&generic, &assembly);
    played = &filled;
    scenario.reset();
    EXPECT_EQ(Run(1), 1u);
}

} // namespace
