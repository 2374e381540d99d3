#include "GeneratedRoomTest.h"
#include "Records/Projectiles.h"
#include "Rooms/Hazards/HazardSceneObjectsSpawner.h"
#include "Rooms/Level/LevelGeneratorRoot.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Support/ExpectedLog.h"

namespace {

using namespace Kvd::Features::Gameplay::Hazards::Runtime;

struct HazardsTest : GeneratedRoomTest {
    HazardsTest() {
        bottle.tag = "barrel";
        bottle.assetPath = "Items/GasBottle";
        bottle.health = 10;
        leak.tag = "barrel";
        leak.damageZoneRef = &zone;
    }

    // Returns where the hazards were placed.
    std::vector<Vector3> Place(Ref<HazardRef> hazard, int32_t count, int64_t seed = 1) {
        for (const HazardSceneObjectView* old : application.FindComponents<HazardSceneObjectView>())
            old->Object().DestroyNow();
        group.parsedHazardRefs = {hazard};
        group.parsedCounts = {count};
        HazardSceneObjectsSpawner spawner(loader, match.Get<LevelDataComponent>(), seed);
        Finish(spawner.SpawnAsync(&group, nullptr, {}));
        std::vector<Vector3> places;
        for (const HazardSceneObjectView* view : application.FindComponents<HazardSceneObjectView>())
            places.push_back(view->Object().transform.position());
        return places;
    }

    ExplosiveBarrelRef bottle;
    DamageZoneRef zone;
    DamageZoneHazardRef leak;
    HazardsGroupRef group;
};

TEST_F(HazardsTest, ASeedGivesTheSamePlacesAndAShortageFewerHazards) {
    const Tests::ExpectedLog log{"Cannot find free spawn points", "Total points with this tag"};
    Enter("Arena");
    const std::vector<Vector3> places = Place(&bottle, 4);
    EXPECT_EQ(places.size(), 4u);
    EXPECT_EQ(Place(&bottle, 4), places);
    EXPECT_NE(Place(&bottle, 4, 2), places);
    EXPECT_EQ(
        std::ssize(Place(&bottle, 99)), std::ranges::count_if(application.FindComponents<SpawnPoint>(),
                                            [](const SpawnPoint* point) { return point->ContainsTag("barrel"); }));
    group.parsedCounts = {};
    HazardSceneObjectsSpawner spawner(loader, match.Get<LevelDataComponent>(), 1);
    EXPECT_THROW(Finish(spawner.SpawnAsync(&group, nullptr, {})), InvalidDataException);
}

TEST_F(HazardsTest, NoZoneIsPlacedWhereItCutsTheWay) {
    const Tests::ExpectedLog log{"Cannot spawn", "Cannot find free spawn points", "Total points with this tag"};
    Enter("Corridor");
    zone.radius = 1;
    EXPECT_EQ(Place(&leak, 1).size(), 1u);
    zone.radius = 9;
    EXPECT_EQ(Place(&leak, 1).size(), 0u);
}

TEST_F(HazardsTest, BarrelsLeaveTheWayToTheExitOpen) {
    const Tests::ExpectedLog log{"The player has no", "Cannot find free spawn points", "Total points with this tag"};
    for (const char* tileSet : {"Corridor", "LinenFloors", "BoilerDeep"}) {
        Enter(tileSet, 4);
        Place(&bottle, 5);
        systems.Initialize();
        Play(0.1f);
        EXPECT_TRUE(
            HasCompletePath(entrance, match.Get<LevelDataComponent>().levelExit->Object().transform.position()));
        for (const GameEntity barrel : contexts.game.GetGroup<AllOf<ExplosiveBarrelComponent>>()) barrel.Destroy();
        match.Remove<LevelDataComponent>();
        match.Remove<DropTriggerWeightChangersComponent>();
    }
}

} // namespace
