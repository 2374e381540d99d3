#include "App/RoomTest.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Combat/Weapons/Ammo.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchState.h"
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "Json/JSONCodec.h"
#include "Records/Abilities.h"
#include "Records/Bots.h"
#include "Records/Drops.h"
#include "Records/Modifiers.h"
#include "Reference/EntityRefConverter.h"
#include "Rooms/Level/LevelExit.h"
#include "Ui/Label.h"

// What counts on while something lies over a match, or while the hero is down.
namespace {

struct InterruptionsTest : RoomTest {
    static float& Health() { return Hero().Get<HealthComponent>().health; }
    static bool IsPaused() { return Match().Has<PausedComponent>(); }
    bool IsOffered() { return Shown().Contains("ReviveScreen"); }
    void Fall() {
        Health() = 0;
        ASSERT_TRUE(PlayUntil([this] { return IsOffered(); }, 10));
        Play(0.8); // it comes unasked, and takes no press at first
    }
    // A chest throws its things one after the other: until then, an event waits.
    static constexpr float Never = 1e6f;
    void Drop(Ref<DropItemRef> item, Vector3 position, float time = 0) {
        CreateDelayedEvent<DropItemEventComponent>(
            Room().events, time, Hero().Get<EntityIdComponent>().id, item, 1, position, Vector3{});
    }
    void GetUp() {
        ClickOn("Common");
        ASSERT_TRUE(PlayUntil([] { return Health() > 0 && !Hero().Has<PlayerDeathReviveProcessComponent>(); }, 10));
    }
    void ClosePause() {
        ASSERT_TRUE(Shown().Contains("PauseWindow")) << Shown().View();
        Tap(Key::Escape);
        ASSERT_TRUE(PlayUntil([] { return !IsPaused(); }, 3));
    }
};

} // namespace

TEST_F(InterruptionsTest, AMatchThatLoadedBehindAnotherWindowBeginsPaused) {
    Launch("room=1");
    application.focused.value(false);
    ASSERT_TRUE(PlayUntil(IsInRoom));
    Play(1);
    EXPECT_TRUE(IsPaused());
    const auto isFilled = [](const Label* label) { return label->text() == "200/200"; };
    EXPECT_TRUE(std::ranges::any_of(application.FindComponents<Label>(), isFilled)) << "The HUD is empty.";
    application.focused.value(true);
    ClosePause();
}

// What has paused the match lasts a moment longer than the press that ends it.
TEST_F(InterruptionsTest, WhoLeavesAsAPauseEndsFindsTheMatchPausedOnce) {
    Enter("room=1");
    Run().totalMastery = 0;
    const std::pair<const char*, std::function<void()>> pauses[] = {{"ability",
                                                                        [this] {
        CreateShowSelectAbilityDialogEventEntity(Room().events);
        ASSERT_TRUE(PlayUntil([this] { return Shown().Contains("SelectAbility"); }, 5));
        Play(1);
        Tap(Digit(1));
    }},
        {"pause", [this] { Tap(Key::Escape), Play(1), Tap(Key::Escape); }}, {"revive", [this] {
        Fall();
        ClickOn("Common");
    }}};
    for (const auto& [name, end] : pauses)
        for (const double moment : {0., 0.2, 0.5, 1., 3.}) {
            SCOPED_TRACE(Format("{0} {1}", name, moment).View());
            end();
            Play(moment);
            for (const bool hasFocus : {false, true, false}) application.focused.value(hasFocus);
            Play(3);
            EXPECT_TRUE(IsPaused());
            EXPECT_TRUE(Shown().EndsWith("PauseWindowViewModel")) << Shown().View();
            Tap(Key::Escape); // as on a desktop that never reports the focus back
            Play(3);
            EXPECT_FALSE(IsPaused()) << Shown().View();
            application.focused.value(true);
        }
}

TEST_F(InterruptionsTest, APauseHoldsTheOfferOfARevive) {
    Enter("room=1");
    Room().game.Set<MissionTimerComponent>(3.f);
    Fall();
    for (const auto& interrupt : std::vector<std::function<void()>>{
             [this] { Tap(Key::Escape); }, [this] { application.focused.value(false); }}) {
        interrupt();
        Play(20);
        application.focused.value(true);
        ClosePause();
        ASSERT_TRUE(IsOffered());
    }
    Play(5);
    GetUp();
    EXPECT_GT(Room().game.Get<MissionTimerComponent>().time, 1);
    EXPECT_TRUE(PlayUntil([this] { return outcome->IsCompleted(); }, 5));
}

// He falls while he fires, burns whoever is near, and has thrown a grenade.
TEST_F(InterruptionsTest, NothingIsSpentFiredOrCountedWhileARevivalIsOnOffer) {
    Launch("map=map_test,weapon=mac10,hero=survivor");
    Run().ReplaceAbilityLevel(reference->Get<AbilityRef>(EntityRefId("ability_central_heating"))->levels[0]);
    ASSERT_TRUE(PlayUntil(IsInRoom));
    const auto rounds = [] { return GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().ammo; };
    Kvd::JSON::JSONCodec codec({.converters = {std::make_shared<Kvd::JSON::EntityRefConverter>(reference)}});
    for (int32_t fall = 0; fall < 2; fall++) {
        for (const Vector3 offset : {Vector3{0, 0.2f, 6}, Vector3{1.5f, 0.2f, 1.5f}}) {
            const GameEntity guest = Gameplay::SpawnBot(
                Room(), {.botAssemblyRef = reference->Get<BotAssemblyRef>(EntityRefId("mob_simpletank")),
                            .spawnPosition = HeroPosition() + offset,
                            .spawnScale = 1});
            guest.Replace<HealthComponent>(1e5f, 1e5f, 1e5f);
            guest.Set<BotMindDisabledComponent>(true);
        }
        const auto describe = [&] {
            std::vector<float> values{float(rounds())};
            for (const GameEntity each : Room().game.GetGroup<AllOf<TransformComponent>>())
                values.push_back(Gameplay::GetPosition(each).x + Gameplay::GetPosition(each).z);
            for (const GameEntity each : Room().game.GetGroup<AllOf<HealthComponent>>())
                values.push_back(each.Get<HealthComponent>().health);
            for (const GameEntity skill : Room().game.GetGroup<AllOf<ChargerComponent>>()) {
                const auto& charger = skill.Get<ChargerComponent>();
                values.insert(values.end(), {float(charger.currentCharges), charger.chargePassed});
            }
            return values;
        };
        Play(1);
        ASSERT_LT(rounds(), GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().clipSize);
        Tap(Letter('Q'));
        Play(0.5);
        Health() = 0;
        Play(0.1);
        const int32_t remaining = rounds();
        for (const Key key : {Letter('Q'), Letter('R')})
            if (fall > 0) Tap(key);
        ASSERT_TRUE(PlayUntil([this] { return IsOffered(); }, 10));
        Play(0.1);
        EXPECT_EQ(rounds(), remaining);
        const auto before = describe();
        const std::string counted = codec.Encode<GameplayState>(Run());
        Play(4);
        Tap(Key::Escape);
        Play(4);
        ClosePause();
        Play(2);
        EXPECT_EQ(describe(), before);
        EXPECT_EQ(codec.Encode<GameplayState>(Run()), counted);
        GetUp();
    }
}

TEST_F(InterruptionsTest, AClearedRoomWaitsForTheFallenHero) {
    Enter("room=1");
    Run().totalMastery = 0;
    WinFight();
    Fall();
    Play(5);
    EXPECT_TRUE(IsOffered());
    EXPECT_FALSE(Match().Has<ScenarioCompletedComponent>());
    GetUp();
    ASSERT_TRUE(PlayUntil([this] { return Shown().Contains("SelectAbility"); }, 10))
        << Shown().View() << IsPaused() << Match().Has<ScenarioCompletedComponent>() << Run().totalMastery;
    Play(1);
    Tap(Digit(1));
    LevelExit& exit = *Match().Get<LevelDataComponent>().levelExit;
    ASSERT_TRUE(PlayUntil([&] { return exit.isOpen(); }, 10));

    Fall();
    exit.ProcessExit();
    EXPECT_FALSE(Match().Has<MatchEndRequestedComponent>());
    GetUp();
    exit.ProcessExit();
    EXPECT_TRUE(Match().Has<MatchEndRequestedComponent>());
}

TEST_F(InterruptionsTest, AMedKitWaitsForTheFallenHero) {
    Enter("room=1,scenario=scenario_quiet");
    Drop(reference->GetAll<MedKitItemRef>()[0], HeroPosition());
    Fall();
    Play(3);
    EXPECT_EQ(Health(), 0);
    GetUp();
    const float revived = Health();
    EXPECT_TRUE(PlayUntil([&] { return Health() > revived; }, 3));
}

TEST_F(InterruptionsTest, AWeaponTakenInTheMomentOfTheFallIsNotLost) {
    Enter("room=1,scenario=scenario_quiet");
    const auto item = reference->Get<WeaponVariantDropItemRef>(EntityRefId("drop_mac10_2"));
    Drop(item, HeroPosition() + Vector3{0, 0, 2});
    const auto drops = Room().game.GetGroup<AllOf<WeaponDropComponent>>();
    ASSERT_TRUE(PlayUntil([&] { return !drops.IsEmpty(); }, 3));
    Health() = 0;
    Step();
    TryToTakeWeaponDrop(Room(), drops.Single());
    Fall();
    GetUp();
    Play(0.2);
    EXPECT_TRUE(std::ranges::count(GetEquippedWeaponRefs(Room().game, Hero()), item->weaponRef));
}

TEST_F(InterruptionsTest, ABadlyHurtHeroEntersTheNextRoomAsHeLeft) {
    Launch("room=1,scenario=scenario_quiet");
    Run().ReplaceAbilityLevel(reference->Get<AbilityRef>(EntityRefId("ability_vigour"))->levels[0]);
    ASSERT_TRUE(PlayUntil(IsInRoom));
    Play(0.2);
    const float maxHealth = Hero().Get<HealthComponent>().maxHealth;
    ASSERT_GT(maxHealth, Hero().Get<HealthComponent>().baseMaxHealth + 10);
    Health() = 10;
    RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([this] { return Run().roomIndex == 1 && IsInRoom(); }));
    Play(0.2);
    EXPECT_FLOAT_EQ(Health(), 10);
    EXPECT_FLOAT_EQ(Hero().Get<HealthComponent>().maxHealth, maxHealth);
}

TEST_F(InterruptionsTest, WhoHurriesLosesNoMedKitOfAWonRoom) {
    for (const float time : {0.f, Never}) {
        SCOPED_TRACE(time);
        Enter("room=1,scenario=scenario_quiet,weapon=shotgun");
        SkipLevelUps();
        const LevelExit& exit = *Match().Get<LevelDataComponent>().levelExit;
        ASSERT_TRUE(PlayUntil([&] { return exit.isOpen(); }, 10));
        const auto stock = [] { return GetAmmoState(Hero(), GetCurrentWeapon(Room().game, Hero())); };
        const Ref<AmmoRef> ammo = stock()->ammoRef;
        Health() = 10;
        stock()->amount = 0;
        static ModifierRef twice;
        twice.triggerEffectType = TriggerEffectType::Permanent;
        twice.buffType = BuffType::HealChange;
        twice.buffParam1 = 100;
        CreateModifierEntity(Room().modifiers, &twice, Hero());
        const auto kit = reference->GetAll<MedKitItemRef>()[0];
        const float heal = Hero().Get<HealthComponent>().maxHealth * kit->medicineEffectStrength / 100;
        Drop(kit, HeroPosition() + Vector3{0, 0, 15}, time);
        for (const Ref<AmmoDropItemRef> item : reference->GetAll<AmmoDropItemRef>())
            if (item->ammoRef == ammo) Drop(item, HeroPosition() + Vector3{0, 0, 15}, time);
        Play(0.2);
        EXPECT_EQ(Health(), 10);
        RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        ASSERT_TRUE(PlayUntil([this] { return Run().roomIndex == 1 && IsInRoom(); }));
        EXPECT_NEAR(Health(), 10 + 2 * heal, 1);
        EXPECT_GT(*stock()->amount, 0);
    }
}

TEST_F(InterruptionsTest, AnAbilityEarnedAtTheDoorIsOfferedInTheNextRoom) {
    static MasteryDropItemRef star;
    star.masteryAmount = 100'000;
    const auto take = [] { CreateEvent<GiveMasterToPlayerEventComponent>(Room().events, 100'000); };
    const std::function<void()> ways[] = {take, [&] { take(), Play(0.1); }, [&] { Drop(&star, {}, Never); }};
    for (const auto& earn : ways) {
        Enter("room=1,scenario=scenario_quiet");
        Run().totalMastery = 0;
        earn();
        RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        ASSERT_TRUE(PlayUntil([this] { return Run().roomIndex == 1 && IsInRoom(); }));
        EXPECT_TRUE(PlayUntil([this] { return Shown().Contains("SelectAbility"); }, 5)) << &earn - ways;
    }
}

TEST_F(InterruptionsTest, WhoReachesTheDoorAsAChoiceOpensStillChooses) {
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    const LevelExit& exit = *Match().Get<LevelDataComponent>().levelExit;
    ASSERT_TRUE(PlayUntil([&] { return exit.isOpen(); }, 10));
    CreateShowSelectAbilityDialogEventEntity(Room().events);
    Step();
    Hero().Get<TransformComponent>().transform->transform.position(exit.exitPointTransform()->transform.position());
    Play(1);
    EXPECT_TRUE(Shown().Contains("SelectAbility")) << Shown().View();
}

TEST_F(InterruptionsTest, ARareBookTakenAtTheDoorStillOffersRareAbilities) {
    const Ref<AbilitiesDropItemRef> book = reference->GetAll<AbilitiesDropItemRef>()[0];
    const std::function<void()> places[] = {[&] { Drop(book, {}, Never); }, // in a chest, in the air, in his hands
        [&] { Drop(book, HeroPosition() + Vector3{0, 0, 5}), Play(0.1); }, [&] {
        CreateShowSelectAbilityDialogEventEntity(
            Room().events, std::make_shared<SelectAbilityDialogParameters>(
                               SelectAbilityDialogParameters{.abilityTagRef = book->abilityTagRef}));
    }};
    for (const auto& put : places) {
        SCOPED_TRACE(&put - places);
        Enter("room=1,scenario=scenario_quiet");
        Run().totalMastery = 0;
        put();
        RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        ASSERT_TRUE(PlayUntil([this] { return Run().roomIndex == 1 && IsInRoom(); }));
        ASSERT_TRUE(PlayUntil([this] { return Shown().Contains("SelectAbility"); }, 5));
        int32_t cards = 0;
        for (const auto& open : Root().dialogs())
            if (const auto* choice = dynamic_cast<const SelectAbilityDialogViewModel*>(open->dialog.get()))
                for (const auto& card : *choice->abilities) {
                    EXPECT_TRUE(card->abilityLevelRef->tags.Contains(book->abilityTagRef));
                    cards++;
                }
        EXPECT_GT(cards, 0);
    }
}
