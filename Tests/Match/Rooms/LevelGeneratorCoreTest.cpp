#include "LevelTest.h"
#include "Rooms/Generator/HumanReadableSeed.h"
#include "Rooms/Hazards/HazardSceneObjectsSpawner.h"
#include "Rooms/Level/LevelDressing.h"
#include "Rooms/Level/LevelGeneratorDimensions.h"
#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Rooms/Level/WallsCollection.h"

namespace {

// Fields, and a river that runs from the entrance to the exit.
struct LevelGeneratorCoreTest : testing::Test {
    LevelGeneratorCoreTest() {
        Add("Enter", {"enter", "land", "river", "land"});
        Add("Exit", {"exit", "land", "river", "land"});
        Add("Straight", {"river", "land", "river", "land"});
        Add("Bend", {"river", "river", "land", "land"});
        Add("Field", {"land", "land", "land", "land"});
        Add("Tower", {"land", "land", "land", "land"}, "tower");
    }

    void Add(const String& name, const std::array<String, 4>& sides, const String& labels = "") {
        Tile& tile = prefabs.emplace_back(std::make_unique<SceneObject>(name))->AddComponent<Tile>();
        std::tie(tile._north, tile._east, tile._south, tile._west) = std::tuple_cat(sides);
        tile._labels = labels;
        tile.CollectVariants(numbering, tiles);
    }

    std::optional<LevelGrid> Solve(int32_t seed, const LabelLimitMap& limits = {}, const String& outerTag = "land") {
        SystemRandomGenerator rnd(seed);
        return LevelGeneratorCore::Generate(
            {.width = 4, .height = 3}, tiles, {numbering.GetIntTag(outerTag)}, limits, rnd);
    }

    std::vector<std::unique_ptr<SceneObject>> prefabs;
    StrToIntTag numbering;
    std::vector<TileVariant> tiles;
};

TEST_F(LevelGeneratorCoreTest, TouchingSidesFitAndTheBorderIsLandButForOneEntranceAndOneExit) {
    int32_t solved = 0;
    for (int32_t seed = 0; seed < 100; seed++) {
        const std::optional<LevelGrid> grid = Solve(seed);
        if (!grid) continue;
        solved++;
        const auto tags = [&](Vector2Int cell, Direction side) {
            return grid->At(cell).first().AllowedTags.GetTags(side);
        };
        for (int32_t x = 0; x < 4; x++) {
            for (int32_t y = 0; y < 3; y++) {
                EXPECT_TRUE(x == 3 || tags({x, y}, Direction::East).IntersectsWith(tags({x + 1, y}, Direction::West)));
                EXPECT_TRUE(
                    y == 2 || tags({x, y}, Direction::South).IntersectsWith(tags({x, y + 1}, Direction::North)));
            }
        }
        std::vector<Direction> enters, exits;
        for (const auto& [cell, side] : GetBorderSlots(4, 3)) {
            if (tags(cell, side).Contains(StrToIntTag::Enter)) enters.push_back(side);
            if (tags(cell, side).Contains(StrToIntTag::Exit)) exits.push_back(side);
            EXPECT_FALSE(tags(cell, side).Contains(numbering.GetIntTag("river")));
        }
        ASSERT_EQ(enters.size(), 1u);
        EXPECT_EQ(exits, std::vector{Opposite(enters[0])});
    }
    EXPECT_GT(solved, 50);
}

TEST_F(LevelGeneratorCoreTest, LabelLimitsHold) {
    for (const LabelRange range : {LabelRange{0, 0}, LabelRange{2, 2}, LabelRange{1, 3}}) {
        int32_t solved = 0;
        for (int32_t seed = 0; seed < 50; seed++) {
            const std::optional<LevelGrid> grid = Solve(seed, {{"tower", range}});
            if (!grid) continue;
            solved++;
            const auto towers = std::ranges::count_if(
                grid->Cells(), [](const Cell& cell) { return cell.first().Labels.Contains("tower"); });
            EXPECT_TRUE(towers >= range.min && towers <= range.max) << towers;
        }
        EXPECT_GT(solved, 0);
    }
}

TEST_F(LevelGeneratorCoreTest, ImpossibleWishesGiveNoGridAndFaultyTilesAnError) {
    EXPECT_FALSE(Solve(1, {}, "sea"));
    EXPECT_FALSE(Solve(1, {{"castle", {1, 2}}}));
    std::erase_if(tiles, [](const TileVariant& tile) { return tile.isExit(); });
    EXPECT_TRUE(ErrorOf([&] { Solve(1); }).ends_with("and tag = \"1\""));
    EXPECT_EQ(ErrorOf([] { TagsBitMask({128}); }), "Too big tag value, maximum supported is 127");
}

TEST(EnterExitPositionTest, CenterAndDiagonalPlaces) {
    SystemRandomGenerator rnd(1);
    const auto center =
        EnterExitPosition::Calculate({5, 3, true, EnterExitPositions::Center, {}, Direction::East}, rnd);
    EXPECT_EQ(center.enter, (Vector2Int{4, 1}));
    EXPECT_EQ(center.exit, (Vector2Int{0, 1}));
    for (int32_t i = 0; i < 10; i++) {
        const auto [from, enter, exit] = EnterExitPosition::Calculate({2, 4, true, EnterExitPositions::Diagonal}, rnd);
        EXPECT_EQ(enter.y, from == Direction::North ? 0 : 3);
        EXPECT_EQ((Vector2Int{enter.x + exit.x, enter.y + exit.y}), (Vector2Int{1, 3}));
    }
}

TEST(HumanReadableSeedTest, LettersRoundTrip) {
    EXPECT_EQ(HumanReadableSeed::FromInt(0), "a");
    EXPECT_EQ(HumanReadableSeed::FromInt(676), "baa");
    for (const int32_t seed : {25, -1, INT32_MIN, INT32_MAX})
        EXPECT_EQ(HumanReadableSeed::ToInt(HumanReadableSeed::FromInt(seed)), seed);
}

TEST(LevelDimensionsTest, ARoomOnlyNarrowsTheConfiguredArea) {
    LevelGeneratorConfig config;
    config.SquareMax = 6;
    config.LevelDirection = LevelDirection::NorthSouth;
    EXPECT_EQ(GetPossibleDimensions(config, 1, 99), (std::vector<Vector2Int>{{2, 2}, {2, 2}, {2, 3}, {2, 3}}));
    EXPECT_EQ(GetPossibleDimensions(config, 5, 0), (std::vector<Vector2Int>{{2, 3}, {2, 3}}));
    SystemRandomGenerator rnd(1);
    EXPECT_THROW(CalculateDimensions(rnd, config, 7, 0), ArgumentException);
}

TEST_F(LevelGeneratorCoreTest, BacksCoverTheirSidesOfTheRing) {
    SceneObject prefab;
    BackgroundTile& back = prefab.AddComponent<BackgroundTile>();
    back._length = 10;
    GlobalLabels labels(LevelGrid(0, 0), {});
    SystemRandomGenerator rnd(1);
    const auto choose = [&](BacksOnSides sides) {
        return ChooseBacks({1, 2}, {&prefab}, rnd, labels, sides, Direction::North);
    };

    EXPECT_EQ(choose(BacksOnSides::All).size(), 2u * (3 + 1) + 2u * (4 + 1));
    const auto sides = choose(BacksOnSides::LeftRight);
    ASSERT_EQ(sides.size(), 8u);
    EXPECT_EQ(sides[1].position, (Vector3{20, 0, 0}));
    EXPECT_EQ(sides[4].position, (Vector3{-10, 0, 0})); // it reaches north, up to the corner
    EXPECT_EQ(sides[4].yaw, 270);
    back._length = 0;
    EXPECT_THROW(choose(BacksOnSides::All), Exception);
}

TEST(WallsCollectionTest, MinimumsComeFirstAndLimitsHold) {
    SystemRandomGenerator rnd(1);
    const std::vector<WallInfo> walls = {{2, {"door"}, 1}, {0, {}, 1000}};
    WallsCollection collection(walls, {{"door", {2, 9}}}, rnd);
    EXPECT_EQ(std::ranges::count(collection.Get(6), 2, &WallInfo::Limit), 2);
    EXPECT_EQ(ErrorOf([&] { WallsCollection(walls, {{"door", {3, 9}}}, rnd).Get(3); }),
        "Cannot find walls with label = \"door\" to fulfill requirement of min = 3");
}

TEST(HazardRingsTest, RingsGrowFromTheCentralBlock) {
    EXPECT_EQ(Kvd::Features::Gameplay::Hazards::Runtime::GenerateGroupsNumbers(4, 3),
        (std::vector<std::vector<int32_t>>{{3, 2, 3}, {2, 1, 2}, {2, 1, 2}, {3, 2, 3}}));
}

} // namespace
