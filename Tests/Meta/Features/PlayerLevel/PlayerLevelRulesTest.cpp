#include "PlayerLevel/PlayerLevelRules.h"

#include "Rules/Currencies/CurrencyRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(PlayerLevel, RisesWithExperienceAndBringsRewards) {
    TestRecords records;
    auto& exp = records.Add<PlayerExpRef>("exp");
    auto& gold = records.Add<CurrencyRef>("gold");
    for (const int32_t order : {3, 0, 2, 1}) {
        auto& level = records.Add<PlayerLevelRef>(("level" + std::to_string(order)).c_str());
        level.orderN = order;
        level.requiredExp = order * 100;
        if (order == 2) level.rewards._items = {{&gold, 7}, {&exp, 100}};
    }
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    game.rules.StartSession();
    auto& rules = game.rules.Get<PlayerLevelRules>();
    const auto give = [&](int64_t count) { game.rules.inventory.Give(InventoryRewards(&exp, count)); };

    give(199);
    EXPECT_EQ(rules.GetLevelIndex(), 1);
    EXPECT_FLOAT_EQ(rules.GetLevelProgressByExp(rules.GetExp()), 0.99f);
    give(1); // and a hundred more for the level
    EXPECT_EQ(rules.GetLevelIndex(), 3);
    EXPECT_EQ(rules.GetExp(), 300);
    EXPECT_EQ(game.rules.Get<CurrencyRules>().GetQuantity(&gold), 7);
    EXPECT_EQ(rules.GetUnclaimedLevelsReward().GetAmount(&gold), 7);
    rules.ClaimLevel();
    EXPECT_EQ(rules.GetUnclaimedLevelsReward().Count(), 0);

    give(std::numeric_limits<int64_t>::max());
    EXPECT_EQ(rules.GetExp(), std::numeric_limits<int32_t>::max());
    EXPECT_EQ(rules.GetLevelUps(), 3);
    EXPECT_EQ(rules.GetNextLevelRequiredExp(), 0);
}

} // namespace Kvd::Test
