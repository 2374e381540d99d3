#include "Physics/Casts.h"

#include "Physics/Penetration.h"
#include "PhysicsScene.h"

namespace {

using CastsTest = PhysicsScene;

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
        const RaycastHit hit = Physics::Raycast(ray, Far, AllLayers);
        EXPECT_EQ(hit.collider.Get(), distance < 0 ? nullptr : &collider);
        EXPECT_NEAR(hit.distance, std::max(distance, 0.f), 0.02);
        EXPECT_NEAR(Length(hit.normal), distance < 0 ? 0 : 1, 1e-4);
        collider.Object().DestroyNow();
    }
}

TEST_F(CastsTest, TheNearestOneThatCounts) {
    Collider& near = Add({0, 0, 3}, {}, 1, 2);
    Collider& far = Add({0, 0, 9}, {}, 1, 3);
    Add({0, 0, 6}, {}, 1).isTrigger(true);
    const Ray ray{{}, {0, 0, 1}};
    EXPECT_EQ(Physics::Raycast(ray, 10, AllLayers).collider.Get(), &near);
    EXPECT_EQ(Physics::Raycast(ray, 10, 1 << 3).collider.Get(), &far);
    EXPECT_EQ(
        Physics::Raycast(ray, 10, AllLayers, [&](const Collider& c) { return &c == &near; }).collider.Get(), &far);
    EXPECT_FALSE(Physics::Raycast(ray, 7, 1 << 3).collider);
    EXPECT_FALSE(Physics::Raycast({}, Far, AllLayers).collider);
    near.Object().activeSelf(false);
    EXPECT_EQ(Physics::Raycast(ray, 10, AllLayers).collider.Get(), &far);
}

TEST_F(CastsTest, ABallTouchesWhatARayMisses) {
    Collider& box = Add({0, 0, 5}, {1, 1, 1}, 0);
    box.Object().transform.localScale({2, 2, 2});
    const Ray ray{{1.5f, 0, 0}, {0, 0, 1}};
    EXPECT_FALSE(Physics::Raycast(ray, 10, AllLayers).collider);
    const RaycastHit hit = Physics::SphereCast(ray, 1, 10, AllLayers);
    EXPECT_EQ(hit.collider.Get(), &box);
    EXPECT_NEAR(Distance(hit.point, {1, 0, 4}), 0, 0.001);
    EXPECT_EQ(Physics::OverlapSphere({2, 0, 5}, 1, AllLayers), std::vector{&box});
    EXPECT_TRUE(Physics::OverlapSphere({2, 0, 5}, 0.9f, AllLayers).empty());
}

TEST_F(CastsTest, ChangesShowInTheNextQuery) {
    SceneObject& parent = AddObject({}, Level);
    Collider& box = Add({0, 0, 5}, {2, 2, 2});
    box.Object().SetParent(&parent);
    const auto distance = [](int32_t layer) { return Physics::Raycast({{}, {0, 0, 1}}, Far, 1 << layer).distance; };
    EXPECT_FLOAT_EQ(distance(Level), 4);
    parent.transform.position({0, 0, 20});
    EXPECT_FLOAT_EQ(distance(Level), 24);
    box.size({2, 2, 10});
    EXPECT_FLOAT_EQ(distance(Level), 20);
    box.Object().layer(Loose);
    EXPECT_EQ(distance(Level), 0);
    EXPECT_FLOAT_EQ(distance(Loose), 20);
    parent.transform.position({0, 0, std::nanf("")});
    EXPECT_EQ(distance(Loose), 0);
}

TEST_F(CastsTest, AllHitsComeByDistanceThenInOrderOfEnabling) {
    Collider& far = Add({0, 0, 9}, {1, 1, 1});
    Collider& left = Add({-1, 0, 5}, {2, 2, 2});
    Collider& right = Add({1, 0, 5}, {2, 2, 2});
    Collider& around = Add({}, {1, 1, 1});
    std::vector<RaycastHit> hits;
    const auto colliders = [&] {
        std::vector<Collider*> found;
        for (const RaycastHit& hit : hits) found.push_back(hit.collider.Get());
        return found;
    };
    Physics::RaycastAll({{}, {0, 0, 1}}, Far, AllLayers, hits);
    EXPECT_EQ(colliders(), (std::vector{&left, &right, &far}));
    EXPECT_EQ(Physics::Raycast({{}, {0, 0, 1}}, Far, AllLayers).collider.Get(), &left);

    Physics::CastAll({{0, -1, 0}, {0, 1, 0}, 0.2f}, {0, 0, 1}, 6, AllLayers, hits);
    ASSERT_EQ(colliders(), (std::vector{&around, &left, &right}));
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_NEAR(hits[1].distance, 3.8f, 1e-3);
}

TEST_F(CastsTest, PenetrationGivesTheShortestWayOut) {
    const Physics::RoundedBox wall{.halfSize = {5, 5, 1}};
    const auto expectPush = [](std::optional<Physics::Push> push, float distance) {
        ASSERT_TRUE(push);
        EXPECT_NEAR(push->distance, distance, 0.01);
        EXPECT_NEAR(push->direction.z, 1, 0.01);
    };
    expectPush(Physics::Penetration(Physics::Capsule{{0, 0, 1.3f}, {0, 1, 1.3f}, 0.5f}, wall), 0.2f);
    expectPush(Physics::Penetration(Physics::Capsule{{0, 0, 0.7f}, {0, 1, 0.7f}, 0.5f}, wall), 0.8f);
    expectPush(Physics::Penetration(Physics::RoundedBox{{0, 0, 1.5f}, {}, {1, 1, 1}}, wall), 0.5f);
    expectPush(Physics::Penetration(Physics::RoundedBox{{0, 0, 2.1f}, {}, {1, 1, 1}, 0.2f}, wall), 0.1f);
    EXPECT_FALSE(Physics::Penetration(Physics::RoundedBox{{0, 0, 2.1f}, {}, {1, 1, 1}}, wall));

    const Vector3 pyramid[] = {{0, 0, 0.6f}, {1, 1, 3}, {1, -1, 3}, {-1, -1, 3}, {-1, 1, 3}};
    expectPush(Physics::Penetration(pyramid, wall), 0.4f);
    EXPECT_TRUE(Physics::Penetration(pyramid, {{1.2f, 0, 2.9f}, {}, {0, 1, 0}, 0.4f}));
    EXPECT_FALSE(Physics::Penetration(pyramid, {{1.2f, 0, 1}, {}, {0, 1, 0}, 0.4f}));
}
