#include "App/RoomTest.h"
#include "Core/Characters.h"
#include "Core/Components/Cutscenes.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Skills.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hud/Tutorial/HUDTutorial.h"
#include "Render/Camera.h"
#include "Ui/CanvasGroup.h"

namespace {

struct TutorialMatchTest : RoomTest {
    void SetUp() override {
        Enter("region=tutorial,hero=survivor");
        Room().singleton.services().events.onTutorialCommonStepStarted = [this](auto, auto step) {
            steps.push_back(step);
        };
    }
    bool Reaches(Gameplay::GameplayTutorialCommonStep step) {
        return PlayUntil([&] { return !steps.empty() && steps.back() >= step; }, 60);
    }
    float OpacityOf(std::string_view hint) const {
        const auto* view = application.FindComponents<Gameplay::Tmp::HUD::HUDTutorial>(true).at(0);
        return view->Object().FindChild(hint)->GetComponent<CanvasGroup>()->alpha();
    }

    using enum Gameplay::GameplayTutorialCommonStep;
    std::vector<Gameplay::GameplayTutorialCommonStep> steps;
};

} // namespace

TEST_F(TutorialMatchTest, TheHintsLeadThroughEveryStep) {
    AddScriptedPlayer();
    ASSERT_TRUE(Reaches(TUTORIAL_GRENADE));
    EXPECT_EQ((Room().game.GetGroup<AllOf<EnemyComponent, CharacterComponent>, NoneOf<DeadComponent>>().Count()), 2);
    ASSERT_TRUE(PlayUntil([&] { return outcome->IsCompleted(); }));
    EXPECT_TRUE(outcome->Result().finishedAfterTutorial);
    EXPECT_EQ(
        steps, (std::vector{TUTORIAL_CAMERA, TUTORIAL_MOVEMENT_1, TUTORIAL_CUTSCENE_DASH, TUTORIAL_DASH, TUTORIAL_FIRE,
                   TUTORIAL_MOVEMENT_2, TUTORIAL_GRENADE, TUTORIAL_WEAPON, TUTORIAL_MAIN_TASK, TUTORIAL_MASTERY,
                   TUTORIAL_ABILITIES, TUTORIAL_MOVEMENT_3, TUTORIAL_CUTSCENE_FINAL, TUTORIAL_COMPLETE}));
}

TEST_F(TutorialMatchTest, TheFirstDashGoesWhereThePlayerWantsTo) {
    auto& player = AddScriptedPlayer();
    ASSERT_TRUE(Reaches(TUTORIAL_CUTSCENE_DASH));
    player.enabled(false);
    ASSERT_TRUE(Reaches(TUTORIAL_DASH));
    input.KeyDown(Letter('A'));
    Play(1);
    Tap(Key::Space);
    ASSERT_TRUE(Reaches(TUTORIAL_FIRE));
    EXPECT_LT(Hero().Get<DashComponent>().startDirection.x, -0.9f);
}

TEST_F(TutorialMatchTest, AGrenadeThrownStraightAheadAndTheKeyForTheWeaponAheadAreEnough) {
    auto& player = AddScriptedPlayer();
    ASSERT_TRUE(Reaches(TUTORIAL_GRENADE));
    player.enabled(false);
    Play(1);
    Tap(Letter('Q'));
    Play(4);
    ASSERT_EQ(steps.back(), TUTORIAL_WEAPON);
    const GameEntity weapon = Room().game.GetGroup<AllOf<WeaponDropComponent, TransformComponent>>().Single();
    const Vector3 view = Hero().Get<CameraComponent>().camera->Object().transform.rotation() * Vector3{0, 0, 1};
    EXPECT_NEAR(view.y, 0, 0.1f);
    Hero().Get<TransformComponent>().transform->transform.position(
        Gameplay::GetPosition(weapon) - Normalize(Vector3{view.x, 0, view.z}) * 2 + Vector3{0, 0.1f, 0});
    Play(0.3);
    Tap(Letter('E'));
    Play(1);
    EXPECT_GT(steps.back(), TUTORIAL_WEAPON);
}

TEST_F(TutorialMatchTest, TheGrenadeLessonWaitsForAThrowAndTheGunRests) {
    auto& player = AddScriptedPlayer();
    Room().singleton.services().events.onTutorialCommonStepStarted = [&](auto, auto step) {
        steps.push_back(step);
        if (step == TUTORIAL_GRENADE) player.enabled(false); // before the hint makes him throw
    };
    ASSERT_TRUE(Reaches(TUTORIAL_GRENADE));
    input.KeyDown(Letter('W')); // up to the gates
    Play(2);
    input.KeyUp(Letter('W'));
    Play(0.5);
    const GameGroup screens = Room().game.GetGroup<AllOf<EnemyComponent, CharacterComponent>, NoneOf<DeadComponent>>();
    Gameplay::IFirstPersonView& view = *Hero().Get<FirstPersonViewComponent>().firstPersonView;
    const Vector3 panel = Gameplay::GetPosition(*screens.begin()) + Vector3{0, 1.2f, 0};
    view.viewRotation(Quaternion::LookRotation(panel - view.viewPosition()));
    EXPECT_FALSE(PlayUntil([] { return Hero().Get<CommandInputComponent>().isFiring; }, 20));
    EXPECT_TRUE(Hero().Has<PlayerCameraRaycastHitComponent>());
    EXPECT_EQ(steps.back(), TUTORIAL_GRENADE);
    EXPECT_EQ(screens.Count(), 2);

    // He can do what the hint says even if he has thrown his grenades before.
    for (const GameEntity skill : Room().game.GetGroup<AllOf<ChargerComponent>>())
        skill.Get<ChargerComponent>().currentCharges = 0;
    Play(0.1);
    Tap(Letter('Q'));
    EXPECT_TRUE(Hero().Has<ProjectileClient1PThrowingComponent>());
}

TEST_F(TutorialMatchTest, WhoRunsPastTheFirstMarkerMeetsTheGuestAtADistance) {
    ASSERT_TRUE(Reaches(TUTORIAL_CAMERA));
    input.KeyDown(Letter('W'));
    Play(4);
    input.KeyUp(Letter('W'));
    Hero().Get<FirstPersonViewComponent>().firstPersonView->viewRotation(Quaternion::LookRotation({1, 0, 0}));
    ASSERT_TRUE(Reaches(TUTORIAL_DASH));
    for (const GameEntity guest : Room().game.GetGroup<AllOf<EnemyComponent, CharacterComponent>>())
        EXPECT_GT(Length(Gameplay::GetPosition(guest) - HeroPosition()), 5);
}

TEST_F(TutorialMatchTest, APlayerWhoDoesThingsEarlyIsNotTrapped) {
    auto& player = AddScriptedPlayer();
    ASSERT_TRUE(Reaches(TUTORIAL_CUTSCENE_DASH));
    player.enabled(false);
    ASSERT_TRUE(Reaches(TUTORIAL_DASH));
    // A grenade would wait in the air, and take the guest of the next step.
    Play(1);
    Tap(Letter('Q'));
    EXPECT_FALSE(Hero().Has<ProjectileClient1PThrowingComponent>());
    // He has spent his dashes, killed every bot there is, and pauses while time stands still.
    for (const GameEntity skill : Room().game.GetGroup<AllOf<ChargerComponent>>())
        skill.Get<ChargerComponent>().currentCharges = 0;
    for (const GameEntity bot : Room().game.GetGroup<AllOf<EnemyComponent, HealthComponent>>())
        bot.Get<HealthComponent>().health = 0;
    Play(1);
    Tap(Key::Escape);
    Play(0.5);
    EXPECT_TRUE(Shown().Contains("PauseWindow"));
    Tap(Key::Escape);
    Play(0.5);
    EXPECT_EQ(application.GetTime().scale, 0);

    player.enabled(true);
    EXPECT_TRUE(Reaches(TUTORIAL_COMPLETE));
}

TEST_F(TutorialMatchTest, TheFingerVanishesWhileThePlayerTouchesItsHalf) {
    ASSERT_TRUE(Reaches(TUTORIAL_CAMERA));
    Play(0.5);
    input.TouchDown(1, {200, 300});
    Play(0.3);
    EXPECT_EQ(OpacityOf("LookFinger"), 1);
    input.TouchDown(2, {900, 300});
    Play(0.1);
    EXPECT_GT(OpacityOf("LookFinger"), 0);
    Play(0.3);
    EXPECT_EQ(OpacityOf("LookFinger"), 0);
    EXPECT_EQ(OpacityOf("Look"), 1);
    input.TouchUp(2);
    Play(1.6);
    EXPECT_EQ(OpacityOf("LookFinger"), 1);
}
