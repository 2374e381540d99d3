#include "App/Bots/BotsTest.h"
#include "App/Hud/CampaignHudTest.h"
#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/RoomEvents.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/ServiceLocator.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "Hud/Dialogs/StageCaptionViewModel.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/BossHUD.h"
#include "Hud/Feedback/DamageLabelsView.h"
#include "Hud/GameplayWindowProvider.h"
#include "Hud/Statistics/PlayerDamageStatistics.h"
#include "Hud/Weapons/HUDWeaponButtons.h"
#include "Records/Abilities.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Ui/Layout.h"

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
    Hero().Get<HealthComponent>().health = 0;
    Step();
    EXPECT_EQ(Hud().Get<HpElementsComponent>().label->text(), "0/125");
    Hero().Set<DeadComponent>(true);
    Step();
    EXPECT_EQ(Hud().Get<HpElementsComponent>().label->text(), "");
}

TEST_F(HudTest, DamageNumbersDontLieOnEachOther) {
    Enter();
    DamageLabelsView& view = *Hud().Get<GameplayDamageLabelsComponent>().view;
    const Transform& eyes = Hero().Get<CameraComponent>().camera->Object().transform;
    for (int32_t i = 0; i < 30; i++) {
        view.SetDamage(17, eyes.position() + eyes.rotation() * Vector3{0, 0, 6}, i % 5 == 0);
        Step();
    }
    std::vector<std::pair<Vector3, Vector2>> shown; // places and sizes
    for (const Label* number : view.Object().GetComponentsInChildren<Label>()) {
        const float scale = number->Object().transform.LocalToWorld().Column(0).x;
        shown.emplace_back(number->Object().transform.position(),
            Vector2{number->GetLayoutSize(Axis::Horizontal).Wanted(), number->fontSize() * 0.7f} * scale);
    }
    EXPECT_GT(shown.size(), 10);
    for (const auto& [place, size] : shown)
        for (const auto& [other, otherSize] : shown)
            EXPECT_TRUE(&place == &other || std::abs(place.x - other.x) * 2 >= size.x + otherSize.x ||
                        std::abs(place.y - other.y) * 2 >= size.y + otherSize.y)
                << place.x << ' ' << place.y << " and " << other.x << ' ' << other.y;
}

TEST_F(HudTest, AHudThatComesBackTellsOfNoHitsFromBefore) {
    Enter();
    DamageLabelsView& numbers = *Hud().Get<GameplayDamageLabelsComponent>().view;
    auto& word = *Hud().Get<DamageTypeLabelComponent>().label;
    const Transform& eyes = Hero().Get<CameraComponent>().camera->Object().transform;
    numbers.SetDamage(17, eyes.position() + eyes.rotation() * Vector3{0, 0, 6}, false);
    word.SetText("Headshot");
    Step();
    for (const bool isShown : {false, true}) Hud().Get<GameObjectComponent>().go->activeSelf(isShown);
    EXPECT_TRUE(numbers.Object().GetComponentsInChildren<Label>().empty());
    EXPECT_FALSE(word.fade->IsPlaying());
}

TEST_F(HudTest, TheNoticeOfFullAmmunitionFadesWhileTheAmmunitionStays) {
    Enter();
    for (AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates)
        if (stock.amount) stock.amount = stock.maxAmount;
    const EventsEntity drop = Room().events.CreateEntity();
    drop.Add<DropItemEventComponent>(Hero().Get<EntityIdComponent>().id,
        reference->Get<DropItemRef>(EntityRefId("drop_ammo_light")), 1, HeroPosition(), Vector3());
    Step();
    drop.Destroy();
    const SceneObject& notice = application.FindComponents<Gameplay::HUD::HUDAmmoFull>(true).at(0)->Object();
    EXPECT_TRUE(PlayUntil([&] { return notice.IsActive(); }, 5));
    Play(1.5);
    EXPECT_FALSE(notice.IsActive());
    EXPECT_FALSE(Room().game.GetGroup<AllOf<AmmoDropComponent>>().IsEmpty());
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

TEST_F(HudTest, EachChoiceKnowsTheLastOneAndTheHudStaysAwayBetweenThem) {
    Enter("room=1");
    OfferAbility();
    OfferAbility();
    Step();
    const Ref<AbilityLevelRef> menu = reference->Get<AbilityRef>(EntityRefId("ability_tasting_menu"))->levels[0];
    Gameplay::AddAbilityLevel(Room(), menu); // it opens two more choices, and isn't offered again
    const SceneObject& health = Hud().Get<HpElementsComponent>().label->Object();
    for (int32_t choice = 0; choice < 4; choice++) {
        Play(1);
        EXPECT_FALSE(health.IsActive());
        EXPECT_EQ(Run().modifiersUsage.Count(), choice == 0 ? 0 : 2);
        Tap(Digit(1));
        EXPECT_EQ(PlayUntil([&] { return health.IsActive() || input.mouseCaptured(); }, 2), choice == 3);
    }
    EXPECT_EQ(Run().ChosenAbilitiesLevels().Count(), 4);
}

TEST_F(HudTest, NoCardsAreDealtBehindTheLoadingScreen) {
    Enter("room=3");
    RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([this] { return Shown().Contains("SelectAbility"); }))
        << "the next room begins with a choice";
    EXPECT_FALSE(Shown().Contains("Loading")) << Shown().View();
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

TEST_F(HudTest, TheMatchStaysPausedWhenThePauseWindowClosesBeforeTheChoice) {
    Enter();
    Room().singleton.services().windowProvider->ShowPauseWindow(GameplayType::Campaign);
    OfferAbility();
    Play(1);
    for (const auto& dialog : Root().dialogs())
        if (dialog->type.name == "PauseWindowViewModel")
            std::dynamic_pointer_cast<Ibo::UI::ICloseableNoRxViewModel>(dialog->dialog)->Close();
    Play(1);
    EXPECT_TRUE(IsPaused());
}

TEST_F(HudTest, TheChoiceKeepsThePauseWhenTheSubscriptionWindowOverItCloses) {
    Enter("room=1");
    CreateEvent<ShowSubscriptionGarageSlotDialogEventComponent>(Room().events);
    OfferAbility();
    Play(1);
    AddScriptedPlayer().answers = {"Subscribe"};
    ASSERT_TRUE(PlayUntil([&] { return !Shown().Contains("GenericWindow"); }, 3)) << Shown().View();
    Play(0.2);
    EXPECT_EQ(GetSubscriptionState(Room().singleton), ISubscriptionInteractor::State::Active);
    EXPECT_TRUE(IsPaused());
    EXPECT_TRUE(PlayUntil([] { return !IsPaused(); }, 5));
    EXPECT_EQ(Run().ChosenAbilitiesLevels().Count(), 1);
}

TEST_F(HudTest, ThreeFingersWalkTurnAndPauseAtOnce) {
    Enter();
    Play(2.5);
    const Vector3 start = HeroPosition();
    const auto yaw = [] { return Hero().Get<TransformComponent>().transform->transform.rotation().EulerAngles().y; };
    const float startYaw = yaw();
    input.TouchDown(1, {160, 160});
    input.TouchDown(2, {800, 400});
    for (int32_t i = 1; i <= 20; i++) {
        Step();
        input.TouchMove(1, {160, 160 + 6.f * i});
        input.TouchMove(2, {800 + 6.f * i, 400});
    }
    EXPECT_GT(Distance(HeroPosition(), start), 0.5f);
    EXPECT_GT(std::abs(yaw() - startYaw), 3);
    input.TouchDown(3, {46, 674});
    EXPECT_TRUE(PlayUntil(IsPaused, 1));
}

TEST_F(HudTest, AnArrowPointsToTheWayOutWhileItIsOutOfView) {
    Enter("room=1");
    SkipLevelUps();
    WinFight();
    Play(3);
    const auto& arrow = *Hud().Get<HudRootsComponent>().hudRoots->wayArrow;
    const auto side = [&] {
        return arrow.IsActive() ? arrow.Object().GetComponent<RectTransform>()->anchorMin().x : -1;
    };
    std::set<float> sides;
    for (int32_t i = 0; i < 36; i++) {
        input.MouseMoveBy({100, 0});
        Step();
        sides.insert(side());
    }
    EXPECT_EQ(sides, (std::set<float>{-1, 0, 1}));
}

// Records when the mesh or the layout of its object is rebuilt.
struct RebuildRecorder final : Component, IMeshEffect, ILayoutSelfController {
    void SetLayout(Axis) override { rebuilt.push_back(std::string(Object().Path().View())); }
    void ModifyMesh(GraphicMesh&) override { rebuilt.push_back(std::string(Object().Path().View())); }
    static inline std::vector<std::string> rebuilt;
};

TEST_F(HudTest, AFrameWithoutChangesRebuildsNothing) {
    Enter();
    Play(3);
    for (RectTransform* rect : Hud().Get<GameObjectComponent>().go->GetComponentsInChildren<RectTransform>(true))
        rect->Object().AddComponent<RebuildRecorder>();
    Play(0.2);
    RebuildRecorder::rebuilt.clear();
    Play(0.2);
    EXPECT_EQ(RebuildRecorder::rebuilt, std::vector<std::string>());
    Hero().Get<HealthComponent>().health--;
    Play(0.2);
    EXPECT_FALSE(RebuildRecorder::rebuilt.empty());
}

TEST_F(HudTest, TheDamagePanelSumsThePlayersHitsBySource) {
    Enter("room=1");
    SceneObject& object = application.LastingScene().Add("Panel");
    object.AddComponent<RectTransform>();
    auto& panel = object.AddComponent<Gameplay::PlayerDamageStatistics>();
    panel.text = &object.AddComponent<Label>();
    panel.AddData(0, {}, 100);
    EXPECT_EQ(panel.text->text(), "-unknown-: 100, 100%, 0.00\nTotal: 100. DPS: 0.00, Time: 0.00");
    panel.AddData(8, "gun", 300);
    EXPECT_EQ(
        panel.text->text(), "gun: 300, 75%, 37.50\n-unknown-: 100, 25%, 12.50\nTotal: 400. DPS: 50.00, Time: 8.00");
    panel.ExportCSVTotalToClipboard();
    EXPECT_TRUE(input.clipboard().Contains("\n\"gun\",\"300\",\"75\",\"37,5\"\n"));

    panel.Reset();
    Match().Replace<StatsInfoComponent>(StatsInfoComponent{.playerDamageStatistics = &panel});
    Match().Replace<PlayerDamageStatisticsDataComponent>(-1.f);
    AddScriptedPlayer();
    EXPECT_TRUE(PlayUntil([&] { return !panel.text->text().StartsWith("Total"); }, 30));
}

TEST_F(BotsTest, ABossTakesTheBarOfADeadOneWhenNoneIsFree) {
    const auto getBars = []() -> const BossHpElementsComponent& {
        return Room().hUD.GetUniqueEntity<HUDComponent>().Get<BossHpElementsComponent>();
    };
    for (int32_t i = 0; i <= getBars().bossHUDContainers.Count(); i++) {
        const GameEntity boss = Spawn("boss_number_one");
        Step();
        const auto& bars = getBars();
        const auto bar = std::ranges::find(bars.elementsData, boss.Get<EntityIdComponent>().id,
            &BossHpElementsComponent::ElementData::bossCharacterId);
        ASSERT_NE(bar, bars.elementsData.end()) << i;
        EXPECT_TRUE(bars.bossHUDContainers[bar->containerIndex]->bossContainers[bar->index]->Object().activeSelf());
        Kill(boss);
        Play(0.2);
    }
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

TEST_F(CampaignHudTest, AnAdvertRerollsEachOfferOnce) {
    EnterRun();
    EXPECT_EQ(Room().singleton.runData().availableMasterLevelsForAllAbilities.Count(), 1);
    for (const int32_t times : {1, 2, 3}) {
        CreateEvent<ShowSelectAbilityDialogEventComponent>(Room().events, SelectAbilityDialogParameters::Default);
        Play(1);
        PressRepeatedly("Reroll");
        FinishAdvert();
        Play(12); // the next advert loads
        EXPECT_EQ(Room().singleton.runData().rerollAbilitiesTimes, times);
        Tap(Digit(1));
        EXPECT_TRUE(PlayUntil([] { return !Match().Has<PausedComponent>(); }, 3));
    }
}

TEST_F(HudTest, TheLastRoomClearsAFloorOfTheLift) {
    using namespace Kvd::Ibo::UI::Root;
    for (const auto& [room, caption] :
        {std::pair("1", &TypeOf<StageClearedViewModel>()), {"2", &TypeOf<FloorClearedViewModel>()}}) {
        Enter(Format("region=id_service_sector_1_1_regionRef,room={0}", room));
        // The choice of an ability would take the caption's place.
        EXPECT_EQ(Run().CalculateMasteryForRoomCompletion() == 0, caption == &TypeOf<FloorClearedViewModel>());
        CreateEvent<StageClearedEventComponent>(Room().events);
        const auto root = Room().singleton.services().Resolve<IRootViewModel>();
        EXPECT_TRUE(PlayUntil([&] { return RootViewModelExtensions::IsAnyDialogExists(*root, {caption}); }, 2)) << room;
    }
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
