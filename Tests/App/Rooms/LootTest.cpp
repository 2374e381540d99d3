#include "App/RoomTest.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Combat/Weapons/Ammo.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchState.h"
#include "Hud/WeaponDrops/WeaponDropViewModel.h"
#include "Records/Abilities.h"
#include "Records/Bots.h"
#include "Records/Challenges.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Hazards.h"
#include "Rooms/Hazards/ExplosiveBarrelView.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"
#include "Ui/Label.h"

namespace {

using namespace Gameplay;

struct LootTest : RoomTest {
    template<class Component> static GameGroup All() { return Room().game.GetGroup<AllOf<Component>>(); }

    static GameEntity FindWeapon(DropItemTakeType type) {
        for (const GameEntity drop : All<WeaponDropComponent>())
            if (GetDroppedWeaponData(drop).takeType == type) return drop;
        throw InvalidOperationException("There is no such weapon.");
    }
    // Without a stand, one that lies around.
    static GameEntity FindWeapon(const SceneObject* stand) {
        for (const GameEntity drop : All<WeaponDropComponent>())
            if (GetDroppedWeaponData(drop).dropPointTransform.Get() == stand) return drop;
        throw InvalidOperationException("There is no weapon.");
    }
    // Throws a weapon before the hero's feet.
    void DropWeapon(const char* id) {
        const EventsEntity event = CreateDelayedEvent(Room().events, Room().game.Get<TimeComponent>().time + 0.1f);
        event.Add<DropItemEventComponent>(Hero().Get<EntityIdComponent>().id,
            reference->Get<WeaponVariantDropItemRef>(EntityRefId(id)), 1, GetPosition(Hero()) + Vector3{0, 1, 1},
            Vector3{});
        Play(2);
    }
    void TakeWeapon(GameEntity drop) {
        GoTo(drop);
        Tap(Letter('E'));
        Play(2);
    }
    void GoTo(GameEntity thing, Vector3 offset = {}) {
        Hero().Get<TransformComponent>().transform->transform.position(GetPosition(thing) + offset);
        Play(0.7);
    }
};

TEST_F(LootTest, TheHeroTakesTheWeaponsOfAWeaponsRoom) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    for (const size_t carried : {2, 3}) {
        const GameEntity drop = FindWeapon(DropItemTakeType::Free);
        const Ref<WeaponRef> weapon = GetDroppedWeaponData(drop).weaponRef();
        GoTo(drop);
        EXPECT_EQ(GetHighlightedWeaponDrop(Room().game), drop);
        GetAmmoState(Hero(), weapon->ammoRef)->amount = 7; // as after a reload beside it
        Step();
        EXPECT_EQ(FindButton("TakeWeapon")->Object().FindChild("Weapon/Ammo")->GetComponent<Label>()->text(), "7");
        Tap(Letter('E'));
        Play(1);
        const auto weapons = GetEquippedWeaponRefs(Room().game, Hero());
        EXPECT_EQ(weapons.size(), carried);
        EXPECT_EQ(weapons.back(), weapon);
    }
    EXPECT_EQ(All<WeaponDropComponent>().Count(), 1);
}

TEST_F(LootTest, APressBetweenTwoShotsTakesTheWeapon) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    const GameEntity drop = FindWeapon(DropItemTakeType::Free);
    Tap(Letter('E')); // too early: it is for nothing
    Play(1.2);
    GoTo(drop);
    EXPECT_EQ(GetHighlightedWeaponDrop(Room().game), drop);
    CreateEvent(Room().events, EventLife::NextPass).Add<WeaponPrepareShotEventComponent>();
    Step();
    EXPECT_FALSE(GetHighlightedWeaponDrop(Room().game));
    Tap(Letter('E'));
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).size(), 1);
    Play(1);
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).size(), 2);
}

TEST_F(LootTest, OnlyTheSidearmFiresUnseenAlsoWhenTheHeroTakesAnotherWeapon) {
    Enter("room=2,scenario=scenario_quiet,hero=detective");
    SkipLevelUps();
    AddAbilityLevel(Room(), reference->Get<AbilityRef>(EntityRefId("ability_discreet_service"))->levels[0]);
    Play(0.5);
    Tap(Key::MouseRight);
    const auto canFire = [] { return !Hero().Get<InvisibilitySkillComponent>().isFireDisabled; };
    EXPECT_TRUE(PlayUntil(canFire, 2));
    TakeWeapon(FindWeapon(DropItemTakeType::Free));
    EXPECT_TRUE(Hero().Has<InvisibleComponent>());
    EXPECT_FALSE(canFire());
}

TEST_F(LootTest, WhoSubscribesAtTheSubscribersWeaponTakesIt) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    const GameEntity drop = FindWeapon(DropItemTakeType::Subscription);
    const Ref<WeaponRef> weapon = GetDroppedWeaponData(drop).weaponRef();
    const SceneObject& stand = GetWeaponDropObject(drop).Object();
    EXPECT_TRUE(stand.FindChild("Subscribers/Plaque")->IsActive());
    GoTo(drop);
    Tap(Letter('E'));
    Play(1);
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).size(), 1);
    ClickOn("GenericWindowTextButton");
    EXPECT_TRUE(PlayUntil([&] { return GetEquippedWeaponRefs(Room().game, Hero()).back() == weapon; }, 3));
}

TEST_F(LootTest, SubscribersFindTheirWeaponThoughTheHeroHasBroughtFewKinds) {
    Enter("room=2,scenario=scenario_quiet,weapon=mac10");
    SkipLevelUps();
    Play(0.5);
    EXPECT_EQ(All<WeaponDropComponent>().Count(), 2);
    EXPECT_NE(GetDroppedWeaponData(FindWeapon(DropItemTakeType::Subscription)).weaponRef(),
        GetDroppedWeaponData(FindWeapon(DropItemTakeType::Free)).weaponRef());
}

TEST_F(LootTest, ABookFromAChestOffersAnAbility) {
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    const EventsEntity drop = Room().events.CreateEntity();
    drop.Add<DropItemEventComponent>(Hero().Get<EntityIdComponent>().id,
        reference->Get<DropItemRef>(EntityRefId("drop_ability")), 1, HeroPosition(), Vector3());
    Step();
    drop.Destroy();
    EXPECT_TRUE(PlayUntil([] { return Match().Has<PausedComponent>(); }, 10));
    Play(1);
    Tap(Digit(1));
    EXPECT_TRUE(PlayUntil([&] { return Run().ChosenAbilitiesLevels().Count() == 1; }, 3));
}

TEST_F(LootTest, WhoHasBroughtNoMainWeaponIsLentOne) {
    Enter("room=2,scenario=scenario_quiet,weapon=mauser");
    SkipLevelUps();
    Play(0.5);
    EXPECT_EQ(All<WeaponDropComponent>().Count(), 3);
    const GameEntity drop = FindWeapon(DropItemTakeType::Free);
    const Ref<WeaponRef> weapon = GetDroppedWeaponData(drop).weaponRef();
    EXPECT_EQ(weapon->rarityRef->rarityStars, 1);
    GoTo(drop);
    Tap(Letter('E'));
    Play(1);
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).back(), weapon);
}

TEST_F(LootTest, GuestsLeaveThePlayersOwnWeaponsAsHeHasRefinedThem) {
    struct Case {
        const char* choices;
        int32_t stars; // that he has brought
        int32_t least; // that lie around
    };
    for (const auto& [choices, stars, least] : {Case{"", 2, 2}, Case{",mutator=mutator_masterly", 1, 3}}) {
        SCOPED_TRACE(choices);
        Enter(String("room=1,scenario=scenario_quiet") + choices);
        SkipLevelUps();
        Play(0.5);
        for (auto& [skin, data] : Run().equippedWeaponSkins)
            for (const Ref<WeaponRef> weapon : skin->weaponVariants)
                if (weapon->rarityRef->rarityStars == stars) data.rarityRef = weapon->rarityRef;
        for (int32_t guest = 0; guest < 200; guest++) {
            CreateEvent<DropTriggerComponent>(Room().events, EntityRefId("counter_kills"), HeroPosition());
            Step();
        }
        EXPECT_GE(All<WeaponDropComponent>().Count(), 5);
        for (const GameEntity drop : All<WeaponDropComponent>())
            EXPECT_GE(GetDroppedWeaponData(drop).weaponRef()->rarityRef->rarityStars, least);
    }
}

TEST_F(LootTest, GuestsAlsoLeaveWeaponsThatThePlayerDoesNotHave) {
    Enter("room=1,scenario=scenario_quiet,weapon=mauser");
    for (int32_t guest = 0; guest < 30; guest++) {
        CreateEvent<DropTriggerComponent>(Room().events, EntityRefId("counter_kills"), HeroPosition());
        Step();
    }
    EXPECT_FALSE(All<WeaponDropComponent>().IsEmpty());
}

TEST_F(LootTest, TheSubscribersWeaponIsOpenToSubscribers) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    CreateEvent<ShowVIPChestSubscriptionDialogEventComponent>(Room().events);
    Play(1);
    ClickOn("GenericWindowTextButton");
    Play(1);
    const GameEntity drop = FindWeapon(DropItemTakeType::Subscription);
    const SceneObject& stand = GetWeaponDropObject(drop).Object();
    EXPECT_TRUE(stand.FindChild("Subscribers/Rope")->IsActive());
    EXPECT_FALSE(stand.FindChild("Subscribers/Plaque")->IsActive());
    GoTo(drop);
    Tap(Letter('E'));
    Play(1);
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).size(), 2);
}

TEST_F(LootTest, WithThreeWeaponsADropIsComparedAndExchanged) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    const auto isCompared = [] {
        const HUDEntity hud = Room().hUD.GetUniqueEntity<HUDComponent>();
        return hud.Get<WeaponDropTooltipRootComponent>().root->FindChild("WeaponStats") != nullptr;
    };
    for (int32_t i = 0; i < 2; i++) {
        GoTo(FindWeapon(DropItemTakeType::Free));
        EXPECT_FALSE(isCompared());
        Tap(Letter('E'));
        Play(1);
    }
    const Ref<WeaponRef> inHand = GetEquippedWeaponRefs(Room().game, Hero()).back();
    DropWeapon("drop_mac10_1");
    const GameEntity offer = FindWeapon(DropItemTakeType::Free);
    const Ref<WeaponRef> offered = GetDroppedWeaponData(offer).weaponRef();
    GoTo(offer);
    EXPECT_TRUE(isCompared());
    Tap(Letter('E'));
    Play(0.3);
    Tap(Letter('E')); // a hurried second press isn't for the weapon that he puts down
    Play(2);
    EXPECT_EQ(GetEquippedWeaponRefs(Room().game, Hero()).back(), offered);
    // It falls at his feet, though the stands are empty.
    EXPECT_EQ(GetDroppedWeaponData(FindWeapon(nullptr)).weaponRef(), inHand);
}

TEST_F(LootTest, TheTimeForAShellIsNotComparedWithThatForAMagazine) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    DropWeapon("drop_classic_shotgun_1");
    const auto comparison = WeaponDropViewModel(Room(), FindWeapon(nullptr)).comparison;
    const auto& stats = *comparison->stats;
    ASSERT_EQ(stats.Count(), 4);
    EXPECT_NE(stats[0]->currentValue(), stats[0]->newValue()); // the damage
    EXPECT_EQ(stats[3]->currentValue(), stats[3]->newValue()); // reloading
}

TEST_F(LootTest, AWeaponFromAStandIsExchangedWithIt) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    for (const char* weapon : {"drop_mac10_1", "drop_concierge_1"}) {
        DropWeapon(weapon);
        TakeWeapon(FindWeapon(nullptr));
    }
    for (int32_t i = 0; i < 2; i++) {
        const Ref<WeaponRef> inHand = GetEquippedWeaponRefs(Room().game, Hero()).back();
        const GameEntity offer = FindWeapon(DropItemTakeType::Free);
        const SceneObject* stand = GetDroppedWeaponData(offer).dropPointTransform.Get();
        TakeWeapon(offer);
        EXPECT_EQ(GetDroppedWeaponData(FindWeapon(stand)).weaponRef(), inHand);
    }
}

TEST_F(LootTest, GuestsLeaveOnlyNewOrBetterWeaponsWhereTheRegionWantsIt) {
    Enter("region=region_03,room=1,scenario=scenario_quiet");
    SkipLevelUps();
    Play(0.5);
    for (const char* weapon : {"drop_mac10_2", "drop_classic_shotgun_2"}) {
        DropWeapon(weapon);
        TakeWeapon(FindWeapon(DropItemTakeType::Free));
    }
    for (int32_t guest = 0; guest < 1000; guest++) {
        CreateEvent<DropTriggerComponent>(Room().events, EntityRefId("counter_kills"), HeroPosition());
        Step();
    }
    EXPECT_NEAR(All<WeaponDropComponent>().Count(), 50, 10);
    for (const GameEntity drop : All<WeaponDropComponent>()) {
        const WeaponRef& weapon = *GetDroppedWeaponData(drop).weaponRef();
        for (const Ref<WeaponRef> held : GetEquippedWeaponRefs(Room().game, Hero()))
            if (held->weaponSkinRef->groupRef == weapon.weaponSkinRef->groupRef)
                EXPECT_GT(weapon.rarityRef->rarityStars, held->rarityRef->rarityStars)
                    << std::string_view(weapon.id.id);
    }
}

TEST_F(LootTest, AWeaponPutAwayOrLaidDownKeepsTheRoundsOfItsLargerMagazine) {
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    for (AmmoState& stock : Hero().Get<AmmoStatesComponent>().ammoStates)
        if (stock.amount) stock.amount = stock.maxAmount;
    const auto rounds = [] {
        return GetWeaponInSlot(Room().game, Hero(), WeaponSlot::Slot2).Get<WeaponAmmoComponent>().ammo;
    };
    DropWeapon("drop_mac10_1");
    TakeWeapon(FindWeapon(DropItemTakeType::Free));
    const int32_t full = rounds();
    EXPECT_GT(full, GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().clipSizeBase);
    for (const int32_t slot : {1, 2}) {
        Tap(Digit(slot));
        Play(1);
        EXPECT_EQ(rounds(), full);
    }
    DropWeapon("drop_concierge_1");
    TakeWeapon(FindWeapon(DropItemTakeType::Free));
    EXPECT_EQ(rounds(), full);
    // Laid down for another weapon, and taken again. Only what guests drop is cleared away meanwhile.
    CreateModifierEntity(
        Room().modifiers, reference->Get<MutatorRef>(EntityRefId("mutator_early_cleaners"))->modifiers[0], Hero());
    Tap(Digit(2));
    Play(1);
    DropWeapon("drop_chef_1");
    TakeWeapon(FindWeapon(DropItemTakeType::Free));
    Play(5);
    TakeWeapon(FindWeapon(DropItemTakeType::Free));
    EXPECT_EQ(rounds(), full);
    Tap(Digit(1));
    Play(1);
    RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([&] { return Run().roomIndex == 1 && IsInRoom(); }));
    Play(1);
    EXPECT_EQ(rounds(), full);
}

TEST_F(LootTest, AChestOpensAfterTheFightAndItsLootComesToTheHero) {
    Enter("room=2,scenario=scenario_quiet");
    SkipLevelUps();
    Play(2);
    const GameEntity chest = All<InteractiveObjectComponent>().Single();
    GoTo(chest, {0, 0, 1.5f});
    EXPECT_EQ(chest.Get<InteractiveObjectComponent>().state, InteractiveObjectState::Used);
    EXPECT_FALSE(All<DropItemViewComponent>().IsEmpty());
    Play(4);
    EXPECT_TRUE(All<DropItemViewComponent>().IsEmpty());
}

TEST_F(LootTest, WhoSubscribesAtAChestForSubscribersOpensIt) {
    Enter("room=6,scenario=scenario_quiet");
    SkipLevelUps();
    Play(2);
    const GameEntity chest = All<InteractiveObjectComponent>().Single();
    GoTo(chest, {0, 0, 1.5f});
    EXPECT_NE(chest.Get<InteractiveObjectComponent>().state, InteractiveObjectState::Used);
    const auto labels = application.FindComponents<Label>();
    EXPECT_TRUE(
        std::ranges::any_of(labels, [](const Label* label) { return label->text() == "For long-stay guests [E]"; }));
    Tap(Letter('E'));
    Play(1);
    ClickOn("GenericWindowTextButton");
    EXPECT_TRUE(
        PlayUntil([&] { return chest.Get<InteractiveObjectComponent>().state == InteractiveObjectState::Used; }, 3));
}

TEST_F(LootTest, AShotBarrelBurnsHurtsTheHeroAndVanishes) {
    Enter("room=1,scenario=scenario_quiet");
    SkipLevelUps();
    const GameEntity barrel = *All<ExplosiveBarrelComponent>().begin();
    GoTo(barrel, {0, 0, 1});
    const float health = Hero().Get<HealthComponent>().health;
    const Ref<DamageRef> damage = barrel.Get<ExplosiveBarrelComponent>().explosiveBarrelRef->explosionDamageRef;
    CreateDamageEventEntity(
        Room(), Hero().Get<EntityIdComponent>().id, barrel.Get<EntityIdComponent>().id, damage->tags, nullptr, damage);
    Play(0.4);
    EXPECT_EQ(barrel.Get<ExplosiveBarrelComponent>().state, ExplosiveBarrelState::Exploding);
    const auto view = barrel.Get<ExplosiveBarrelComponent>().explosiveBarrel;
    EXPECT_TRUE(view->IsActive());
    EXPECT_EQ(Hero().Get<HealthComponent>().health, health);
    Play(3.5);
    EXPECT_LT(Hero().Get<HealthComponent>().health, health);
    EXPECT_FALSE(barrel);
    EXPECT_FALSE(view);
}

TEST_F(LootTest, ACaskHurtsAGuestMoreThanTheHeroBesideIt) {
    Enter("region=region_cellar,room=1,hazards=hazards_casks,scenario=scenario_quiet");
    SkipLevelUps();
    const GameEntity cask = *All<ExplosiveBarrelComponent>().begin();
    GoTo(cask, {0, 0, 1.5f});
    const GameEntity guest = SpawnStaticBot(
        Room(), reference->Get<BotAssemblyRef>(EntityRefId("mob_simpletank")), HeroPosition(), {}, false);
    for (const GameEntity each : {Hero(), guest}) each.Replace<HealthComponent>(1e4f, 1e4f, 1e4f);
    cask.Get<HealthComponent>().health = 0;
    Play(2);
    const auto lossOf = [](GameEntity character) { return 1e4f - character.Get<HealthComponent>().health; };
    EXPECT_GT(lossOf(Hero()), 0);
    EXPECT_GT(lossOf(guest), 2 * lossOf(Hero()));
}

TEST_F(LootTest, ABarrelStopsTheProjectilesOfTheHero) {
    for (const String weapon : {"sommelier", "operator"}) {
        Enter("room=1,scenario=scenario_quiet,weapon=" + weapon);
        SkipLevelUps();
        const GameEntity barrel = *All<ExplosiveBarrelComponent>().begin();
        const Transform& hero = Hero().Get<TransformComponent>().transform->transform;
        barrel.Get<TransformComponent>().transform->transform.position(
            hero.position() + hero.rotation() * Vector3{0, 0.5f, 3});
        EXPECT_TRUE(PlayUntil([&] { return barrel.Has<DeadComponent>(); }, 6)) << std::string_view(weapon);
    }
}

} // namespace
