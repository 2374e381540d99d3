#include "App/RoomTest.h"
#include "Core/Components/Skills.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Physics/Casts.h"
#include "Rooms/Level/LevelExit.h"
#include "Scene/Instantiate.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Label.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

struct ControlsTest : RoomTest {
    float WalkedBy(std::vector<Key> keys, double seconds) {
        const Vector3 start = HeroPosition();
        for (const Key key : keys) input.KeyDown(key);
        Play(seconds);
        for (const Key key : keys) input.KeyUp(key);
        Play(0.5);
        return Distance(start, HeroPosition());
    }
    float TouchControlsOpacity() const {
        for (const CanvasGroup* group : application.FindComponents<CanvasGroup>())
            if (group->Object().name == "Controls") return group->alpha();
        return -1;
    }
};

struct AtFrameRate : ControlsTest, testing::WithParamInterface<int> {
    AtFrameRate() { frameTime = 1.0 / GetParam(); }
};

} // namespace

INSTANTIATE_TEST_SUITE_P(ControlsTest, AtFrameRate, testing::Values(20, 240));

TEST_P(AtFrameRate, TheMouseTurnsTheViewInTheSameFrameAndWithoutDrift) {
    Enter();
    Play(0.1);
    for (int32_t i = 0; i < GetParam(); i++) {
        input.MouseMoveBy(Vector2{900, 300} / float(GetParam()));
        Step();
    }
    EXPECT_LT(Distance(Look(), Vector2{90, 30}), 0.02);
    Play(1);
    EXPECT_LT(Distance(Look(), Vector2{90, 30}), 0.02);
    input.MouseMoveBy({0, -5000});
    Step();
    EXPECT_LT(Distance(Look(), Vector2{90, -60}), 0.02);
}

TEST_P(AtFrameRate, AWalkAndADashGoEquallyFar) {
    Enter();
    Play(0.1);
    EXPECT_NEAR(WalkedBy({Letter('W')}, 1), 4.1, 0.2);
    EXPECT_NEAR(WalkedBy({Letter('W'), Key::Space}, 0.3), 5, 0.5);
}

// He runs and dashes into walls, corners, furniture and stairs, and after each leg must be able to get away.
TEST_P(AtFrameRate, TheHeroStaysOnTheFloorOfTheRoom) {
    for (const char* choices : {"map=map_test", "room=1,scenario=scenario_quiet,seed=3"}) {
        Enter(choices);
        SkipLevelUps();
        application.FindComponents<Gameplay::LevelExit>().at(0)->Object().activeSelf(false);
        SystemRandomGenerator random(GetParam());
        for (int32_t leg = 0; leg < (GetParam() > 100 ? 4 : 25); leg++) {
            input.MouseMoveBy({float(random.Next(3600)), 0});
            input.KeyDown(Letter('W'));
            Tap(Key::Space);
            const bool isLost = PlayUntil([] {
                const Vector3 feet = HeroPosition();
                const auto floor =
                    Physics::Linecast(feet + Vector3{0, 1, 0}, feet - Vector3{0, 3, 0}, Common::LayerConsts::MoveMask)
                        .collider;
                return feet.y < -0.01f || feet.y > 2 || !floor;
            }, 2.5);
            input.KeyUp(Letter('W'));
            ASSERT_FALSE(isLost) << choices << ", leg " << leg;
            EXPECT_GT(WalkedBy({Letter('S')}, 0.4) + WalkedBy({Letter('A')}, 0.2), 0.05) << choices << ", leg " << leg;
        }
    }
}

TEST_F(ControlsTest, EachDashTakesAChargeThatComesBack) {
    Enter();
    const auto charges = [] {
        for (const GameEntity skill : Room().game.GetGroup<AllOf<SkillComponent, ChargerComponent>>())
            return skill.Get<ChargerComponent>().currentCharges;
        return -1;
    };
    Play(0.1);
    const int32_t full = charges();
    Tap(Key::Space);
    EXPECT_EQ(charges(), full - 1);
    EXPECT_TRUE(PlayUntil([&] { return charges() == full; }, 20));
}

TEST_F(ControlsTest, TwoFingersWalkAndLookAndShowTheTouchControls) {
    Enter();
    Tap(Letter('Z'));
    EXPECT_EQ(TouchControlsOpacity(), 0);
    const Vector3 start = HeroPosition();
    input.TouchDown(1, {200, 200});
    input.TouchDown(2, {900, 400});
    Play(0.1);
    input.TouchMove(1, {200, 320});
    input.TouchMove(2, {1000, 400});
    Play(1);
    EXPECT_EQ(TouchControlsOpacity(), 1);
    EXPECT_GT(HeroPosition().z - start.z, 2.5);
    EXPECT_GT(Look().x, 10);

    input.TouchUp(1);
    input.TouchUp(2);
    Play(0.6);
    const Vector3 end = HeroPosition();
    Tap(Letter('Z'));
    EXPECT_LT(Distance(HeroPosition(), end), 0.001);
    EXPECT_EQ(TouchControlsOpacity(), 0);
}

TEST_F(ControlsTest, TheMouseStillTurnsTheViewAfterAWeaponWasShown) {
    Enter();
    application.LastingScene().Add(Copy(application.GetTemplates().Get("Views/Armory/WeaponPreview"))).Destroy();
    Play(0.1);
    input.MouseMoveBy({100, 0});
    Step();
    EXPECT_NEAR(Look().x, 10, 0.1);
}

TEST_F(ControlsTest, KeysAreNamedByThePlayersLayoutAndNotWhenHePlaysByTouch) {
    const auto isShown = [this](const char* text) {
        return std::ranges::any_of(
            application.FindComponents<Label>(), [=](const Label* label) { return label->text().Contains(text); });
    };
    Enter();
    Tap(Key::Escape);
    Play(0.5);
    EXPECT_TRUE(isShown("[W] [A] [S] [D] walk"));
    std::vector<String> caps;
    for (const char letter : std::string_view("QBCDEFGHIJKLMNOPARSTUVZXYW")) caps.push_back(std::string(1, letter));
    input.SetCaps(std::move(caps));
    Play(0.1);
    EXPECT_TRUE(isShown("[Z] [Q] [S] [D] walk"));
    EXPECT_TRUE(isShown("[A] uses your own skill"));

    input.TouchDown(1, {200, 200});
    Play(0.1);
    EXPECT_FALSE(isShown("["));
}

TEST_F(ControlsTest, TheErrorWindowFreesTheMouse) {
    Enter();
    Play(0.1);
    ASSERT_TRUE(input.mouseCaptured());
    game->GetRootScope().Resolve<Kvd::Ibo::IRootExceptionProcessor>()->ProcessException(
        std::make_exception_ptr(Exception("The lift is stuck.")));
    Play(0.1);
    EXPECT_FALSE(input.mouseCaptured());
}

TEST_F(ControlsTest, ADialogAndLosingFocusFreeTheMouse) {
    Enter();
    Play(0.1);
    EXPECT_TRUE(input.mouseCaptured());
    Tap(Key::Escape);
    EXPECT_FALSE(input.mouseCaptured());
    Play(1);
    Tap(Key::Escape);
    Play(1);
    EXPECT_TRUE(input.mouseCaptured());

    application.focused.value(false);
    Play(0.1);
    EXPECT_TRUE(Match().Has<PausedComponent>());
    EXPECT_FALSE(input.mouseCaptured());
}
