#include "Revive/ReviveRules.h"

#include "Records/GameplayConfig.h"
#include "Records/Prices.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

struct Purse final : IInventoryStorage<CurrencyRef> {
    void Give(const CurrencyRef&, int64_t, InventoryGiveReporter&) override {}
    void Take(const CurrencyRef&, int64_t count) override { taken += count; }

    int64_t taken = 0;
};

} // namespace

TEST(Revive, CostsMoreEachTimeUntilThereIsNoMore) {
    TestRecords records;
    auto& gems = records.Add<CurrencyRef>("gems");
    auto& revive = records.Add<ReviveRef>("revive");
    for (const char* id : {"first", "second"}) {
        auto& price = records.Add<InventoryPriceRef>(id);
        price.inventoryPrice = InventoryItemsPrice::Create(&gems, revive.prices.IsEmpty() ? 10 : 25);
        revive.prices.Add(&price);
    }
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    Purse purse;
    game.rules.inventory.Add<CurrencyRef>(purse);
    auto& rules = game.rules.Get<ReviveRules>();
    rules.PurchaseRevive(&revive, 0);
    rules.PurchaseRevive(&revive, 1);
    EXPECT_EQ(purse.taken, 35);
    EXPECT_FALSE(rules.GetRevivePrice(&revive, 2));
    EXPECT_THROW(rules.PurchaseRevive(&revive, 2), InvalidOperationException);
}

} // namespace Kvd::Test
