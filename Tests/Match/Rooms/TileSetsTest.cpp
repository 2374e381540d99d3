#include "Core/NavMeshInfo.h"
#include "Files/Brotli.h"
#include "Files/Encoding.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "LevelTest.h"
#include "Models/Occluders.h"
#include "Models/Scenery.h"
#include "Navigation/NavMeshLink.h"
#include "Navigation/NavMeshSurface.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Physics/Penetration.h"
#include "Rooms/Level/JumpPoints.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/Level/LevelGeneratorDimensions.h"
#include "Rooms/Level/LevelGeneratorProfiler.h"
#include "Rooms/Level/LevelGeneratorRoot.h"
#include "Rooms/Level/LevelSnapshotLoader.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Scene/Instantiate.h"
#include "Text/Format.h"
#include "Utils/Scene/LayerConsts.h"
#include "WalkedLevel.h"

#include <filesystem>

namespace {

using Common::NavMeshInfo;

// Returns the tile sets of the campaign's regions, whose scenes have the same names.
std::vector<String> TileSetsOfRegions() {
    std::vector<String> names;
    for (const String& path : Files::Below(Folders::FindContent() + "/Levels"))
        if (Files::Exists(path.Replace("/Levels/", "/Maps/")))
            names.emplace_back(std::filesystem::path(path.CString()).stem().string());
    return names;
}

struct TileSetsTest : testing::Test, GeneratedLevels {
    // Returns every model of the level with its place.
    static std::string DescribeLevel() {
        std::string text;
        for (const Scenery* scenery : GetLevelRoot()->GetComponentsInChildren<Scenery>()) {
            const Vector3 corner = scenery->Object().transform.LocalToWorld().TransformPoint({1, 0, 2});
            text += Format("{0} {1:F2} {2:F2}\n", scenery->model->name, corner.x, corner.z);
        }
        return text;
    }

    // Returns the model of the tile and the place in it.
    std::string Locate(Vector3 position) {
        for (const Tile* tile : application.FindComponents<Tile>()) {
            const Vector3 local = tile->Object().transform.WorldToLocal().TransformPoint(position);
            if (std::max(std::abs(local.x), std::abs(local.z)) <= Tile::Size / 2)
                return std::string(Format(" in {0} at {1:F1} {2:F1} {3:F1}",
                    tile->Object().GetComponent<Scenery>()->model->name, local.x, local.y, local.z));
        }
        return " outside";
    }

    static Modelling::Occluders FindWhatIsSeen(const SceneObject& root) {
        constexpr int32_t middleDetail = 1;
        std::vector<Modelling::PaintedShape> shapes;
        for (const Scenery* scenery : root.GetComponentsInChildren<Scenery>())
            AddPaintedShapes(shapes, scenery->model->data, scenery->Object().transform.LocalToWorld(),
                Palette::Default(), {middleDetail});
        for (Modelling::PaintedShape& shape : shapes) shape.castsShadow = true; // else it isn't among the occluders
        return Modelling::Occluders(shapes);
    }

    // The hero can walk or fall to many places. From each he must find the way to the exit, wherever barrels stand.
    void ExpectNoPlaceHoldsTheHero() {
        SceneObject& barrels = application.ActiveScene().Add("Barrels");
        for (const Gameplay::SpawnPoint* point : application.FindComponents<Gameplay::SpawnPoint>())
            if (point->ContainsTag("barrel"))
                Instantiate(application.GetTemplates().Get("Items/GasBottle"), &barrels)
                    .transform.position(point->position());
        const auto placeOf = [](const auto& found) { return found.at(0)->Object().transform.position(); };
        const WalkedLevel walked(placeOf(application.FindComponents<Gameplay::LevelEnter>()));
        for (const Vector3 trap : walked.FindTraps(placeOf(application.FindComponents<Gameplay::LevelExit>())))
            ADD_FAILURE() << "the hero is enclosed" << Locate(trap);
        barrels.DestroyNow();
    }

    void ExpectPropsStandFree() {
        constexpr float tolerance = 0.06f;
        constexpr int32_t shotsOnly = Common::LayerConsts::ShootColliderLayer; // what a thin cover of a wall has
        for (const Scenery* prop : GetLevelRoot()->GetComponentsInChildren<Scenery>()) {
            auto solids = prop->Object().GetComponentsInChildren<Collider>();
            std::erase_if(solids, [](const Collider* each) { return each->Object().layer() == shotsOnly; });
            const auto isOwn = [&](const Collider& each) { return std::ranges::count(solids, &each) > 0; };
            if (prop->solidLayer != Common::LayerConsts::MoveShootColliderLayer || solids.empty()) continue;

            const Vector3 position = prop->Object().transform.position();
            const std::string name = std::string(prop->model->name) + Locate(position);
            float bottom = std::numeric_limits<float>::max();
            for (const Collider* solid : solids) {
                bottom = std::min(bottom, solid->Bounds().min.y);
                std::vector<Collider*> others;
                Physics::OverlapBounds(solid->Bounds(), ~(1 << shotsOnly), others);
                for (const Collider* other : others)
                    if (const auto push = Physics::Penetration(solid->Shape(), other->Shape()); push && !isOwn(*other))
                        EXPECT_LT(push->distance, tolerance) << name << " sinks into " << other->Object().name.View();
            }
            const RaycastHit ground =
                Physics::Raycast({position + Vector3{0, 0.1f, 0}, {0, -1, 0}}, 10, ~(1 << shotsOnly), isOwn);
            EXPECT_TRUE(ground.collider && std::abs(bottom - ground.point.y) < tolerance) << name << " floats";
        }
    }

    void ExpectEveryPointCanBeReached() {
        const Vector3 enter = application.FindComponents<Gameplay::LevelEnter>().at(0)->Object().transform.position();
        for (const Gameplay::SpawnPoint* point : application.FindComponents<Gameplay::SpawnPoint>()) {
            const Vector3 at = point->position(), local = point->Object().transform.localPosition();
            EXPECT_TRUE(Navigation::Sample(at, 0.1f, NavMeshInfo::AreaMasks[0]) && HasCompletePath(at, enter))
                << point->Object().Parent()->name.View() << " " << point->Object().name.View() << " " << local.x << " "
                << local.z;
        }
    }
};

struct RegionTileSetTest : TileSetsTest, testing::WithParamInterface<String> {};
INSTANTIATE_TEST_SUITE_P(Regions, RegionTileSetTest, testing::ValuesIn(TileSetsOfRegions()),
    [](const auto& info) { return std::string(info.param.View()); });

TEST_P(RegionTileSetTest, AThousandSeedsAreSolvedAndDressed) {
    Use(GetParam(), GetParam());
    std::set<const SceneObject*> used;
    int32_t unsolved = 0;
    for (int32_t seed = 0; seed < 1000; seed++) {
        SystemRandomGenerator rnd(seed);
        const Vector2Int size = CalculateDimensions(rnd, *request.config, 0, 0);
        std::optional<LevelLayout> layout;
        for (int32_t attempt = 0; attempt < LevelGenerator::PerSizeIterations && !layout; attempt++)
            layout = LevelGenerator::TryToPlanForSize(request, size, rnd);
        unsolved += !layout;
        if (layout)
            for (const auto& tile : layout->tiles) used.insert(tile.prefab);
    }
    EXPECT_LT(unsolved, 100) << "the generator tries 100 seeds, so few may fail";
    for (const String& path : request.config->TilePaths())
        EXPECT_TRUE(used.contains(&application.GetTemplates().Get(path)))
            << path.View() << " never appears: its sides, its weight or the set's limits keep it out";
}

// ROOMFALL_LEVEL_SEEDS sets how many levels of each tile set are built.
TEST_P(RegionTileSetTest, EveryPlaceCanBeReachedAndLeft) {
    const char* seeds = std::getenv("ROOMFALL_LEVEL_SEEDS");
    for (const String& set : List<String>{GetParam(), "Corridor", "Arena", "CentreHall", "Suite"}) {
        Use(set, GetParam());
        const int32_t count = seeds ? std::atoi(seeds) : set == GetParam() ? 3 : 1;
        for (int32_t seed = 0; seed < count; seed++) {
            SCOPED_TRACE(Format("{0}, seed {1}", set, seed).View());
            mode = static_cast<EnvironmentMode>(seed % 7);
            Generate(seed);
            ExpectEveryPointCanBeReached();
            ExpectPropsStandFree();
            if (seeds || seed == 0) ExpectNoPlaceHoldsTheHero();
        }
    }
}

// A hero who drops from the ledge of the next tile may land behind a prop that stands across a corner.
TEST_P(RegionTileSetTest, APropAcrossACornerEnclosesNobody) {
    Use(GetParam(), GetParam());
    const auto add = [&](Vector3 position, int32_t layer) -> SceneObject& {
        SceneObject& object = application.LastingScene().Add("");
        object.layer(layer);
        object.transform.position(position);
        return object;
    };
    const struct {
        const char* tile;
        Vector3 middle, corner, outwards;
        float wall = 5; // the distance from the middle to the side in the north or south
    } cases[] = {{"Lounge", {0, 0, 0}, {1, 0, -1}, {-1, 0, 0}}, {"Lounge", {50, 0, 0}, {1, 0, -1}, {0, 0, 1}, 4.56f}};
    for (const auto& [name, middle, corner, outwards, wall] : cases) {
        SceneObject& tile = Instantiate(application.GetTemplates().Get(String("Levels/Tiles/") + name));
        tile.transform.position(middle);
        theme->Furnish(tile, mode);
        for (const Vector3 side : {Vector3{corner.x * 10, 0, 0}, Vector3{0, 0, corner.z * (wall + 5)}})
            add(middle + side, Common::LayerConsts::MoveShootColliderLayer).AddComponent<Collider>().size({10, 10, 10});
        const Vector3 position{corner.x * 4.5f, 0.1f, corner.z * (wall - 0.5f)};
        SceneObject& hero = add(middle + position, Common::LayerConsts::PlayerLayer);
        auto& body = hero.AddComponent<CharacterController>();
        body.radius(0.4f);
        body.height(1.8f);
        for (int32_t step = 0; step < 60; step++) body.Move(outwards * 0.1f - Vector3{0, 0.1f, 0});
        EXPECT_GT(Dot(hero.transform.position() - middle, outwards), 0) << name;
    }
}

// A mark is hidden by what is drawn before the collider that stopped the shot.
TEST_P(RegionTileSetTest, ShotsThatMissLeaveAMark) {
    constexpr int32_t shots = 100; // at each place
    constexpr float eyeHeight = 1.65f, goldenAngle = 2.4f, markOffset = 0.035f, deepestCover = 0.5f;
    Use(GetParam(), GetParam());
    Generate(1);
    const Modelling::Occluders drawn = FindWhatIsSeen(*GetLevelRoot());
    int32_t marks = 0, hidden = 0;
    for (const Gameplay::SpawnPoint* point : application.FindComponents<Gameplay::SpawnPoint>())
        for (int32_t i = 0; i < shots; i++) {
            const Vector3 direction = {std::cos(i * goldenAngle), 0.4f * i / shots - 0.25f, std::sin(i * goldenAngle)};
            const RaycastHit hit = Physics::Raycast(
                {point->position() + Vector3{0, eyeHeight, 0}, direction}, 100, Common::LayerConsts::ShootMask);
            if (!hit.collider) continue;
            marks++;
            hidden += drawn.Hits(
                hit.point + hit.normal * markOffset, hit.normal, deepestCover, Modelling::Occluders::Faces::Both);
        }
    EXPECT_LT(hidden, marks / 10) << "of " << marks;
}

// At the height of heads, what stops shots is about as wide as what is seen.
TEST_P(RegionTileSetTest, ShotsPassBesideProps) {
    constexpr float headHeight = 1.65f, farthest = 2, step = 0.1f, reach = 8, tolerance = 0.7f;
    constexpr int32_t ways = 16;
    Use(GetParam(), GetParam());
    for (const auto& [mark, models] : theme->props)
        for (const Handle<Model>& model : models) {
            if (mark == "Window") continue; // there is a wall behind it
            SceneObject& prop = application.LastingScene().Add("Prop");
            Scenery::AddTo(prop, model->name, Common::LayerConsts::MoveShootColliderLayer);
            const Modelling::Occluders drawn = FindWhatIsSeen(prop);
            int32_t seen = 0, solid = 0;
            for (int32_t way = 0; way < ways; way++)
                for (float aside = -farthest; aside <= farthest; aside += step) {
                    const Quaternion turn = Quaternion::Euler({0, 360.f * way / ways, 0});
                    const Ray shot{turn * Vector3{aside, headHeight, -reach / 2}, turn * Vector3{0, 0, 1}};
                    seen += drawn.Hits(shot.origin, shot.direction, reach, Modelling::Occluders::Faces::Both);
                    solid += Physics::Raycast(shot, reach, Common::LayerConsts::ShootMask).collider ? 1 : 0;
                }
            EXPECT_LT((solid - seen) * step / ways, tolerance) << model->name.View() << " stops shots beside it";
            prop.DestroyNow();
        }
}

TEST_F(TileSetsTest, TheSurfacesAreThoseOfTheAgentTypes) {
    const auto surfaces =
        application.GetTemplates().Get("Levels/NavmeshSurfaces").GetComponentsInChildren<NavMeshSurface>(true);
    ASSERT_EQ(surfaces.size(), std::size(NavMeshInfo::AgentIDs));
    for (const NavMeshSurface* surface : surfaces) {
        EXPECT_EQ(1 << surface->area, NavMeshInfo::AreaMasks[surface->agentTypeID]);
        EXPECT_EQ(surface->agent.radius, NavMeshInfo::AgentIDs[surface->agentTypeID].size.radius);
        EXPECT_EQ(surface->agent.height, NavMeshInfo::AgentIDs[surface->agentTypeID].size.height);
    }
}

TEST_F(TileSetsTest, EveryLedgeGetsItsJumpLinks) {
    Use("Ballroom", "Ballroom");
    Generate(5);
    JumpPoints::Prepare();
    const auto edges =
        std::ranges::count(application.FindComponents<Gameplay::JumpPoint>(), false, &Gameplay::JumpPoint::isEnd);
    const auto links = application.FindComponents<NavMeshLink>();
    EXPECT_GT(edges, 0);
    EXPECT_EQ(std::ranges::count(links, 0, &NavMeshLink::agentTypeID), edges);
    for (const NavMeshLink* link : links)
        EXPECT_NEAR(link->Connection().start.y - link->Connection().end.y, 1.5f, 0.1f);
}

TEST_F(TileSetsTest, ASeedGivesOneRoomAndItsSnapshotBuildsItAgain) {
    Use("LobbyBelow");
    const GeneratedLevel level = Generate(7);
    const std::string room = DescribeLevel();
    Generate(8);
    EXPECT_NE(DescribeLevel(), room);
    request.overrideLevelSeed = level.seed;
    Generate(9);
    EXPECT_EQ(DescribeLevel(), room);

    const auto snapshot = TakeSnapshot(&loader, request.config, level.layout, {});
    const String text = LevelSnapshotCompression::ToCompressedString(Finish(snapshot));
    LevelSnapshotLoader snapshots(loader, [this](SceneObject& root) { theme->Furnish(root, mode); });
    Finish(snapshots.Load(LevelSnapshotCompression::FromCompressedString(text), {}));
    EXPECT_EQ(DescribeLevel(), room);
    ExpectEveryPointCanBeReached();
}

TEST_F(TileSetsTest, AnUnsolvableTileSetFailsAfterAHundredSeeds) {
    Use("LobbyBelow");
    LevelGeneratorConfig config("Levels/LobbyBelow");
    config.LabelLimits.Add({"throne", 1, 1});
    request.config = &config;
    request.overrideLevelSeed = 26;
    float progress = 0;
    request.progressCallback = [&](float value) { progress = value; };
    EXPECT_EQ(ErrorOf([&] { Generate(1); }),
        "Exception generating level, config: \"Levels/LobbyBelow\", seed: \"ba\", Cannot generate level in 100 tries");
    EXPECT_EQ(progress, 1);

    LevelGeneratorProfiler::Result result;
    Finish(LevelGeneratorProfiler::Start(&config, request.data, 3, 2, &result, {}));
    EXPECT_EQ(result.IterationsFailed, 3);
}

TEST_F(TileSetsTest, CancellationIsNoFailure) {
    Use("Suite");
    CancellationSource cancellation;
    const auto task = LevelGenerator::Generate(request, cancellation.Token());
    application.RunFrame(0.02);
    cancellation.Cancel();
    application.RunFrame(0.02);
    EXPECT_TRUE(task.IsCanceled());
}

TEST_F(TileSetsTest, DamagedAndHugeSnapshotsAreRefused) {
    const std::string tile = R"("A/Resources/Levels/Tiles/Hall.json:0")", one = R"({"Width":1,"Height":1,"Tiles":[)";
    const std::pair<std::string, std::string> cases[] = {
        {R"({"Width":3,"Height":4,"Tiles":[]})", "Tiles count = 0 not equal to width=3 * height=4"},
        {R"({"Width":65536,"Height":65536,"Tiles":[]})", "Tiles count = 0 not equal"},
        {R"({"Width":-1,"Height":-1,"Tiles":[)" + tile + "]}", "cannot be -1x-1"},
        {one + tile + R"(],"Walls":[]})", "Walls count = 0"},
        {one + tile + R"(],"Roofs":[]})", "exactly one roof"},
        {one + tile + R"(],"Backs":[{"path":"","pos_x":1e30}]})", "outside the world"},
        {one + tile + R"(],"Extra":1})", "Extra"},
        {one + R"("A/Resources/Hall.json"]})", "Cannot parse tile string"},
        {one + R"("A/Resources/Hall.json:x"]})", "Cannot parse value \"x\" to integer"},
        {one + R"("A/Resources/Hall.json:7"]})", "direction"},
        {one + R"("Levels/Hall.json:0"]})", "do not contain \"Resources\" folder"},
        {one + R"("A/Resources/../../Secret.json:0"]})", "leaves the \"Resources\" folder"},
        {one + R"("A/Resources/Levels/Walls/Doors.json:0"]})", "Cannot get Tile component"},
    };
    LevelSnapshotLoader snapshots(loader, {});
    for (const auto& [json, message] : cases) {
        const String text = LevelSnapshotCompression::BrotliCompressFromUTF8ToBase64(json);
        const std::string error =
            ErrorOf([&] { Finish(snapshots.Load(LevelSnapshotCompression::FromCompressedString(text), {})); });
        EXPECT_NE(error.find(message), std::string::npos) << error;
    }
    EXPECT_THROW(LevelSnapshotCompression::FromCompressedString("no Base64"), FormatException);
    const String bomb = ToBase64(CompressBrotli(std::string(LevelSnapshotCompression::MaxJsonBytes + 1, ' ')));
    EXPECT_THROW(LevelSnapshotCompression::FromCompressedString(bomb), InvalidDataException);
}

} // namespace
