#include "GeneratedRoomTest.h"
#include "Rooms/SpawnPoints/SpawnPointsCollection.h"
#include "Support/ExpectedLog.h"

namespace {

// An arena of 30 by 30 metres, entered from the south.
struct SpawnPointsTest : GeneratedRoomTest {
    SpawnPointsTest() {
        Enter("Arena");
        config.extensionSteps = 4;
        config.widthLimit = config.lengthLimit = config.maxRadiusLimit = 50;
        config.heightLimit = config.exitZoneHeight = 4;
        config.exitZoneWidth = config.exitZoneLength = 10;
        config.angleLimit = 360;
        config.spawnDeathZonePlayerR = 5;
        points.emplace(contexts, &config);
    }

    std::vector<Vector3> Ask(
        SpawnType type, int32_t count, std::array<String, 4> parameters = {}, const String& tags = nullptr) {
        SpawnRef spawn;
        spawn.bot = &assembly;
        spawn.spawnType = type;
        std::tie(spawn.spawnParam1, spawn.spawnParam2, spawn.spawnParam3, spawn.spawnParam4) =
            std::tuple_cat(parameters);
        spawn.spawnParam6 = "4";
        spawn.pointTags = tags;
        spawn.CacheReference();
        std::vector<Vector3> places;
        for (const SpawnPoint* point : points->GetRandomPoints({&scenario, &spawn, count, 0, 0, false}))
            places.push_back(point->position());
        return places;
    }

    ScenarioCommonConfigRef config;
    ScenarioRef scenario;
    std::optional<SpawnPointsCollection> points;
};

TEST_F(SpawnPointsTest, EachTypeSearchesItsOwnZone) {
    const auto expectThree = [](const std::vector<Vector3>& places, auto isInside) {
        EXPECT_EQ(std::ranges::count_if(places, isInside), 3);
    };
    expectThree(Ask(SpawnType::Exit, 3), [](Vector3 at) { return at.z >= -10 && std::abs(at.x - 15) <= 5; });
    expectThree(Ask(SpawnType::SideCenter, 3, {"Left", "6", "30"}), [](Vector3 at) { return at.x <= 6; });
    expectThree(
        Ask(SpawnType::Side, 3, {"East", "8", "16"}), [&](Vector3 at) { return at.x >= 22 && at.z <= entrance.z + 8; });
    expectThree(Ask(SpawnType::Player, 3, {"10", "18", "0", "90"}), [&](Vector3 at) {
        return Distance(at, entrance) >= 10 && Distance(at, entrance) <= 18 &&
               at.z - entrance.z >= std::abs(at.x - entrance.x);
    });
}

TEST_F(SpawnPointsTest, AZoneGrowsButSparesTheHeroAndRecentPoints) {
    const Tests::ExpectedLog log{"points after all steps", "points to spawn with Visibility"};
    const std::vector<Vector3> all = Ask(SpawnType::Player, 999, {"0", "1", "0", "10"});
    EXPECT_GT(all.size(), 50u);
    for (const Vector3 at : all) EXPECT_GE(Distance(at, entrance), 5);
    EXPECT_TRUE(Ask(SpawnType::Exit, 1).empty());
    EXPECT_EQ(Ask(SpawnType::Exit, 9, {}, "chest,medic").size(), 2u) << "tagged points were left alone";
    Play(2.1f);
    EXPECT_EQ(Ask(SpawnType::Exit, 1).size(), 1u);
}

TEST_F(SpawnPointsTest, NamedZonesMustExistOnce) {
    EXPECT_TRUE(ErrorOf([&] {
        Ask(SpawnType::Predefined, 1, {"Stage"});
    }).starts_with("Cannot find predefined zone name = Stage"));
    for (int32_t i = 0; i < 2; i++) application.ActiveScene().Add("Stage").AddComponent<SpawnZonePredefined>();
    EXPECT_TRUE(ErrorOf([&] { points.emplace(contexts, &config); }).ends_with("with name(s): Stage"));
}

} // namespace
