#include "SpringBone/SpringBone.h"

#include "Render/Camera.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace Kvd::SpringBone {

// A tail of one metre that points forward.
struct SpringBoneTest : testing::Test {
    SpringBoneTest() {
        tip.transform.localPosition({0, 0, 1});
        auto made = std::make_unique<SpringBone>();
        made->roots = {&tail};
        spring = &static_cast<SpringBone&>(body.AddComponent(std::move(made)));
        Step();
    }
    void Step(int32_t frames = 1) {
        while (frames-- > 0) application.RunFrame(1.0 / 60);
    }

    Application application;
    SceneObject &body = application.ActiveScene().Add("Body"), &tail = body.AddChild("Tail"),
                &tip = tail.AddChild("Tip");
    SpringBone* spring;
};

TEST_F(SpringBoneTest, TrailsAMoveKeepsItsLengthAndSettles) {
    body.transform.position({0.5f, 0, 0});
    Step();
    EXPECT_LT(tip.transform.position().x, 0.25f);
    EXPECT_NEAR(Distance(tip.transform.position(), tail.transform.position()), 1, 1e-4);
    Step(300);
    EXPECT_LT(Distance(tip.transform.position(), Vector3{0.5f, 0, 1}), 0.01f);
}

TEST_F(SpringBoneTest, StartsFromItsPoseWhenItIsUsedAgain) {
    body.transform.position({0.5f, 0, 0});
    Step();
    body.activeSelf(false);
    body.activeSelf(true);
    Step();
    EXPECT_LT(Distance(tip.transform.position(), Vector3{0.5f, 0, 1}), 1e-4f);
}

TEST_F(SpringBoneTest, StandsStillWhereItIsPut) {
    body.transform.position({5, 0, 0});
    Step();
    EXPECT_LT(Distance(tip.transform.position(), Vector3{5, 0, 1}), 1e-4f);
}

TEST_F(SpringBoneTest, StandsStillInAPause) {
    body.transform.position({0.5f, 0, 0});
    Step(3);
    const Vector3 swinging = tip.transform.position();
    application.SetTimeScale(0);
    Step(10);
    EXPECT_EQ(tip.transform.position(), swinging);
    application.SetTimeScale(1);
    Step();
    EXPECT_NE(tip.transform.position(), swinging);
}

// An animator no longer writes the pose of a clip that has ended.
TEST_F(SpringBoneTest, KeepsAPoseThatIsWrittenOnce) {
    Disposable animator =
        application.Frames(Phase::Animations).Subscribe([&](float) { tail.transform.localEulerAngles({0, 90, 0}); });
    Step();
    animator.Dispose();
    Step(300);
    EXPECT_LT(Distance(tip.transform.position(), Vector3{1, 0, 0}), 0.01f);
}

TEST_F(SpringBoneTest, RestsFarFromTheCameraAndBehindIt) {
    SceneObject& eye = application.ActiveScene().Add("Eye");
    eye.AddComponent<Camera>();
    spring->maxDistance = 10;
    spring->force = {0, -0.1f, 0};
    for (const auto& [distance, isMoving] : {std::pair(-5.0f, true), {-15.0f, false}, {5.0f, false}}) {
        eye.transform.position({0, 0, distance});
        Step(60);
        EXPECT_EQ(tip.transform.position().y < -0.1f, isMoving) << distance;
    }
}

TEST_F(SpringBoneTest, APlaneHoldsItAgainstAForceAndNoWeightRestoresThePose) {
    auto& floor = body.AddComponent<SpringBoneColliderPlane>();
    floor.axis = SpringBoneColliderPlane::Axis::Y;
    floor.boundSpace = BoundSpace::Outside;
    floor.center = {0, -0.2f, 0};
    spring->colliders = {&floor};
    spring->force = {0, -0.1f, 0};
    Step(60);
    EXPECT_NEAR(tip.transform.position().y, -0.2f, 0.02f);
    spring->blendWeight = 0;
    Step();
    EXPECT_EQ(tip.transform.position(), (Vector3{0, 0, 1}));
}

} // namespace Kvd::SpringBone
