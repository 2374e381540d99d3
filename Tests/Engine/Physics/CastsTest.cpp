#include "Physics/Casts.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

struct CastsTest : testing::Test {
    Collider& Add(Vector3 position, Vector3 size, float radius, int32_t layer = 0) {
        SceneObject& object = application.ActiveScene().Add("Body");
        object.layer = layer;
        object.transform.position(position);
        auto& collider = object.AddComponent<Collider>();
        collider.size = size;
        collider.radius = radius;
        return collider;
    }

    Application application;
};

constexpr int32_t All = -1;
constexpr float Far = std::numeric_limits<float>::infinity();

} // namespace

TEST_F(CastsTest, MeetBoxesBallsAndCapsules) {
    const struct {
        Vector3 size;
        float radius;
        Ray ray;
        float distance; // below 0 for a miss
    } cases[] = {
        {{2, 2, 2}, 0, {{0, 0, -5}, {0, 0, 1}}, 4},
        {{2, 2, 2}, 0, {{1.01f, 0, -5}, {0, 0, 1}}, -1},
        {{2, 2, 2}, 0, {{0, 0, -5}, {0, 0, -1}}, -1},
        {{2, 2, 2}, 0, {{0, 0, 0}, {0, 0, 1}}, -1},                    // from within
        {{200, 2, 2}, 0, {{-90, 1.1f, 0}, {0.99995f, -0.01f, 0}}, 10}, // along a wall
        {{}, 1, {{0, 0.6f, -5}, {0, 0, 1}}, 4.2f},                     // a ball
        {{0, 2, 0}, 1, {{0, 1.6f, -5}, {0, 0, 1}}, 4.2f},              // the top of a capsule
        {{0, 2, 0}, 1, {{0, 2.1f, -5}, {0, 0, 1}}, -1},
    };
    for (const auto& [size, radius, ray, distance] : cases) {
        SCOPED_TRACE(testing::Message() << &distance - &cases[0].distance);
        Collider& collider = Add({}, size, radius);
        const RaycastHit hit = Physics::Raycast(ray, Far, All);
        EXPECT_EQ(hit.collider.Get(), distance < 0 ? nullptr : &collider);
        EXPECT_NEAR(hit.distance, std::max(distance, 0.f), 0.02);
        collider.Object().DestroyNow();
    }
}

TEST_F(CastsTest, TheNearestOneThatCounts) {
    Collider& near = Add({0, 0, 3}, {}, 1, 2);
    Collider& far = Add({0, 0, 9}, {}, 1, 3);
    Add({0, 0, 6}, {}, 1).isTrigger = true;
    const Ray ray{{}, {0, 0, 1}};
    EXPECT_EQ(Physics::Raycast(ray, 10, All).collider.Get(), &near);
    EXPECT_EQ(Physics::Raycast(ray, 10, 1 << 3).collider.Get(), &far);
    EXPECT_EQ(Physics::Raycast(ray, 10, All, [&](const Collider& c) { return &c == &near; }).collider.Get(), &far);
    EXPECT_FALSE(Physics::Raycast(ray, 7, 1 << 3).collider);
    EXPECT_FALSE(Physics::Raycast({}, Far, All).collider);
    near.Object().activeSelf(false);
    EXPECT_EQ(Physics::Raycast(ray, 10, All).collider.Get(), &far);
}

TEST_F(CastsTest, ABallTouchesWhatARayMisses) {
    Collider& box = Add({0, 0, 5}, {1, 1, 1}, 0);
    box.Object().transform.localScale({2, 2, 2});
    const Ray ray{{1.5f, 0, 0}, {0, 0, 1}};
    EXPECT_FALSE(Physics::Raycast(ray, 10, All).collider);
    const RaycastHit hit = Physics::SphereCast(ray, 1, 10, All);
    EXPECT_EQ(hit.collider.Get(), &box);
    EXPECT_NEAR(Distance(hit.point, {1, 0, 4}), 0, 0.001);
    EXPECT_EQ(Physics::OverlapSphere({2, 0, 5}, 1, All), std::vector{&box});
    EXPECT_TRUE(Physics::OverlapSphere({2, 0, 5}, 0.9f, All).empty());
}
