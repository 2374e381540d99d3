#include "Features/PlayedGame.h"
#include "GameFlow/GameFlowModel.h"
#include "Records/Abilities.h"
#include "Records/Campaign.h"
#include "Store/StorePendingRewardsRules.h"
#include "Store/StoreRules.h"
#include "Support/ExpectedLog.h"

namespace Kvd::Test {

using Runs = PlayedGame;

TEST_F(Runs, ArePaidOnceAndNotWhenAbandoned) {
    const auto finish = [&](const char* runId, GameResultStatus status) {
        GameResultForPlayerPayload result = Victory(Record<RegionRef>("region_01"));
        result.runId = runId;
        result.status = status;
        result.rewardsReceived = {{Record<InventoryRef>("tc"), 3}, {Record<InventoryRef>("tc"), 4}};
        const int64_t before = Balance("tc");
        Finish(std::move(result));
        return Balance("tc") - before;
    };
    EXPECT_EQ(finish("left", GameResultStatus::Abandoned), 0);
    EXPECT_EQ(finish("lost", GameResultStatus::Loose), 7);
    Restart();
    EXPECT_EQ(finish("lost", GameResultStatus::Loose), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(Runs, WithAnAlteredResultChangeNothing) {
    const Tests::ExpectedLog log{"Client hash"};
    GameResultForPlayerPayload result = Victory(Record<RegionRef>("region_01"));
    result.hash = CalculateGameplayResultHash(result);
    result.rewardsReceived = {{Record<InventoryRef>("hc"), 1000}};
    const int32_t version = rules->version();
    EXPECT_ANY_THROW(
        rules->Get<GameFlowRules>().ApplyGameplayResults(GameFlowRules::CompressedResult(std::move(result))));
    EXPECT_EQ(rules->version(), version);
}

TEST_F(Runs, CostEnergyUnlessResumed) {
    const Ref<RegionRef> region = Record<RegionRef>("region_01");
    auto& flow = Get<GameFlowModel>();
    for (int32_t run = 0; run < 100 && flow.rules.CanStartGameplay(); run++) flow.StartGameplay(region, true).Result();
    const int64_t remaining = Balance("energy");
    EXPECT_ANY_THROW(flow.StartGameplay(region, true).Result());
    flow.StartGameplay(region, false).Result();
    EXPECT_EQ(Balance("energy"), remaining);
    EXPECT_TRUE(IsInSync());
}

TEST_F(Runs, AreSkippedOnceInAnOpenRegion) {
    Grant("hc", 1000);
    const Ref<RegionRef> first = Record<RegionRef>("region_01"), second = Record<RegionRef>("region_02");
    const StoreRules& store = rules->Get<StoreRules>();
    const auto isSold = [&](Ref<RegionRef> region) {
        return store.catalog.GetAvailableProductId(region->skipRegionProduct).has_value();
    };
    EXPECT_TRUE(isSold(first));
    EXPECT_FALSE(isSold(second));

    rules->Get<StoreRules>().BuyForInventory(
        *store.catalog.GetAvailableProductId(first->skipRegionProduct), "skip", {});
    auto& pending = rules->Get<StorePendingRewardsRules>();
    pending.ConsumePendingReward(pending.GetIds().Last());
    rules->Update();
    EXPECT_FALSE(isSold(first));
    EXPECT_TRUE(isSold(second));

    // The goals of the region behind it count from its first run on: to win, and to win with this ability.
    GameResultForPlayerPayload result = Victory(second);
    result.chosenAbilities.Add(Record<AbilityRef>("ability_pincushion"));
    result.hash = CalculateGameplayResultHash(result);
    rules->Get<GameFlowRules>().ApplyGameplayResults(GameFlowRules::CompressedResult(std::move(result)));
    EXPECT_EQ(rules->Get<RegionFinishedConditionRules>().GetFinishedConditionsCount(second), 2);
}

} // namespace Kvd::Test
