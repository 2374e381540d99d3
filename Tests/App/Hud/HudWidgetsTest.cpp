#include "App/RoomTest.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Hud/Dialogs/ButtonSwitchViewModel.h"
#include "Hud/Elements/ActionButtonWithTapDuration.h"
#include "Hud/Elements/CanvasGroupSimpleAnimator.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/HitEffects.h"
#include "Hud/Weapons/EquippedWeaponFanfareView.h"
#include "Records/Weapons.h"
#include "Shell/Common/GameplayConditionVfxViewModel.h"
#include "Shell/Common/ViewUtility.h"

namespace {

struct HudWidgetsTest : RoomTest {
    SceneObject& object = application.LastingScene().Add("Widget");
};

TEST_F(HudWidgetsTest, TheFaderTakesItsIntroTimeAndThenCatchesPointers) {
    object.AddComponent<RectTransform>();
    const auto& group = object.AddComponent<CanvasGroup>();
    auto& fader = object.AddComponent<Gameplay::HUD::CanvasGroupSimpleAnimator>();
    fader.isControlsCanvasInteractability = true;
    fader.isViewEnabled(true);
    Play(0.2);
    EXPECT_NEAR(group.alpha(), 0.4f, 0.07f);
    EXPECT_FALSE(group.blocksPointer);
    Play(0.5);
    EXPECT_EQ(group.alpha(), 1);
    EXPECT_TRUE(group.blocksPointer);
}

TEST_F(HudWidgetsTest, ALongPressIsNoClick) {
    auto& button = object.AddComponent<Gameplay::HUD::ActionButtonWithTapDuration>();
    for (const double seconds : {0.2, 0.7}) {
        button.OnPointerDown({});
        Play(seconds);
        button.OnPointerUp({});
        const auto [isClicked, isLongTap] = button.GetWasPressed();
        EXPECT_EQ(isClicked, seconds < 0.5);
        EXPECT_EQ(isLongTap, seconds > 0.5);
    }
}

TEST_F(HudWidgetsTest, TheWeaponBannerShowsForAWhile) {
    Enter();
    const Ref<WeaponRef> weapon = *reference->GetAll<WeaponRef>().begin();
    CreateEvent<ShowEquippedWeaponFanfareEventComponent>(Room().events, weapon->id);
    Gameplay::ECS::Systems::EquippedWeaponFanfareSystem(Room()).Execute();
    const auto view = Room().hUD.GetUniqueEntity<HUDComponent>().Get<EquippedWeaponFanfareViewComponent>().view;
    EXPECT_TRUE(view->Visible());
    Play(2);
    EXPECT_FALSE(view->Visible());
}

TEST_F(HudWidgetsTest, TheMasteryBarFillsOneLevelAfterTheOther) {
    Enter();
    const auto bar = Room().hUD.GetUniqueEntity<HUDComponent>().Get<MasteryElementsComponent>().mastery;
    const auto& fill = dynamic_cast<Gameplay::HUD::HUDMastery&>(*bar).fill;
    bar->UpdateFromValue(2, 0.5f, 0);
    bar->UpdateFromValue(3, 0.25f, 1.2f);
    Play(0.4);
    EXPECT_NEAR(fill->GetRect().anchorMax().x, 0.75f, 0.05f);
    Play(0.6);
    EXPECT_NEAR(fill->GetRect().anchorMax().x, 0.125f, 0.05f);
}

TEST_F(HudWidgetsTest, TheMasteryBarIsSeenOnlyWhileItFills) {
    Enter();
    const auto mastery = Room().hUD.GetUniqueEntity<HUDComponent>().Get<MasteryElementsComponent>().mastery;
    const auto& bar = dynamic_cast<Gameplay::HUD::HUDMastery&>(*mastery);
    const auto isSeen = [&] { return bar.panel->Object().IsActive(); };
    EXPECT_FALSE(isSeen());
    Play(0.1);
    CreateEvent<GiveMasterToPlayerEventComponent>(Room().events, 1);
    Play(0.1);
    EXPECT_TRUE(isSeen());
    const float early = bar.fill->GetRect().anchorMax().x;
    Play(1);
    EXPECT_GT(bar.fill->GetRect().anchorMax().x, early);
    Play(1.2);
    EXPECT_FALSE(isSeen());
}

TEST_F(HudWidgetsTest, APuddleColoursThePictureForAMoment) {
    Enter();
    const Vector4 before = PostProcessVolume::Blend();
    Room().hUD.GetUniqueEntity<HUDComponent>().Get<BottomHitEffectComponent>().view->Play("AcidPuddle");
    EXPECT_NE(PostProcessVolume::Blend(), before);
    Play(1);
    EXPECT_EQ(PostProcessVolume::Blend(), before);
}

TEST_F(HudWidgetsTest, APointOfTheWorldSurvivesTheWayToTheCanvasAndBack) {
    using namespace Kvd::Ibo::UI::Game::ViewUtility;
    const Camera& camera = object.AddComponent<Camera>();
    const auto onCanvas = GameToUIPos(camera, {1, 2, 8});
    ASSERT_TRUE(onCanvas);
    EXPECT_LT(Distance(UIToGamePos(camera, *onCanvas, 8), Vector3{1, 2, 8}), 0.01f);
    EXPECT_FALSE(GameToUIPos(camera, {0, 0, -1}));
}

TEST(GameplayConditionVfxViewModelTest, NumbersItsMarkers) {
    EXPECT_EQ(Kvd::Fyr::UI::Game::GameplayConditionVfxViewModel(2, "").FormatEndMarker("End{0}"), "End2");
}

TEST(ButtonSwitchViewModelTest, InvertsItsSource) {
    const ReactiveProperty<bool> source(false);
    const Gameplay::ButtonSwitchViewModel button(source);
    button.switchButton.Execute();
    EXPECT_TRUE(source.value());
}

} // namespace
