#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Match/MatchTest.h"
#include "Records/Drops.h"
#include "Records/Presentation.h"
#include "Records/Rooms.h"
#include "Records/Units.h"
#include "Records/Weapons.h"

namespace {

using ActionsTest = MatchTest;

} // namespace

TEST_F(ActionsTest, ADashGoesWhereTheHeroMoved) {
    auto& movement = hero.Add<LastCharacterMovementComponent>().movement;
    const auto dash = [&](bool isStart) {
        CreateEvent<StartEndDashEventComponent>(contexts.events, Id(hero), isStart, 2.f);
        Pass();
        return hero.Has<DashComponent>() ? hero.Get<DashComponent>().startDirection : Vector3();
    };
    movement = {5, 0, 0};
    EXPECT_EQ(dash(true), Vector3(1, 0, 0));
    movement = {0.1f, 0, 0};
    EXPECT_EQ(dash(true), Vector3(0, 0, 1));
    hero.Set<DeadComponent>(true);
    dash(false);
    EXPECT_FALSE(hero.Has<DashComponent>());
    dash(true);
    EXPECT_FALSE(hero.Has<DashComponent>());
}

TEST_F(ActionsTest, AnOpenedChestMayDropSomething) {
    InteractiveObjectRef chest;
    chest.id = EntityRefId("chest");
    const GameEntity object = Character({1, 2, 3});
    object.Add<InteractiveObjectComponent>(&chest);
    CreateEvent<InteractWithObjectEventComponent>(contexts.events, Id(object));
    Pass();
    EXPECT_EQ(object.Get<InteractiveObjectComponent>().state, InteractiveObjectState::Used);
    const auto drop = contexts.events.GetGroup<AllOf<DropTriggerComponent>>().Single().Get<DropTriggerComponent>();
    EXPECT_TRUE(drop.triggerId == chest.id && drop.triggerPosition == Vector3(1, 2, 3));
}

TEST_F(ActionsTest, AmmunitionFillsTheStock) {
    AmmoRef ammo;
    AmmoDropItemRef drop;
    drop.ammoRef = &ammo;
    drop.amountPercent = 50;
    auto& stock = hero.Add<AmmoStatesComponent>().ammoStates.Emplace(&ammo, 0, 30);
    Collector<EventsContext> rests({contexts.events.GetGroup<AllOf<GetExtraAmmoEventComponent>>().Added()});
    for (const auto& [maxAmount, amount] : {std::pair{25, 12}, {30, 27}, {30, 30}}) {
        ammo.maxAmount = maxAmount;
        CreateEvent<AmmoDropTakeEventComponent>(contexts.events, &drop);
        Pass();
        EXPECT_EQ(stock.amount, amount);
    }
    std::vector<EventsEntity> events;
    rests.Take(events);
    EXPECT_EQ(events.size(), 1);
}

TEST_F(ActionsTest, ZonesWarnWhileTheirOwnerLives) {
    TelegraphZoneRef record;
    const auto zones = contexts.game.GetGroup<AllOf<TelegraphZoneComponent>>();
    const auto pass = [&] {
        Pass();
        systems.LateUpdate(time);
        return zones.Count();
    };
    CreateEvent<CreateTelegraphZoneCircleEventComponent>(contexts.events, &record, Id(bot), 2.f, 4.f, Vector3(), true);
    EXPECT_EQ(pass(), 1);
    bodies[1]->transform.position({5, 0, 0});
    EXPECT_EQ(pass(), 1);
    EXPECT_EQ(zones.Single().Get<PositionComponent>().position, Vector3(5, 0, 0));
    EXPECT_EQ(zones.Single().Get<TelegraphZoneLifetimeComponent>().normalizedLifetime, 0.25f);
    bot.Set<DeadComponent>(true);
    EXPECT_EQ(pass(), 0);
}

TEST_F(ActionsTest, ZonesWarnUntilTheBlowLandsOrCannotCome) {
    TelegraphZoneRef record;
    const auto marks = contexts.game.GetGroup<AllOf<TelegraphZoneComponent>>();
    const auto pass = [&] {
        Pass();
        systems.LateUpdate(time);
    };
    const auto strike = [&] { // to the front, and all around
        CreateEvent<CreateTelegraphZoneSectorEventComponent>(contexts.events, &record, Id(bot), 2.f);
        CreateEvent<CreateTelegraphZoneCircleEventComponent>(
            contexts.events, &record, Id(bot), 4.f, 2.f, Vector3(), true, true);
        pass();
    };
    strike();
    Gameplay::TrySlowdownCharacter(contexts, bot, 4, 0.5f); // the blow comes after four seconds, not two
    for (int32_t i = 0; i < 4; i++, pass()) EXPECT_EQ(marks.Count(), 2);
    EXPECT_TRUE(marks.IsEmpty());

    strike();
    Gameplay::TryStunCharacter(contexts, bot, 1);
    pass();
    EXPECT_TRUE(marks.IsEmpty());

    CreateEvent<CreateTelegraphZoneCircleEventComponent>(contexts.events, &record, Id(bot), 2.f, 4.f, Vector3());
    pass();
    bot.Set<DeadComponent>(true);
    pass();
    EXPECT_EQ(marks.Count(), 1);
}

TEST_F(ActionsTest, EachLevelOfMasteryEarnsAnAbility) {
    MasteryLevelRef levels[4];
    MasteryProgressionRef progression;
    for (int32_t i = 0; i < 4; i++) {
        levels[i].requiredPoints = i * 10;
        progression.masteryLevels.Add(&levels[i]);
    }
    run->masteryProgression = &progression;
    common.delayBeforeSelectAbilityDialogAppears = 2;
    const auto dialogs = contexts.events.GetGroup<AllOf<ShowSelectAbilityDialogEventComponent>>();
    CreateEvent<GiveMasterToPlayerEventComponent>(contexts.events, 25);
    Pass();
    EXPECT_EQ(run->currentMasteryLevel(), 3);
    Pass();
    EXPECT_TRUE(dialogs.IsEmpty());
    Pass();
    EXPECT_EQ(dialogs.Count(), 2);
    Pass();
    EXPECT_EQ(dialogs.Count(), 2);
}

TEST_F(ActionsTest, AThrowEndsReloading) {
    const GameEntity weapon = contexts.game.CreateEntity();
    weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    weapon.Add<WeaponReloadTimerComponent>();
    hero.Add<WeaponSlotsComponent>().weaponSlots[0] = Id(weapon);
    hero.Add<ProjectileConfigComponent>();
    CreateEvent<StartGrenadeThrowEventComponent>(contexts.events, Id(hero));
    Pass();
    EXPECT_TRUE(hero.Has<ProjectileClient1PThrowingComponent>() && hero.Has<InvokeReloadCancelComponent>());
}
