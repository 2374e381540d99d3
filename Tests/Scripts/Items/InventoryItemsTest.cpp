#include "Items/CurrencyViewModel.h"
#include "Meta/MetaRegistration.h"
#include "Records/Equipment.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(InventoryItems, AreShownByTheViewModelOfTheirClass) {
    TestRecords records;
    auto& gold = records.Add<CurrencyRef>("gold");
    gold.locName = "LID_GOLD";
    gold.icon = "Sprites/Gold";
    gold.interval = 60;
    gold.countPerInterval = 1;
    gold.limit = 10;
    auto& ring = records.Add<EquipmentItemRef>("ring");
    ring.iconPath = "Sprites/Ring";
    auto& drop = records.Add<SimpleDropRef>("drop");
    drop.item = &ring;
    auto& endless = records.Add<SimpleDropRef>("endless");
    endless.item = &endless;
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    game.rules.StartSession();

    Jub::DI::Container container;
    MetaRegistration::RegisterAll(container.Scope("meta"));
    const auto scope = container.OpenScope("meta");
    scope->SetContext<MetaModel>(std::make_shared<MetaModel>(game.rules, nullptr, Subject<>()));
    const auto makeRewards = scope->Resolve<InventoryRewardsViewModelFactory>();
    InventoryRewards rewards;
    rewards._items = {{&gold, 5}, {&drop, 1}, {&endless, 1}};
    const auto shown = (*makeRewards)(rewards);
    ASSERT_EQ(shown->items.Count(), 3);

    const auto purse = std::dynamic_pointer_cast<CurrencyViewModel>(shown->items[0]->item);
    EXPECT_EQ(purse->name(), LocalizedStringId("LID_GOLD"));
    EXPECT_EQ(purse->icon(), "Sprites/Gold");
    EXPECT_EQ(purse->color(), "#FFFFFF");
    game.rules.inventory.Give(InventoryRewards(&gold, 4));
    EXPECT_EQ(purse->quantity(), 4);
    EXPECT_TRUE(purse->isRecoverTimerActive());
    EXPECT_FALSE(shown->items[0]->canTake());
    game.rules.inventory.Give(InventoryRewards(&gold, 6));
    EXPECT_FALSE(purse->isRecoverTimerActive());
    EXPECT_TRUE(shown->items[0]->canTake());

    EXPECT_EQ(shown->items[1]->item->icon(), "Sprites/Ring") << "a drop looks like what it gives";
    EXPECT_EQ(shown->items[2]->item->icon(), nullptr);
}

} // namespace Kvd::Test
