#include "Rules/Currencies/CurrencyRules.h"

#include "Records/GameConfig.h"
#include "Rules/Currencies/CurrencyExchangeRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

constexpr int64_t Most = std::numeric_limits<int64_t>::max();

struct Currencies : testing::Test {
    Currencies() {
        energy.interval = 60;
        energy.countPerInterval = 1;
        energy.limit = 5;
        gems.exchangePriceItemRef = &gold;
        gems.exchangeStepsLimits = {10, 100};
        gems.exchangeStepsPrices = {50, 230};
    }

    // With what the test has set up by then.
    CurrencyRules& Start(int64_t energyCount = 0, int64_t goldCount = 0) {
        auto& initial = records.Add<InitialRef>("initial");
        initial.currencies.Add(&energy, energyCount);
        initial.currencies.Add(&gold, goldCount);
        records.config.initialRef = &initial;
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        game->rules.StartSession();
        return game->rules.Get<CurrencyRules>();
    }
    void Pass(int32_t seconds) {
        game->clock->now = game->clock->now + seconds * TimeSpan::Second;
        game->rules.Update();
    }
    int64_t Give(Ref<InventoryRef> item, int64_t count) {
        return game->rules.inventory.Give({item, count}).ToInventoryRewards().GetAmount(&energy);
    }

    TestRecords records;
    CurrencyRef &energy = records.Add<CurrencyRef>("energy"), &gems = records.Add<CurrencyRef>("gems"),
                &gold = records.Add<CurrencyRef>("gold");
    std::optional<TestGame> game;
};

} // namespace

TEST_F(Currencies, ComeBackByWholeIntervals) {
    const CurrencyRules& rules = Start(2);
    EXPECT_EQ(rules.GetTimeUntilFullRecover(&energy), 180 * TimeSpan::Second);
    Pass(150);
    EXPECT_EQ(rules.GetQuantity(&energy), 4);
    EXPECT_EQ(rules.GetTimeLeft(&energy), 30);
    EXPECT_EQ(rules.GetTimeUntilNextRecover(&energy), 30 * TimeSpan::Second);

    // Time that passes at the limit is lost.
    Pass(1000);
    EXPECT_EQ(rules.GetQuantity(&energy), 5);
    EXPECT_EQ(rules.GetTimeUntilNextRecover(&energy), TimeSpan());
    game->rules.inventory.Take(InventoryItemsPrice::Create(&energy, 1));
    Pass(59);
    EXPECT_EQ(rules.GetQuantity(&energy), 4);
    Pass(1);
    EXPECT_EQ(rules.GetQuantity(&energy), 5);
}

TEST_F(Currencies, ComeBackSeveralAtOnceUpToTheLimit) {
    energy.countPerInterval = 5;
    energy.limit = 10;
    const CurrencyRules& rules = Start(1);
    EXPECT_EQ(rules.GetTimeUntilCountRecover(&energy, 6), 60 * TimeSpan::Second);
    EXPECT_EQ(rules.GetTimeUntilCountRecover(&energy, 7), 120 * TimeSpan::Second);
    Pass(130);
    EXPECT_EQ(rules.GetQuantity(&energy), 10);
    EXPECT_EQ(rules.GetTimePassed(&energy), 70) << "the last interval was not paid in full";
}

TEST_F(Currencies, HaveALimitThatConditionsRaise) {
    energy.limit = 100;
    auto& modifier = records.Add<CurrencyModifierRef>("modifier");
    modifier.condition = records.dailyBonus.unlockConditionRef;
    modifier.modifierCoef = 0.333f;
    energy.modifiers.Add(&modifier);
    auto& refill = records.Add<FillOutCurrencyInventoryRef>("refill");
    refill.currencyRef = &energy;
    const CurrencyRules& rules = Start(90);
    EXPECT_EQ(rules.GetLimit(&energy), 133);
    EXPECT_EQ(Give(&energy, 20), 20);
    EXPECT_EQ(Give(&energy, 20), 20);
    EXPECT_EQ(Give(&energy, 20), 3);
    EXPECT_EQ(Give(&energy, 20), 0);
    game->rules.inventory.Take(InventoryItemsPrice::Create(&energy, 33));
    EXPECT_EQ(Give(&refill, 1), 33);
    EXPECT_EQ(rules.GetReceivedCount(&energy), 76);
    EXPECT_EQ(rules.GetSpentCount(&energy), 33);
    EXPECT_THROW(game->rules.inventory.Take(InventoryItemsPrice::Create(&energy, 134)), InvalidOperationException);
}

TEST_F(Currencies, WithoutALimitHoldWhatANumberCanHold) {
    auto& refill = records.Add<FillOutCurrencyInventoryRef>("refill");
    refill.currencyRef = &gold;
    const CurrencyRules& rules = Start(0, 5);
    game->rules.inventory.Give({&refill, 1});
    EXPECT_EQ(rules.GetQuantity(&gold), 5);
    game->rules.inventory.Give({&gold, Most});
    EXPECT_EQ(rules.GetQuantity(&gold), Most);
}

TEST_F(Currencies, AreBoughtByStepsOfPrices) {
    CurrencyRules& rules = Start(0, Most);
    const std::pair<int64_t, int64_t> prices[] = {{0, 0}, {5, 50}, {10, 50}, {55, 140}, {100, 230}, {150, 330}};
    for (const auto& [count, price] : prices)
        EXPECT_EQ(InventoryRewards(rules.GetExchangePrice(&gems, count).items).GetAmount(&gold), price) << count;
    rules.Exchange(&gems, 55);
    EXPECT_EQ(rules.GetQuantity(&gems), 55);
    EXPECT_EQ(rules.GetSpentCount(&gold), 140);
    // So many have no price that could be paid, and nobody sells his own.
    for (const int64_t count : {Most, Most / 2 + 1, int64_t{-1}})
        EXPECT_THROW(rules.Exchange(&gems, count), InvalidOperationException) << count;
    EXPECT_THROW(rules.Exchange(&gold, 1), InvalidOperationException);
    EXPECT_EQ(rules.GetQuantity(&gems), 55);
}

TEST_F(Currencies, CostTheFullPriceUnlessNothingFits) {
    gems.limit = 60;
    CurrencyRules& rules = Start(0, 1000);
    for (const int64_t remaining : {1000 - 140, 1000 - 2 * 140, 1000 - 2 * 140}) {
        rules.Exchange(&gems, 55);
        EXPECT_EQ(rules.GetQuantity(&gold), remaining);
    }
}

TEST_F(Currencies, OfAnEventBecomeRewardsAtItsEnd) {
    auto& config = records.Add<ExchangeConfigRef>("exchange");
    for (const auto& [id, cost, count] : {std::tuple{"few", 10, 100}, {"many", 50, 300}}) {
        auto& step = records.Add<ExchangeStepRef>(id);
        step.costUpperBound = cost;
        step.rewardsUpperBound.Add(&gold, count);
        config.stepRefs.Add(&step);
    }
    const CurrencyRules& rules = Start();
    for (const auto& [left, reward] : {std::pair{5, 50}, {10, 100}, {30, 200}, {80, 450}}) {
        game->rules.inventory.Give({&gems, left});
        InventoryGiveReport report;
        game->rules.Get<CurrencyExchangeRules>().ExchangeRemainingCurrency(
            &gems, &config, report, EcoSource::Exchange_Event);
        EXPECT_EQ(report.ToInventoryRewards().GetAmount(&gold), reward) << left;
        EXPECT_EQ(rules.GetQuantity(&gems), 0);
    }
}

} // namespace Kvd::Test
