#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/CounterTasks.h"
#include "Records/Equipment.h"
#include "Records/Rewards.h"
#include "Rules/Drops/DropCounterRules.h"
#include "Rules/Drops/EvaluableRewardRules.h"
#include "Rules/Drops/PityCounterRules.h"
#include "Rules/Drops/RandomDropQueueRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

// Everything ends up in weapon skins, which a test just counts.
struct Drops : testing::Test {
    Drops() {
        for (const char* id : {"a", "b", "c", "rare"}) skins.Add(&records.Add<WeaponSkinRef>(id));
        rare = skins.Last();
    }

    PlayRules& Begin() {
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        game->rules.inventory.Add<WeaponSkinRef>([this](const WeaponSkinRef& skin, int64_t count, auto& reporter) {
            given.GetOrAdd(skin.id.id) += count;
            reporter.WillGive(&skin, count);
        });
        game->rules.StartSession();
        return game->rules;
    }

    TestRecords records;
    List<Ref<InventoryRef>> skins;
    Ref<InventoryRef> rare;
    std::optional<TestGame> game;
    Map<String, int64_t> given;
};

} // namespace

TEST_F(Drops, GoOnToWhatTheyStandFor) {
    auto& simple = records.Add<SimpleDropRef>("simple");
    simple.item = skins[0];
    simple.count = 3;
    auto& formula = records.Add<EvaluableRewardRef>("formula");
    formula.rewards.items.Add(skins[1]->id, StringExpression("5 / 2"));
    auto& equipment = records.Add<EquipmentItemRef>("hat");
    auto& rarity = records.Add<EquipmentRarityGroupRef>("gold");
    records.Add<EquipmentInventoryRef>("id_equipmentInventory_hat_gold_0");
    auto& random = records.Add<RandomRarityEquipmentDropRef>("random");
    random.equipment = &equipment;
    random.rarityToWeight.Add(&rarity, 1);
    PlayRules& rules = Begin();
    rules.inventory.Add<EquipmentInventoryRef>(
        [this](const EquipmentInventoryRef& item, int64_t count, auto&) { given.GetOrAdd(item.id.id) += count; });

    InventoryRewards rewards(&simple, 2);
    rewards._items.Add(&formula, 3);
    rewards._items.Add(&random, 2);
    const InventoryGiveReport report = rules.inventory.Give(rewards);
    EXPECT_EQ(given.Get("a"), 6);
    EXPECT_EQ(given.Get("b"), 6);
    EXPECT_EQ(given.Get("id_equipmentInventory_hat_gold_0"), 2);
    // What was given comes before what it was given for, in the order of ids.
    std::string order;
    for (const auto& info : report.infos) order.append(info.originalEntityRef->id.id).append(" ");
    EXPECT_EQ(order, "b formula id_equipmentInventory_hat_gold_0 id_equipmentInventory_hat_gold_0 random a simple ");
    EXPECT_TRUE(report.infos.Last().appliedItems.IsEmpty());

    EXPECT_FALSE(rules.inventory.CanTake(&simple, 1));
    EXPECT_THROW(rules.inventory.Take(InventoryItemsPrice::Create(&simple, 1)), NotSupportedException);
}

TEST_F(Drops, BringWhatThePlayerWaitsForInTime) {
    auto& matcher = records.Add<InventoryItemPityCounterMatcherRef>("matcher");
    matcher.itemRef = rare;
    auto& counter = records.Add<PityCounterRef>("counter");
    counter.pityCount = 5;
    counter.limit = 2;
    counter.matchers = {&matcher};
    auto& box = records.Add<RandomDropCollectionRef>("box");
    box.dropItems = skins.Clone();
    for (const auto& skin : skins) box.itemToWeight.Add(skin, skin == rare ? 0 : 10);
    box.minCount = 1;
    box.maxCount = 3;
    box.pityCounterRefs = {&counter};
    PlayRules& rules = Begin();
    const PityCounterRules& counters = rules.Get<PityCounterRules>();

    EXPECT_EQ(counters.GetCountLeft(counter), 5);
    EXPECT_FALSE(counters.IsReady(counter));
    int64_t drops = 0;
    while (!given.Contains("rare")) {
        ASSERT_LT(drops, 5);
        rules.inventory.Give({&box, 1});
        drops = 0;
        for (const auto& [id, count] : given) drops += count;
    }
    rules.inventory.Give({&box, 200});
    EXPECT_EQ(given.Get("rare"), 2) << "as often as the limit says";
    for (const char* id : {"a", "b", "c"}) EXPECT_GT(given.Get(id), 90);
    EXPECT_FALSE(counters.IsReady(counter));
}

TEST_F(Drops, OfAQueueComeOnceEach) {
    auto& day = records.Add<TimerTaskRef>("day");
    day.timerTimeSpan = TimeSpan::Day;
    auto& record = records.Add<RandomDropQueueRef>("queue");
    record.dropItems = skins.Clone();
    record.dropCount = {1, 2, 3, 4};
    record.dropWeights = {1, 100, 0, 5};
    record.resetTaskRef = &day;
    PlayRules& rules = Begin();
    const auto& queues = rules.Get<RandomDropQueueRules>();
    const RandomDropQueueId queue = queues.GetRandomDropQueueId(&record);

    rules.inventory.Give({&record, 3});
    EXPECT_EQ(queues.GetExistsItemsCount(queue), 1);
    int32_t left = 0, last = 0;
    for (const auto& reward : queues.GetRewards(queue)) {
        left += queues.IsRewardAwailable(reward);
        last += queues.IsRewardJustDropped(reward);
    }
    EXPECT_EQ(left, 1);
    EXPECT_EQ(last, 1);
    rules.inventory.Give({&record, 1});
    for (int32_t i = 0; i < 4; i++) EXPECT_EQ(given.Get(skins[i]->id.id), i + 1);

    // An empty one starts again, and so does each after its time.
    rules.inventory.Give({&record, 1});
    EXPECT_EQ(queues.GetExistsItemsCount(queue), 3);
    game->clock->now = game->clock->now + TimeSpan::Day;
    rules.Update();
    EXPECT_EQ(queues.GetExistsItemsCount(queue), 4);
}

TEST_F(Drops, ForConditionsComeEachTimeTheyAreMet) {
    auto& hour = records.Add<PeriodConditionRef>("hour");
    hour.startDateTime = DateTime(2026, 1, 1);
    hour.periodTimeSpan = 2 * TimeSpan::Hour;
    hour.activeDurationTimeSpan = TimeSpan::Hour;
    for (const char* id : {"always", "once"}) {
        auto& rewards = records.Add<ConditionRewardsRef>(id);
        rewards.conditionRef = &hour;
        rewards.isOneTime = id == std::string_view("once");
        rewards.rewards = InventoryRewards(skins[rewards.isOneTime], 1);
    }
    PlayRules& rules = Begin();
    for (int32_t i = 0; i < 4; i++) {
        rules.Update();
        game->clock->now = game->clock->now + TimeSpan::Hour;
    }
    EXPECT_EQ(given.Get("a"), 2);
    EXPECT_EQ(given.Get("b"), 1);
}

TEST_F(Drops, OfARunAreCounted) {
    auto& medicine = records.Add<MedKitItemRef>("medicine");
    auto& coins = records.Add<MedKitItemRef>("coins");
    coins.saveRule = Portable::Reference::Gameplay::DropCounters::DropItemSaveRule::AlwaysSave;
    auto& preset = records.Add<TriggerWeightsPresetRef>("preset");
    preset.triggerWeights.Add(EntityRefId("kill"), Decimal(1));
    auto& region = records.Add<RegionRef>("region");
    auto& counter = records.Add<DropCounterRef>("counter");
    counter.enabled = true;
    counter.gameplayType = GameplayType::Campaign;
    counter.regionMin = counter.regionMax = &region;
    counter.roomMin = 1;
    counter.roomMax = 2;
    counter.startingValueMin = counter.startingValueMax = 3;
    counter.rollQuantityMin = counter.rollQuantityMax = 2;
    counter.rewardQuantity = 5;
    counter.activationCount = 2;
    counter.parsedRewards = {&medicine, &coins};
    counter.rewardWeights = {Decimal(1), Decimal(0)};
    counter.triggersPreset = &preset;
    counter.saveRule = DropCounterSaveRule::SaveOnWin;
    auto& counters = Begin().Get<DropCounterRules>();

    EXPECT_TRUE(counters.GetActiveCountersForRun(region, 0, GameplayType::Campaign).IsEmpty());
    EXPECT_TRUE(counters.GetActiveCountersForRun(region, 1, GameplayType::Trials).IsEmpty());
    SystemRandomGenerator random(1);
    GameplayDrop drop(random);
    drop.SetCounters(counters.GetActiveCountersForRun(region, 1, GameplayType::Campaign));

    const auto kill = [&] { return drop.TriggerCounters(EntityRefId("kill"), nullptr, nullptr).Count(); };
    EXPECT_EQ(drop.TriggerCounters(EntityRefId("jump"), nullptr, nullptr).Count(), 0);
    EXPECT_EQ(kill() + kill(), 0);
    EXPECT_EQ(kill(), 2);
    EXPECT_TRUE(drop.GetSummaryDrop().IsEmpty());

    // Rules change both weights. When nothing can drop, the counter waits.
    const auto twice = [](auto, const Decimal& weight) { return weight * 2; };
    const auto none = [](auto, const Decimal&) { return Decimal(); };
    const auto onlyCoins = [&](Ref<DropItemRef> item, const Decimal&) {
        return Decimal(item == Ref<DropItemRef>(&coins));
    };
    drop.TriggerCounters(EntityRefId("kill"), none, twice);
    EXPECT_EQ(drop.TriggerCounters(EntityRefId("kill"), none, twice).Count(), 0);
    EXPECT_EQ(drop.GetCounterValue(&counter), (DropCounterData{Decimal(0), 1}));
    EXPECT_EQ(drop.TriggerCounters(EntityRefId("kill"), onlyCoins, nullptr).Count(), 2);
    EXPECT_EQ(drop.GetSummaryDrop().Get(Ref<DropItemRef>(&coins)), 10);
    EXPECT_EQ(kill() + kill() + kill() + kill(), 0) << "it has done all it may";

    counters.SaveCountersAfterGameplay(drop.GetCounters(), GameResultStatus::Loose);
    EXPECT_EQ(counters.GetActiveCountersForRun(region, 2, GameplayType::Campaign).Get(Ref<DropCounterRef>(&counter)),
        DropCounterData());
    counters.SaveCountersAfterGameplay(drop.GetCounters(), GameResultStatus::Win);
    EXPECT_EQ(counters.GetActiveCountersForRun(region, 2, GameplayType::Campaign)
                  .Get(Ref<DropCounterRef>(&counter))
                  .activationCount,
        2);

    // What a trigger is worth beyond the end counts, too.
    counter.activationCount = 0;
    DropCounters full;
    full.Add(&counter, {Decimal(3), 0});
    drop.SetCounters(full);
    const auto quarterMore = [](auto, const Decimal& weight) { return weight * 5 / 4; };
    int32_t activations = 0;
    for (int32_t i = 0; i < 100; i++)
        activations += drop.TriggerCounters(EntityRefId("kill"), nullptr, quarterMore).Count() > 0;
    EXPECT_EQ(activations, 100 * 5 / 4 / 3);
}

} // namespace Kvd::Test
