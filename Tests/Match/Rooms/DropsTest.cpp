#include "Core/Components/Drops.h"

#include "Core/Components/Weapons.h"
#include "GeneratedRoomTest.h"
#include "Records/Armory.h"
#include "Records/Drops.h"
#include "Records/Scenarios.h"
#include "Records/Weapons.h"
#include "Rooms/InteractiveObjects/InteractiveObjectsSpawner.h"
#include "Rooms/WeaponDrops/WeightedDropSelection.h"
#include "Support/ExpectedLog.h"

namespace {

using namespace Kvd::Features::Gameplay::InteractiveObjects;

struct DropsTest : GeneratedRoomTest {
    DropsTest() {
        Enter("Suite");
        common.dropItemContainerPath = "Items/Drop";
        common.medKitPrefab = "Items/MedKit";
        common.dropItemPhysicsMoveDuration = common.ammoDropFlyDuration = 0.5f;
        common.dropPickupRadius = common.chestAutoPickupRadius = 3;
        light.maxAmount = 100;
        ammo.ammoRef = &light;
        ammo.amountPercent = 30;
        ammo.dropItemPrefabPath = "Items/AmmoLight";
        hero.Add<AmmoStatesComponent>().ammoStates.Add({&light, 50, 100});
        chest.id = EntityRefId("chest");
        chest.spawnPointsTag = "chest";
        chest.autoInteract = chest.isMandatoryInteraction = true;
    }

    void Drop(Ref<DropItemRef> item, float ahead) {
        CreateEvent<DropItemEventComponent>(contexts.events, Id(hero), item, 1, entrance + Vector3{0, 1, ahead});
    }
    int32_t Stock() const { return *hero.Get<AmmoStatesComponent>().ammoStates[0].amount; }
    // Returns where the chest stands.
    Vector3 WinRoomWithChest() {
        Finish(
            SpawnInteractiveObjects(&contexts, {{&chest, &application.GetTemplates().Get("Items/Chest")}}, {}, 1, {}));
        CreateEvent<ScenarioCompletedEventComponent>(contexts.events, &quiet);
        return contexts.game.GetGroup<AllOf<InteractiveObjectComponent>>()
            .Single()
            .Get<TransformComponent>()
            .transform->transform.position();
    }
    bool IsExitOpen() const { return match.Get<LevelDataComponent>().levelExit->isOpen(); }

    AmmoRef light;
    AmmoDropItemRef ammo;
    InteractiveObjectRef chest;
    ScenarioRef quiet;
};

TEST_F(DropsTest, AmmunitionSettlesAndFliesToAHeroWhoIsNearAndHasRoom) {
    const Tests::ExpectedLog log{"sfxName is empty"};
    Drop(&ammo, 1);
    Drop(&ammo, 10);
    Play(0.8f);
    EXPECT_EQ(Stock(), 50);
    Play(1);
    EXPECT_EQ(Stock(), 80);
    EXPECT_EQ(Count<DropItemViewComponent>(), 1);

    match.Set<AutoCollectDropComponent>(true);
    Play(1);
    EXPECT_EQ(Stock(), 100);
    Drop(&ammo, 1);
    Play(3);
    EXPECT_EQ(Count<DropItemViewComponent>(), 1) << "a full stock takes nothing";
}

TEST_F(DropsTest, AMedKitWaitsUntilTheHeroIsHurt) {
    MedKitItemRef kit;
    kit.medicineDistanceTaking = 2;
    kit.medicineEffectStrength = 30;
    Drop(&kit, 1);
    Play(2);
    EXPECT_EQ(Count<MedKitComponent>(), 1);
    contexts.game.GetGroup<AllOf<MedKitComponent>>().Single().Add<DropTimerComponent>(0.2f); // ends while it flies
    hero.Get<HealthComponent>().health = 40;
    Play(1);
    EXPECT_FLOAT_EQ(hero.Get<HealthComponent>().health, 70);
    EXPECT_EQ(Count<MedKitComponent>(), 0);
}

TEST_F(DropsTest, TheExitOpensAfterTheLastDropOfAMandatoryChest) {
    const Tests::ExpectedLog log{"sfxName is empty"};
    TriggerWeightsPresetRef triggers;
    triggers.triggerWeights.Add(chest.id, 1);
    DropCounterRef counter;
    counter.triggersPreset = &triggers;
    counter.startingValueMin = counter.startingValueMax = counter.rewardQuantity = 1;
    counter.rollQuantityMin = counter.rollQuantityMax = 1;
    counter.parsedRewards = {&ammo};
    counter.rewardWeights = {1};
    run->gameplayDrop->SetCounters({{&counter, {}}});
    common.chestItemDropDelay = 0.4f;

    const Vector3 position = WinRoomWithChest();
    Play(2);
    EXPECT_TRUE(match.Has<ScenarioCompletedComponent>());
    EXPECT_FALSE(IsExitOpen());
    MoveHero(position + Vector3{0, 0, -2});
    Play(3);
    EXPECT_TRUE(IsExitOpen());
    EXPECT_EQ(Stock(), 80);
}

TEST_F(DropsTest, AnEmptyMandatoryChestDoesNotHoldTheRoom) {
    MoveHero(WinRoomWithChest());
    Play(1);
    EXPECT_TRUE(IsExitOpen());
}

TEST_F(DropsTest, ADeadBossHoldsTheRoomAndUnloadingEndsTheWait) {
    bot.Set<BossCharacterComponent>(true);
    bot.Set<DeadComponent>(true);
    CreateEvent<ScenarioCompletedEventComponent>(contexts.events, &quiet);
    Play(1);
    EXPECT_TRUE(match.Has<ScenarioReadyToCompleteComponent>());
    contexts.singleton.services().cts.Cancel();
    bot.Destroy();
    Play(1);
    EXPECT_FALSE(match.Has<ScenarioCompletedComponent>());
}

TEST(WeightedDropSelectionTest, NoGroupIsDrawnTwice) {
    std::array<WeaponGroupRef, 3> groups;
    std::array<WeaponDropItemRef, 4> items;
    std::vector<WeightedWeaponDrop> table;
    for (size_t i = 0; i < items.size(); i++) {
        items[i].weaponGroupRef = &groups[i % 3];
        table.push_back({&items[i], i % 3 == 0 ? 100 : 1});
    }
    for (int32_t seed = 0; seed < 20; seed++) {
        const auto drawn = GetUniqueRandomWeaponDropItems(table, 3, seed);
        EXPECT_EQ(drawn, GetUniqueRandomWeaponDropItems(table, 3, seed));
        EXPECT_EQ(
            (Set<Ref<WeaponGroupRef>>{drawn[0]->weaponGroupRef, drawn[1]->weaponGroupRef, drawn[2]->weaponGroupRef}
                    .Count()),
            3);
    }
    EXPECT_THROW(GetUniqueRandomWeaponDropItems(table, 5, 1), ArgumentException);
    EXPECT_EQ(ErrorOf([&] { GetUniqueRandomWeaponDropItems(table, 4, 1); }),
        "Too much weapon drops were filtered, no elements left to choose from");
}

} // namespace
