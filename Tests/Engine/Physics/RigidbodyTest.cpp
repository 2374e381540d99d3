#include "Physics/Contacts.h"
#include "PhysicsScene.h"

namespace {

using RigidbodyTest = PhysicsScene;
using TriggerTest = PhysicsScene;

// Writes a letter for each callback: Enter, Stay, eXit.
struct ContactRecorder : Component, ITrigger, ICollision {
    void OnTriggerEnter(Collider& other) override {
        log += 'E';
        if (destroysOther) other.Object().DestroyNow();
    }
    void OnTriggerStay(Collider&) override { log += 'S'; }
    void OnTriggerExit(Collider&) override { log += 'X'; }
    void OnCollisionEnter(const Collision& collision) override {
        log += 'E';
        impulse = collision.impulse;
    }
    void OnCollisionExit(const Collision&) override { log += 'X'; }

    std::string log;
    Vector3 impulse;
    bool destroysOther = false;
};

} // namespace

TEST_F(TriggerTest, ReportsCharactersToBothObjects) {
    Collider& trigger = Add({0, 1, 5}, {2, 2, 2}, 0, Sensor);
    trigger.isTrigger(true);
    Add({0, 1, 5}, {1, 1, 1}, 0, Character).Object().name = "Static, so never reported";
    AddBall({0, 1, 5}).useGravity = false; // on a layer that the trigger does not meet
    CharacterController& character = AddCharacter({});
    auto &onTrigger = trigger.Object().AddComponent<ContactRecorder>(),
         &onCharacter = character.Object().AddComponent<ContactRecorder>();
    RunSteps(1);
    character.Move({0, 0, 3.8f});
    RunSteps(2);
    character.Move({0, 0, -1});
    RunSteps(2);
    character.Move({0, 0, 1});
    RunSteps(1);
    character.enabled(false);
    EXPECT_EQ(onTrigger.log, "ESXEX");
    EXPECT_EQ(onCharacter.log, "ESXEX");

    onTrigger.log = "";
    onTrigger.destroysOther = true;
    character.enabled(true);
    RunSteps(2);
    EXPECT_EQ(onTrigger.log, "EX");
}

TEST_F(RigidbodyTest, FallsRestsAndFallsAgainWhenTheFloorGoes) {
    Collider& floor = Add({0, -0.5f, 0}, {10, 1, 10});
    Rigidbody& ball = AddBall({0, 2, 0});
    auto& recorder = ball.Object().AddComponent<ContactRecorder>();
    RunSteps(25);
    EXPECT_NEAR(PositionOf(ball).y, 2 - 9.81f / 8, 0.06);
    RunSteps(200);
    EXPECT_NEAR(PositionOf(ball).y, 0.1f, 0.01);
    EXPECT_EQ(recorder.log, "E");
    EXPECT_GT(recorder.impulse.y, 0);
    floor.Object().DestroyNow();
    EXPECT_EQ(recorder.log, "EX");
    RunSteps(25);
    EXPECT_LT(PositionOf(ball).y, -1);
}

TEST_F(RigidbodyTest, AFastBallBouncesOffAThinWall) {
    Add({0, 0, 5}, {100, 10, 0.2f});
    std::vector<Rigidbody*> balls;
    for (int32_t i = 0; i < 20; i++) {
        Rigidbody& ball = *balls.emplace_back(&AddBall({i * 1.f, 0, i * 0.027f}));
        ball.useGravity = false;
        ball.MainCollider()->bounciness = 0.5f;
        ball.velocity = {0, 0, 25};
    }
    RunSteps(20);
    for (const Rigidbody* ball : balls) EXPECT_NEAR(ball->velocity.z, -12.5f, 0.5);
}

TEST_F(RigidbodyTest, RollsOverSeamsWithoutHopping) {
    AddTiledFloor();
    std::vector<Rigidbody*> balls;
    for (int32_t i = 0; i < 20; i++) {
        Rigidbody& ball = *balls.emplace_back(&AddBall({i - 10.f, 0.1f, -12 + i * 0.013f}));
        ball.MainCollider()->bounciness = 0.4f;
        ball.velocity = {0, 0, 8};
    }
    for (int32_t step = 0; step < 100; step++) {
        RunSteps(1);
        for (const Rigidbody* ball : balls) ASSERT_NEAR(PositionOf(*ball).y, 0.1f, 0.01) << "step " << step;
    }
    EXPECT_GT(PositionOf(*balls[0]).z, -3);
}

TEST_F(RigidbodyTest, ASleepingBodyObeysWrites) {
    Collider& floor = Add({0, -0.5f, 0}, {100, 1, 100});
    Rigidbody& ball = AddBall({0, 0.1f, 0});
    RunSteps(150);
    ball.mass = 2;
    ball.AddImpulse({0, 10, 0});
    RunSteps(5);
    EXPECT_NEAR(PositionOf(ball).y, 0.55f, 0.05);

    ball.isFrozen = true;
    RunSteps(150);
    EXPECT_NEAR(PositionOf(ball).y, 0.55f, 0.05);
    ball.isFrozen = false;
    ball.MovePosition({7, 1, 0});
    RunSteps(200);
    EXPECT_NEAR(Distance(PositionOf(ball), {7, 0.1f, 0}), 0, 0.01);

    Physics::IgnoreCollision(floor, *ball.MainCollider());
    RunSteps(25);
    EXPECT_LT(PositionOf(ball).y, -0.5f);
}

TEST_F(RigidbodyTest, AJointHoldsALimbToAFallingBody) {
    AddTiledFloor();
    Rigidbody& trunk = Add({0, 1.5f, 0}, {0.4f, 0.6f, 0.3f}, 0, Loose).Object().AddComponent<Rigidbody>();
    Rigidbody& limb = Add({0, 0.9f, 0}, {0, 0.4f, 0}, 0.1f, Loose).Object().AddComponent<Rigidbody>();
    limb.Object().SetParent(&trunk.Object());
    auto& joint = limb.Object().AddComponent<Joint>();
    joint.connectedBody = &trunk;
    joint.anchor = {0, 0.3f, 0};
    trunk.AddImpulse({3, 0, 0}, {0, 1.8f, 0});
    RunSteps(150);
    EXPECT_LT(PositionOf(trunk).y, 0.35f);
    EXPECT_GT(PositionOf(trunk).x, 0.5f);
    EXPECT_LT(Distance(limb.Object().transform.LocalToWorld().TransformPoint(joint.anchor),
                  trunk.Object().transform.LocalToWorld().TransformPoint({0, -0.3f, 0})),
        0.02f);

    limb.Object().SetParent(nullptr);
    trunk.Object().DestroyNow();
    RunSteps(50);
    EXPECT_NEAR(PositionOf(limb).y, 0.1f, 0.02);
}
