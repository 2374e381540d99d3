#include "Navigation/NavMeshLink.h"
#include "Navigation/NavMeshModifierVolume.h"
#include "Navigation/NavMeshObstacle.h"
#include "Navigation/NavMeshSurface.h"
#include "Navigation/Navigation.h"
#include "Physics/Collider.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

// A floor from (0, 0) to (20, 10) with a wall at x = 10 that leaves a gap from z = 7 on.
struct NavMeshTest : testing::Test {
    static constexpr int32_t LinkArea = 2, Small = 1 << 3, Large = 1 << 4, Links = 1 << LinkArea;
    static constexpr Vector3 Raised = {0, Navigation::RaisedLayerOffset, 0};

    NavMeshTest() {
        AddBox({0, -1, 0}, {20, 0, 10});
        AddBox({9.5f, 0, 0}, {10.5f, 3, 7});
    }

    SceneObject& AddAt(Vector3 position) {
        SceneObject& object = application.ActiveScene().Add("Object");
        object.transform.position(position);
        return object;
    }
    SceneObject& AddBox(Vector3 min, Vector3 max) {
        SceneObject& box = AddAt((min + max) / 2);
        box.AddComponent<Collider>().size(max - min);
        return box;
    }
    NavMeshSurface& Build(int32_t area = 3, float radius = 0.5f) {
        auto& surface = AddAt({}).AddComponent<NavMeshSurface>();
        surface.area = area;
        surface.agent.radius = radius;
        surface.Build();
        return surface;
    }
    NavMeshLink& AddLink(Vector3 start, Vector3 end) {
        auto& link = AddAt({}).AddComponent<NavMeshLink>();
        link.area = LinkArea;
        link.startPoint = start;
        link.endPoint = end;
        return link;
    }

    Application application;
};

} // namespace

TEST_F(NavMeshTest, SamplesTheNearestGround) {
    AddBox({14, 0, 1}, {19, 5, 6});
    AddAt({3, 0, 8}).AddComponent<NavMeshModifierVolume>();
    EXPECT_FALSE(Navigation::Sample({5, 0, 5}, 1, Small)) << "nothing is built yet";
    Build();

    EXPECT_NEAR(Navigation::Sample({5, 0.3f, 5}, 1, Small).value().y, 0, 0.01f);
    EXPECT_NEAR(Navigation::Sample({-0.5f, 0, 5}, 2, Small).value().x, 0.5f, 0.26f) << "an agent has a radius";
    EXPECT_FALSE(Navigation::Sample({5, 0.3f, 5}, 0.2f, Small));
    EXPECT_FALSE(Navigation::Sample({16.5f, 0, 3.5f}, 1, Small)) << "inside a box";
    EXPECT_FALSE(Navigation::Sample({3, 0, 8}, 0.5f, Small)) << "inside a modifier volume";
    EXPECT_FALSE(Navigation::Sample({5, 0, 5}, 1, Large)) << "another agent type";
    EXPECT_FALSE(Navigation::Sample({std::numeric_limits<float>::quiet_NaN(), 0, 0}, 1, Small));
}

TEST_F(NavMeshTest, LeadsAroundAWallThoseWhoFitThroughTheGap) {
    Build();
    Build(4, 2);

    const NavPath around = Navigation::FindPath({5, 0, 3}, {15, 0, 3}, Small);
    EXPECT_TRUE(around.IsComplete());
    EXPECT_NEAR(PathLength(around.corners), 13.7f, 0.6f);
    for (size_t i = 1; i < around.corners.size(); i++) {
        EXPECT_TRUE(Navigation::Sample(around.corners[i], 0.1f, Small));
        EXPECT_TRUE(Navigation::Sample((around.corners[i - 1] + around.corners[i]) / 2, 0.1f, Small));
    }

    const NavPath partial = Navigation::FindPath({5, 0, 3}, {15, 0, 3}, Large);
    EXPECT_EQ(partial.status, NavPathStatus::Partial);
    EXPECT_NEAR(partial.corners.back().x, 7.5f, 0.7f);
    EXPECT_FALSE(Navigation::FindPath({35, 0, 5}, {5, 0, 5}, Small).IsValid());

    const Vector3 hit = Navigation::Raycast({2, 0, 5}, {18, 0, 5}, Small).value();
    EXPECT_NEAR(hit.x, 9, 0.3f);
    EXPECT_TRUE(std::ranges::any_of(Navigation::Walls(hit, 0.1f, Small), [&](const NavWalls::Edge& wall) {
        return std::abs(wall.from.x - hit.x) + std::abs(wall.to.x - hit.x) < 0.5f;
    }));
}

TEST_F(NavMeshTest, StraightWaysAcrossTilesHaveTwoCorners) {
    AddBox({0, -1, 10}, {20, 0, 30});
    Build();
    for (float x = 1; x < 19; x += 0.7f)
        EXPECT_EQ(Navigation::FindPath({x, 0, 9}, {20 - x, 0, 29}, Small).corners.size(), 2) << x;
    EXPECT_EQ(Navigation::FindPath({3, 0, 9}, {3, 0, 9}, Small).corners.size(), 1);
}

TEST_F(NavMeshTest, ClimbsRampsButNoHighSteps) {
    AddBox({0, 0, 0}, {4, 0.25f, 4});
    AddBox({5, 0, 0}, {9, 0.5f, 4});
    AddBox({20, -1, 0}, {40, 0, 10});
    AddBox({34, 0, 0}, {40, 2, 10});
    SceneObject& ramp = AddBox({28.9f, 0.7f, 0}, {34.3f, 1.1f, 10});
    ramp.transform.localEulerAngles({0, 0, 21.8f});
    Build();
    EXPECT_TRUE(Navigation::FindPath({2, 0, 8}, {2, 0.25f, 2}, Small).IsComplete());
    EXPECT_FALSE(Navigation::FindPath({2, 0, 8}, {7, 0.5f, 2}, Small).IsComplete());
    EXPECT_TRUE(Navigation::FindPath({22, 0, 5}, {38, 2, 5}, Small).IsComplete());
}

TEST_F(NavMeshTest, ObstaclesCarveTheirLayerFromTheNextFrameOn) {
    Build();
    const auto passes = [](Vector3 lift) {
        return Navigation::FindPath(Vector3{5, 0, 3} + lift, Vector3{15, 0, 3} + lift, Small).IsComplete();
    };
    auto& obstacle = AddAt({10, 0, 8.5f}).AddComponent<NavMeshObstacle>();
    obstacle.radius = 1.5f;
    obstacle.center = Raised;
    EXPECT_TRUE(passes(Raised));
    application.RunFrame(0.01);
    EXPECT_FALSE(passes(Raised));
    EXPECT_TRUE(passes({}));
    EXPECT_NEAR(Navigation::Sample(Vector3{5, 0, 3} + Raised, 1, Small).value().y, Raised.y, 0.01f);

    obstacle.center = {};
    application.RunFrame(0.01);
    EXPECT_FALSE(passes({}));
    obstacle.enabled(false);
    application.RunFrame(0.01);
    EXPECT_TRUE(passes({}));
    EXPECT_TRUE(passes(Raised));
}

TEST_F(NavMeshTest, LinksAreOneWayAndCanBeMadeCostly) {
    Build();
    const auto length = [](Vector3 from, Vector3 to, int32_t mask) {
        return PathLength(Navigation::FindPath(from, to, mask).corners);
    };
    const Vector3 west = {5, 0, 2}, east = {15, 0, 2};
    NavMeshLink& link = AddLink({7.5f, 0, 2}, {12, 0, 2});
    EXPECT_EQ(Navigation::FindPath(west, east, Small | Links).corners.size(), 4);
    EXPECT_NEAR(length(west + Raised, east + Raised, Small | Links), 10, 0.01f);
    EXPECT_GT(length(west, east, Small), 14);
    EXPECT_GT(length(east, west, Small | Links), 14);

    link.costModifier(1000);
    EXPECT_GT(length(west, east, Small | Links), 14);
    AddAt({6, 0, 5}).AddComponent<NavMeshObstacle>();
    application.RunFrame(0.01);
    EXPECT_GT(length(west, east, Small | Links), 14) << "the cost outlasts a rebuilt tile";
    link.costModifier(-1);
    EXPECT_NEAR(length(west, east, Small | Links), 10, 0.01f);
    link.enabled(false);
    EXPECT_GT(length(west, east, Small | Links), 14);
}

TEST_F(NavMeshTest, LeavesOutTheTopOfASofaAlsoAtATilesEdge) {
    AddBox({0, -1, 0}, {40, 0, 40});
    for (const float z : {2.8f, 6.8f}) AddBox({3.2f, 0, z}, {4.15f, 0.9f, z + 2.45f});
    Build();
    for (const float z : {4.0f, 7.9f, 8.1f}) EXPECT_FALSE(Navigation::Sample({3.6f, 0.9f, z}, 0.4f, Small)) << z;
}

// Here the mesh gets a triangle without an area at a tile's edge.
TEST_F(NavMeshTest, ARayEndsAtRemainsWithoutArea) {
    AddBox({0, -1, 10}, {40, 0, 40});
    AddBox({0.71392f, 0, 16.98799f}, {3.28608f, 2, 19.01201f});
    AddBox({4.105085f, 0, 15.657467f}, {4.894915f, 2, 16.342533f});
    auto& obstacle = AddAt({2.35029f, 1, 15.0258f}).AddComponent<NavMeshObstacle>();
    obstacle.radius = 0.426454f;
    Build();
    application.RunFrame(0.01);
    EXPECT_TRUE(Navigation::Raycast({0.5f, 0.001f, 15.9136f}, {0.9975f, 0, 17.7749f}, Small));
}

TEST_F(NavMeshTest, RefusesAbsurdSizesAndEndsWithItsSurface) {
    EXPECT_THROW(Build(3, 0), ArgumentOutOfRangeException);
    Build().Object().DestroyNow();
    EXPECT_FALSE(Navigation::Sample({5, 0, 5}, 1, Small));
    AddBox({0, -1, 0}, {1e6f, 0, 1});
    EXPECT_THROW(Build(), ArgumentOutOfRangeException);
}
