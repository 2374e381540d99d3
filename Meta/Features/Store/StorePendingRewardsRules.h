#pragma once
#include "Current/Store.h"
#include "Records/Store.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Store::Rules {

// Where a reward comes from, for analytics.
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
DESCRIBED(StorePendingRewardAnalyticsData)

struct PendingRewardInfo {
    StorePendingRewardId rewardId;
    String iapProductId; // absent unless the product costs real money
    DateTime creationTime;
};

// Handed to the purchase service, which returns it with the transaction.
struct IapDeveloperPayload {
    std::optional<StorePendingRewardId> pendingRewardId;
    List<Ref<StoreProductRef>> topUpProducts = nullptr;
};
DESCRIBED(IapDeveloperPayload)

// Rewards that were bought or granted and wait until they can be shown to the player. Some wait for their payment
// first.
class StorePendingRewardsRules {
public:
    // Called while a reward is consumed, with its product, if it has one. What it gives lands in the same report.
    using Middleware = std::function<void(Ref<StoreProductRef> product, InventoryGiveReporter& reporter)>;

    explicit StorePendingRewardsRules(PlayRules& rules);

    bool HasValidatedReward() const;
    bool HasPendingRewardId(StorePendingRewardId id) const { return bool(_rewards.Find(id)); }
    List<StorePendingRewardId> GetIds() const { return IdsOf(_rewards.All()); }
    List<PendingRewardInfo> GetIdsByStatus(StorePendingRewardStatus status) const;
    const InventoryRewards& GetReport(StorePendingRewardId id) const { return *_rewards.Get(id)->rewards; }
    std::optional<StoreProductId> GetProductId(StorePendingRewardId id) const { return _rewards.Get(id)->productId; }
    const WeakRef<StoreProductRef>& GetWeakProductRef(StorePendingRewardId id) const {
        return _rewards.Get(id)->storeProductRef;
    }
    // Returns none when the reward has no product, or its record has left the static data.
    Ref<StoreProductRef> GetProductRef(StorePendingRewardId id) const;
    const String& GetTransactionId(StorePendingRewardId id) const { return _rewards.Get(id)->transactionId; }
    StorePendingRewardStatus GetStatus(StorePendingRewardId id) const { return _rewards.Get(id)->status; }
    EcoSource GetEcoSource(StorePendingRewardId id) const { return _rewards.Get(id)->ecoSource; }
    StorePendingRewardSource GetSource(StorePendingRewardId id) const { return _rewards.Get(id)->source; }
    StorePendingRewardAnalyticsData GetAnalyticsData(StorePendingRewardId id) const;
    static IapDeveloperPayload GeneratePayload(StorePendingRewardId id) { return {id}; }

    // Returns the first reward with this transaction id, or for this real-money product at about this time.
    std::optional<StorePendingRewardId> FindPendingReward(
        const String& transactionId, DateTime purchaseTime, const String& iapProductId) const;
    // Returns the reward that a payment is for: the transaction id wins, and product and time match unpaid rewards
    // only.
    std::optional<StorePendingRewardId> FindRewardForPayment(
        const String& transactionId, DateTime purchaseTime, const String& iapProductId) const;

    StorePendingRewardId AddPendingReward(const InventoryRewards& rewards, const StorePendingRewardAnalyticsData& data,
        StorePendingRewardStatus status, std::optional<StoreProductId> productId = {});
    void MarkPendingRewardAsValidated(StorePendingRewardId id, const String& transactionId);
    // Gives the reward. Throws unless it is validated.
    InventoryGiveReport ConsumePendingReward(StorePendingRewardId rewardId);
    // Throws for a validated reward, which is paid for.
    void CancelPendingReward(StorePendingRewardId rewardId);

    void AddMiddleware(Middleware middleware) { _middlewares.push_back(std::move(middleware)); }

private:
    PendingRewardInfo GetInfo(StorePendingRewardId id) const;
    bool HasTransaction(StorePendingRewardId id, const String& transactionId) const;
    bool IsPurchaseOf(StorePendingRewardId id, DateTime purchaseTime, const String& iapProductId) const;
    void RemoveStale();

    PlayRules& _rules;
    TrackedTable<StorePendingRewardState> _rewards;
    std::vector<Middleware> _middlewares;
};

} // namespace Kvd::Store::Rules

using Kvd::Store::Rules::IapDeveloperPayload;
using Kvd::Store::Rules::PendingRewardInfo;
using Kvd::Store::Rules::StorePendingRewardAnalyticsData;
using Kvd::Store::Rules::StorePendingRewardSource;
using Kvd::Store::Rules::StorePendingRewardsRules;
using Kvd::Store::Rules::StorePendingRewardStatus;
