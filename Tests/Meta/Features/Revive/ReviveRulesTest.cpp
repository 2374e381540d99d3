#include "Revive/ReviveRules.h"

#include "Records/GameplayConfig.h"
#include "Records/Prices.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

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
    game.rules.StartSession();
    game.rules.inventory.Give({&gems, 100});
    auto& rules = game.rules.Get<ReviveRules>();
    rules.PurchaseRevive(&revive, 0);
    rules.PurchaseRevive(&revive, 1);
    EXPECT_EQ(game.rules.Get<CurrencyRules>().GetQuantity(&gems), 65);
    EXPECT_FALSE(rules.GetRevivePrice(&revive, 2) || rules.GetRevivePrice(&revive, -1));
    EXPECT_THROW(rules.PurchaseRevive(&revive, 2), InvalidOperationException);
}

} // namespace Kvd::Test
