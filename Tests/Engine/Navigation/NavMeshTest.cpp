#include "Navigation/NavMesh.h"

#include <gtest/gtest.h>

namespace {

// Seen from above, turning clockwise.
void AddFloor(MeshData& level, Vector3 min, Vector3 max) {
    const uint32_t first = level.vertices.size();
    for (const Vector3 corner : {min, {min.x, min.y, max.z}, max, {max.x, max.y, min.z}})
        level.vertices.push_back({corner});
    level.AddTriangle(first, first + 1, first + 2);
    level.AddTriangle(first + 2, first + 3, first);
}

} // namespace

TEST(NavMesh, LeadsAroundAWall) {
    // A room of 20 by 10 with a wall from the front almost to the back, and an island that nobody can reach.
    MeshData level;
    AddFloor(level, {0, 0, 0}, {20, 0, 10});
    AddFloor(level, {30, 0, 0}, {35, 0, 5});
    const uint32_t first = level.vertices.size();
    for (const Vector3 corner : {Vector3{10, 0, 0}, {10, 3, 0}, {10, 3, 8}, {10, 0, 8}})
        level.vertices.push_back({corner});
    level.AddTriangle(first, first + 1, first + 2);
    level.AddTriangle(first + 2, first + 3, first);
    const NavMesh mesh(level, {.radius = 0.5f});

    ASSERT_TRUE(mesh.Sample({5, 0.3f, 5}, 1));
    EXPECT_NEAR(mesh.Sample({5, 0.3f, 5}, 1)->y, 0, 0.3f);
    EXPECT_NEAR(mesh.Sample({-0.5f, 0, 5}, 2)->x, 0.5f, 0.2f) << "an agent has a radius";
    EXPECT_FALSE(mesh.Sample({25, 0, 5}, 1));
    EXPECT_FALSE(mesh.Sample({std::numeric_limits<float>::quiet_NaN(), 0, 0}, 1));

    const NavPath straight = mesh.FindPath({2, 0, 2}, {8, 0, 2});
    EXPECT_TRUE(straight.isComplete);
    EXPECT_EQ(straight.corners.size(), 2);
    const NavPath around = mesh.FindPath({8, 0, 2}, {12, 0, 2});
    EXPECT_TRUE(around.isComplete);
    ASSERT_GE(around.corners.size(), 3);
    EXPECT_NEAR(around.corners[1].z, 8.5f, 0.4f);
    EXPECT_NEAR(around.corners.back().x, 12, 0.01f);

    const NavPath partial = mesh.FindPath({12, 0, 2}, {32, 0, 2});
    EXPECT_FALSE(partial.isComplete);
    EXPECT_NEAR(partial.corners.back().x, 19.5f, 0.4f);
    EXPECT_TRUE(mesh.FindPath({25, 0, 5}, {5, 0, 5}).corners.empty());

    EXPECT_EQ(mesh.Raycast({2, 0, 9}, {18, 0, 9}), (Vector3{18, 0, 9}));
    EXPECT_NEAR(mesh.Raycast({2, 0, 5}, {18, 0, 5}).x, 9.5f, 0.3f);
}

TEST(NavMesh, RefusesWhatCantBeWalkedOn) {
    const NavMesh empty({}, {});
    EXPECT_FALSE(empty.Sample({}, 10));
    EXPECT_TRUE(empty.FindPath({}, {1, 0, 0}).corners.empty());
    MeshData level;
    AddFloor(level, {0, 0, 0}, {1e6f, 0, 1});
    EXPECT_THROW(NavMesh(level, {}), ArgumentOutOfRangeException);
    EXPECT_THROW(NavMesh({}, {.radius = 0}), ArgumentOutOfRangeException);
}
