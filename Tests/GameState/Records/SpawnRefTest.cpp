#include "Records/Scenarios.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

using Params = std::array<const char*, 7>;

void Cache(SpawnRef& spawn, SpawnType type, const Params& params) {
    spawn.id = EntityRefId("wave1");
    spawn.spawnType = type;
    String* const members[] = {&spawn.spawnParam1, &spawn.spawnParam2, &spawn.spawnParam3, &spawn.spawnParam4,
        &spawn.spawnParam5, &spawn.spawnParam6, &spawn.spawnParam7};
    for (size_t i = 0; i < params.size(); i++) *members[i] = params[i];
    spawn.CacheReference();
}

String CacheError(SpawnType type, const Params& params) {
    SpawnRef spawn;
    try {
        Cache(spawn, type, params);
        return "none";
    } catch (const Exception& error) {
        return error.Message();
    }
}

} // namespace

TEST(SpawnRef, ReadsItsParametersByType) {
    SpawnRef side;
    side.pointTags = ",all,";
    Cache(side, SpawnType::SideCenter, {"South", "1,5", " 2 ", nullptr, "4", "5", "6"});
    EXPECT_EQ(side.GetDirection(), Direction::South);
    EXPECT_EQ(side.GetWidth(), 1.5f);
    EXPECT_EQ(side.GetLength(), 2);
    EXPECT_EQ(side.GetGapPercentage(), 0);
    EXPECT_EQ(side.GetCenterShift(), 4);
    EXPECT_EQ(side.GetHeight(), 5);
    EXPECT_EQ(side.GetHeightShift(), 6);
    EXPECT_TRUE(side.GetPointTagAll());
    EXPECT_TRUE(side.GetSpawnZoneNames().IsNull());

    SpawnRef player;
    player.pointTags = "all,b";
    Cache(player, SpawnType::Player, {"1", "2", "3", "4", "anything"});
    EXPECT_EQ(player.GetMinRadius(), 1);
    EXPECT_EQ(player.GetMaxRadius(), 2);
    EXPECT_EQ(player.GetRotation(), 3);
    EXPECT_EQ(player.GetAngle(), 4);
    EXPECT_FALSE(player.GetPointTagAll());
    EXPECT_EQ(player.GetPointTags().Count(), 2);

    SpawnRef zones;
    Cache(zones, SpawnType::Predefined, {"A, B"});
    EXPECT_EQ(String::Join("|", zones.GetSpawnZoneNames()), "A| B");
}

TEST(SpawnRef, SaysWhichParameterIsWrong) {
    EXPECT_EQ(CacheError(SpawnType::Exit, {"not", "read"}), "none");
    EXPECT_EQ(CacheError(SpawnType::Side, {"2"}), "none");
    EXPECT_EQ(CacheError(SpawnType::Side, {"north"}),
        "Cannot parse spawnParam1=\"north\" to Direction for spawnRef.id = wave1");
    EXPECT_EQ(CacheError(SpawnType::Player, {"1", "abc", "def"}),
        "Cannot parse spawnParam2=\"abc\" to float for spawnRef.id = wave1");
    EXPECT_EQ(
        CacheError(SpawnType::Predefined, {}), "spawnParam1 is empty for spawnRef.id = wave1 of type = Predefined");
    EXPECT_EQ(CacheError(SpawnType::Predefined, {",,,"}),
        "No zone names found after parsing spawnParam1 = ,,, for spawnRef.id = wave1 of type = Predefined");
    EXPECT_THROW(SpawnRef spawn; Cache(spawn, SpawnType(6), {}), ArgumentOutOfRangeException);
}

} // namespace Kvd::Test
