#include "Store/StorePendingRewardsRules.h"

#include "Records/GameConfig.h"
#include "Records/Store.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Server/ServerNotifications/ServerOperationRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

using namespace Store::Rules;
using enum StorePendingRewardStatus;

struct PendingRewards : testing::Test {
    PendingRewards() {
        settings.pendingRewardsLimit = 2;
        records.config.storeSettings = &settings;
        for (StoreProductRef* sold : {&product, &unlisted}) sold->reward = InventoryRewards(&gold, 5);
        unlisted.catalogRef = &records.Add<StoreProductCatalogRef>("empty");
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        game->rules.StartSession();
        rewards = &game->rules.Get<StorePendingRewardsRules>();
    }

    TestRecords records;
    CurrencyRef& gold = records.Add<CurrencyRef>("gold");
    StoreSettingsRef& settings = records.Add<StoreSettingsRef>("settings");
    StoreProductRef &product = records.AddProduct("product"), &unlisted = records.AddProduct("unlisted");
    std::optional<TestGame> game;
    StorePendingRewardsRules* rewards = nullptr;
};

} // namespace

TEST_F(PendingRewards, HoldWhatAServerGrants) {
    auto& operations = game->rules.Get<ServerOperationRules>();
    ServerOperations::GiveInventoryRewardOperation reward;
    reward.reward = InventoryRewards(&gold, 2);
    operations.ApplyOperation(&reward);
    ServerOperations::GiveStoreProductOperation gift;
    for (const StoreProductRef* given : {&product, &unlisted}) {
        gift.productRef = given;
        operations.ApplyOperation(&gift);
    }
    EXPECT_TRUE(rewards->HasValidatedReward());
    EXPECT_THROW(rewards->CancelPendingReward(StorePendingRewardId(0)), InvalidOperationException);
    for (const StorePendingRewardId id : rewards->GetIds()) rewards->ConsumePendingReward(id);
    EXPECT_EQ(game->rules.Get<CurrencyRules>().GetQuantity(&gold), 7);
    EXPECT_FALSE(rewards->HasValidatedReward());
}

TEST_F(PendingRewards, ForgetTheOldestPaymentsThatDoNotCome) {
    const auto paid = rewards->AddPendingReward(product.reward, {}, Validated);
    std::vector<StorePendingRewardId> begun;
    for (int i = 0; i < 6; i++) {
        game->clock->now = game->clock->now + (i == 3 ? -TimeSpan::Day : TimeSpan::Minute);
        begun.push_back(rewards->AddPendingReward(product.reward, {}, Pending));
        for (int j = 0; j <= i; j++) EXPECT_EQ(rewards->HasPendingRewardId(begun[j]), j > i - 2) << i << j;
    }
    EXPECT_THROW(rewards->ConsumePendingReward(begun[5]), InvalidOperationException);
    rewards->CancelPendingReward(begun[5]);
    rewards->ConsumePendingReward(paid);
    EXPECT_EQ(game->rules.Get<CurrencyRules>().GetQuantity(&gold), 5);
}

} // namespace Kvd::Test
