#pragma once
#include "Current/Forward.h"
#include "Json/JSONCodec.h"
#include "Records/Currencies.h"
#include "Records/DailyBonus.h"
#include "Records/Prices.h"
#include "Records/Store.h"
#include "Records/Tasks.h"
#include "Rules/Command.h"

namespace Kvd::Test {

// A clock that tests set.
struct TestClock final : ITimeContext {
    DateTime now = DateTime(2026, 1, 1);

    DateTime utcTime() const override { return now; }
    void ResetValidTime() override {}
};

// Records by their ids: records.Add<CurrencyRef>("gold"). What no game can do without is there from the start.
struct TestRecords {
    TestRecords();

    template<class T> T& Add(const char* id) {
        auto record = std::make_unique<T>();
        T& added = *record;
        added.id = EntityRefId(id);
        records.Add(added.id, std::move(record));
        return added;
    }

    // A free product that is always on offer.
    StoreProductRef& AddProduct(const char* id);

    Reference::RecordMap records;
    GameConfigRef& config;
    DailyBonusRef& dailyBonus = Add<DailyBonusRef>("daily_bonus"); // with one day
    const ConditionRef& always = Add<AlwaysMetConditionRef>("test_always");
    const TaskRef &done = Add<CompletedTaskRef>("test_done"), &endless = Add<InfiniteTaskRef>("test_endless");
    const FreePriceRef& free = Add<FreePriceRef>("test_free");
};

// Returns the state of a new player.
std::shared_ptr<GameState> NewState(DateTime utcTime);

// Rules over a new state.
struct TestGame {
    explicit TestGame(std::shared_ptr<const IReference> reference)
        : rules(state, std::move(reference), clock, std::make_shared<IGameAnalytics>()) {}

    std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
    std::shared_ptr<GameState> state = NewState(clock->now);
    PlayRules rules;
};

} // namespace Kvd::Test
