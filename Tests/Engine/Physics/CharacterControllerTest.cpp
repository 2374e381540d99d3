#include "Physics/Casts.h"
#include "PhysicsScene.h"

namespace {

struct CharacterControllerTest : PhysicsScene, testing::WithParamInterface<int32_t> {
    CharacterControllerTest() { AddTiledFloor(); }

    // The parameter is the frame rate.
    static void Walk(CharacterController& character, Vector3 velocity, float seconds) {
        for (int32_t i = 0; i < static_cast<int32_t>(seconds * GetParam()); i++)
            character.Move((velocity + Vector3{0, -8, 0}) / GetParam());
    }
};

struct HitRecorder : Component, IControllerHit {
    void OnControllerHit(const ControllerHit& hit) override { hits.push_back(hit); }
    std::vector<ControllerHit> hits;
};

} // namespace

INSTANTIATE_TEST_SUITE_P(FrameRates, CharacterControllerTest, testing::Values(20, 240));

TEST_P(CharacterControllerTest, CrossesSeamsAtFullSpeedOneSkinAboveTheFloor) {
    CharacterController& character = AddCharacter({-10, 0, -10});
    Walk(character, {}, 0.5f);
    Walk(character, {6, 0, 6}, 3);
    EXPECT_NEAR(Distance(PositionOf(character), {8, 0.05f, 8}), 0, 0.02);
    EXPECT_TRUE(character.isGrounded());
    character.Move({0, 0.1f, 0});
    EXPECT_FALSE(character.isGrounded());
}

TEST_P(CharacterControllerTest, ClimbsStepsAndGentleSlopesOnly) {
    const struct {
        float height, pitch;
        bool passes;
    } cases[] = {{0.1f, 0, true}, {0.33f, 0, true}, {0.4f, 0, false}, {0.1f, -30, true}, {0.1f, -55, false}};
    for (const auto& [height, pitch, passes] : cases) {
        SCOPED_TRACE(testing::Message() << height << " m, " << pitch << " degrees");
        Collider& obstacle = Add({0, 0, 4}, {6, 2 * height, pitch == 0 ? 2.f : 6.f});
        obstacle.Object().transform.localEulerAngles({pitch, 0, 0});
        CharacterController& character = AddCharacter({0, 0.05f, 0});
        Walk(character, {0, 0, 5}, 2.5f);
        EXPECT_EQ(PositionOf(character).z > 8, passes);
        EXPECT_LT(PositionOf(character).y, 0.1f);
        obstacle.Object().DestroyNow();
        character.Object().DestroyNow();
    }
}

TEST_P(CharacterControllerTest, SlidesAlongAWallIntoACornerAndReportsContacts) {
    Collider& wall = Add({0, 2, 3}, {20, 4, 2});
    Add({6, 2, 0}, {2, 4, 20});
    CharacterController& character = AddCharacter({0, 0.05f, 0});
    auto& recorder = character.Object().AddComponent<HitRecorder>();
    Walk(character, {3, 0, 6}, 1);
    EXPECT_NEAR(Distance(PositionOf(character), {3, 0.05f, 1.55f}), 0, 0.01);
    EXPECT_TRUE(std::ranges::any_of(
        recorder.hits, [&](const ControllerHit& hit) { return hit.collider.Get() == &wall && hit.normal.z < -0.99f; }));
    Walk(character, {3, 0, 6}, 1);
    EXPECT_NEAR(Distance(PositionOf(character), {4.55f, 0.05f, 1.55f}), 0, 0.01);
}

TEST_P(CharacterControllerTest, CharactersInsideEachOtherPart) {
    for (const float apart : {0.f, 0.3f}) { // on one spot, and with a seam of the floor in the way
        CharacterController &first = AddCharacter({0, 0.05f, 0.006f}), &second = AddCharacter({0, 0.05f, apart});
        Walk(first, {}, 2);
        EXPECT_NEAR(Distance(PositionOf(first), PositionOf(second)), 0.85f, 0.01) << apart;
        for (CharacterController* character : {&first, &second}) character->Object().DestroyNow();
    }
}

TEST_P(CharacterControllerTest, OthersMakeRoomForCharactersThatPart) {
    Add({-1, 2, 0}, {1, 4, 4}); // the first one stands at a wall
    CharacterController* row[] = {&AddCharacter({0, 0.05f, 0}), &AddCharacter({0.1f, 0.05f, 0}),
        &AddCharacter({0.95f, 0.05f, 0}), &AddCharacter({1.8f, 0.05f, 0})};
    for (int32_t i = 0; i < 5 * GetParam(); i++)
        for (CharacterController* character : row) character->Move({0, -8.0f / GetParam(), 0});
    for (int32_t i = 1; i < 4; i++) EXPECT_GT(Distance(PositionOf(*row[i - 1]), PositionOf(*row[i])), 0.7f) << i;
}

TEST_P(CharacterControllerTest, ACrowdPushesNobodyIntoAWall) {
    Add({1.1f, 2, 0}, {1, 4, 4});
    CharacterController& character = AddCharacter({0, 0.05f, 0});
    for (int32_t i = 0; i < 8; i++) AddCharacter({-0.4f, 0.05f, (i - 3.5f) * 0.02f});
    Walk(character, {}, 1);
    EXPECT_LT(PositionOf(character).x, 0.18f);
}

TEST_P(CharacterControllerTest, NeverEntersAnythingOnARandomWalk) {
    for (const float side : {-8.f, 8.f}) {
        Add({side, 3, 0}, {0.2f, 6, 16});
        Add({0, 3, side}, {16, 6, 0.2f});
    }
    for (int32_t i = 0; i < 24; i++) {
        const float angle = i * 2.4f, height = 0.1f + i % 6 * 0.2f;
        Add({std::sin(angle) * (2.5f + i * 0.2f), 0, std::cos(angle) * (2.5f + i * 0.2f)}, {1.5f, 2 * height, 1})
            .Object()
            .transform.localEulerAngles({i % 4 * 10.f, i * 37.f, 0});
    }
    CharacterController& character = AddCharacter({0, 0.05f, 0});
    std::vector<Collider*> touched;
    for (int32_t turn = 0; turn < 200; turn++) {
        Walk(character, Quaternion::Euler({0, turn * turn * 17.f, 0}) * Vector3{0, 0, turn % 5 ? 6.f : 25.f}, 0.3f);
        Physics::Overlap(*character.Shape().AsCapsule(), 1 << Level, touched);
        ASSERT_TRUE(touched.empty()) << "turn " << turn;
        ASSERT_LT(std::max(std::abs(PositionOf(character).x), std::abs(PositionOf(character).z)), 8);
    }
}
