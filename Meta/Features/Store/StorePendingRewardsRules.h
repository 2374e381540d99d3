#pragma once
#include "Current/Store.h"
#include "Rules/PlayRules.h"

namespace Kvd::Store::Rules {

// Where a reward comes from, for the analysts.
struct StorePendingRewardAnalyticsData {
    int64_t priceCents = 0;
    String transactionId;
    WeakRef<StoreProductRef> storeProductRef;
    WeakRef<StoreCategoryRef> storeCategoryRef;
    EcoSource ecoSource{};
    StorePendingRewardSource source{};
    String distributionTag, contentTag;
    StoreBuyOriginAnalytics storeBuyOrigin{};
};

// Rewards that were bought or granted and wait until they can be shown to the player. Some wait for their payment
// before.
class StorePendingRewardsRules {
public:
    explicit StorePendingRewardsRules(PlayRules& rules);

    bool HasValidatedReward() const;

    StorePendingRewardId AddPendingReward(const InventoryRewards& rewards, const StorePendingRewardAnalyticsData& data,
        StorePendingRewardStatus status, std::optional<StoreProductId> productId = {});
    // Hands it over; an error while it is not paid.
    InventoryGiveReport ConsumePendingReward(StorePendingRewardId rewardId);
    // An error when it is paid.
    void CancelPendingReward(StorePendingRewardId rewardId);

private:
    void RemoveStale();

    PlayRules& _rules;
    TrackedTable<StorePendingRewardState> _rewards;
    TrackedTable<StoreProductState> _products;
};

} // namespace Kvd::Store::Rules

using Kvd::Store::Rules::StorePendingRewardsRules;
