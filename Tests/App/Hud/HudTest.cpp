#include "App/RoomTest.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Events/RoomEvents.h"
#include "Core/ServiceLocator.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/DamageLabelsView.h"
#include "Hud/GameplayWindowProvider.h"

namespace {

struct HudTest : RoomTest {
    static HUDEntity Hud() { return Room().hUD.GetUniqueEntity<HUDComponent>(); }
    static bool IsPaused() { return Match().Has<PausedComponent>(); }
    static void OfferAbility() {
        CreateEvent<ShowSelectAbilityDialogEventComponent>(Room().events, SelectAbilityDialogParameters::Default);
    }
};

TEST_F(HudTest, TheHealthCounterFollowsHealthAndItsMaximum) {
    Enter();
    Hero().Get<HealthComponent>() = {49.2f, 100, 100};
    Step();
    EXPECT_EQ(Hud().Get<HpElementsComponent>().label->text(), "50/100");
    EXPECT_FLOAT_EQ(Hud().Get<HpElementsComponent>().slider->value(), 0.5f);
    Hero().Get<HealthComponent>().maxHealth = 125;
    Step();
    EXPECT_EQ(Hud().Get<HpElementsComponent>().label->text(), "50/125");
}

TEST_F(HudTest, ANumberKeyChoosesOneAbilityHoweverOftenItIsPressed) {
    Enter("room=1");
    OfferAbility();
    Step();
    Tap(Digit(1));
    Play(1);
    ASSERT_TRUE(IsPaused()) << "a press in the first moment must not choose";
    for (const int32_t digit : {1, 1, 2}) Tap(Digit(digit));
    EXPECT_TRUE(PlayUntil([] { return !IsPaused(); }, 3));
    EXPECT_EQ(Run().ChosenAbilitiesLevels().Count(), 1);
}

TEST_F(HudTest, TheMatchRunsOnlyWhenBothTheChoiceAndThePauseWindowAreClosed) {
    Enter("room=1");
    OfferAbility();
    Room().singleton.services().windowProvider->ShowPauseWindow(GameplayType::Campaign);
    Play(1);
    Tap(Digit(2));
    Play(2);
    EXPECT_EQ(Run().ChosenAbilitiesLevels().Count(), 1);
    EXPECT_TRUE(IsPaused());
    Tap(Key::Escape);
    EXPECT_TRUE(PlayUntil([] { return !IsPaused(); }, 3));
}

TEST_F(HudTest, TheReviveScreenAnswersOnce) {
    Enter();
    ReviveCommonViewModel screen(Room(), nullptr);
    screen.UseCommonRevive();
    screen.UseCommonRevive();
    screen.UseSuperRevive();
    screen.Finish();
    EXPECT_EQ(Room().events.GetGroup<AllOf<ProcessReviveEventComponent>>().Count(), 1);
    EXPECT_TRUE(Room().events.GetGroup<AllOf<PlayerReviveCancelledEventComponent>>().IsEmpty());
}

TEST_F(HudTest, AFightIsRecordedForTheResultOfTheRun) {
    Enter("room=1");
    AddScriptedPlayer();
    ASSERT_TRUE(PlayUntil([&] { return Run().enemyKillInfos.Count() > 0; }, 30));
    const auto& stats = *Match().Get<AnalyticGameplayStatsComponent>().stats;
    EXPECT_GT(stats.duration, 0);
    EXPECT_GT(stats.damageDoneBySource.Count(), 0);
}

TEST(DamageLabelsTest, RoundsHalvesToEvenAndNeverHidesDamage) {
    for (const auto& [damage, shown] : {std::pair(0.f, 0), {0.3f, 1}, {0.5f, 1}, {1.5f, 2}, {2.5f, 2}, {-0.3f, 0}})
        EXPECT_EQ(DamageLabelsView::Round(damage), shown) << damage;
}

} // namespace
