#pragma once
#include "Advertising/AdShowRules.h"
#include "Current/Store.h"
#include "Rules/PlayRules.h"
#include "Store/StoreCatalogRules.h"
#include "Store/StorePendingRewardsRules.h"

namespace Kvd::Store::Rules {

struct SuccessfulBuy {
    StorePendingRewardId validatedPendingRewardId;
};
struct InvalidPendingRewardId {};
struct PendingRewardNotFound {};
using IEndBuyResult = std::variant<SuccessfulBuy, InvalidPendingRewardId, PendingRewardNotFound>;

// Purchases of the catalogue's products, and their statistics. A purchase gives nothing itself: it adds a pending
// reward.
class StoreRules final : public IStartupRules {
public:
    using AnalyticsData = StorePendingRewardAnalyticsData;

    explicit StoreRules(PlayRules& rules);

    // Returns the first of the products that is on offer.
    std::optional<StoreProductId> GetAvailableTopUpProduct(const List<Ref<StoreProductRef>>& products) const;
    int32_t GetTotalBoughtCount(Ref<StoreProductRef> product) const;
    int64_t GetTotalBoughtCount(Ref<StoreProductGroupRef> group) const;
    int64_t GetTotalBoughtCount(const List<Ref<StoreProductRef>>& products) const;
    // Mils are thousandths of a currency unit.
    int64_t GetTotalIapPaymentMils() const { return _paymentTotals->totalPaymentsMils; }
    int64_t GetAverageIapPaymentMils() const {
        return GetIapPaymentsCount() ? GetTotalIapPaymentMils() / GetIapPaymentsCount() : 0;
    }
    DateTime GetLastIapPaymentDate() const { return _paymentTotals->lastPaymentDate; }
    int32_t GetIapPaymentsCount() const { return _payments.Count(); }

    // Each command throws unless the product is on offer and has that kind of price. All but the real-money one also
    // throw for a locked or disabled product.
    void BuyForFree(StoreProductId productId, const String& transactionId, const AnalyticsData& data);
    void BuyForInventory(StoreProductId productId, const String& transactionId, const AnalyticsData& data);
    StorePendingRewardId BeginBuyForIap(
        StoreProductId productId, const String& iapProductId, const AnalyticsData& data);
    AdShowId BeginBuyForAds(StoreProductId productId, const AnalyticsData& data);
    void BuyForAdsWithSkip(StoreProductId productId, const AnalyticsData& data);
    void EndBuyForAds(
        AdShowId adShowId, bool isSucceeded, const String& transactionId, std::optional<int64_t> revenueMicros);

    // Validates the reward of a confirmed payment. A repeated confirmation changes nothing.
    IEndBuyResult EndBuyForIap(std::optional<StorePendingRewardId> rewardId, const String& transactionId,
        DateTime purchaseTime, const String& iapProductId);
    // Like EndBuyForIap, but never drops a payment: if its reward is gone, the product that is sold under this id is
    // granted. The caller must not report a transaction again once its reward is consumed.
    IEndBuyResult SettlePayment(std::optional<StorePendingRewardId> rewardId, const String& transactionId,
        DateTime purchaseTime, const String& iapProductId);
    void TrackIapPayment(Ref<IapRefBase> iap);

    const StoreCatalogRules& catalog;

private:
    void Start() override;

    void AddConditionsAndTasks();
    template<class Price> const Price& PriceOf(StoreProductId productId) const;
    void CheckIsOpen(StoreProductId productId) const;
    void CheckInstantPurchase(StoreProductId productId, const String& transactionId) const;
    Ref<AdPlacementRef> GetReadyPlacement(StoreProductId productId) const;
    bool IsWaitingForAd(StorePendingRewardId rewardId, Ref<AdPlacementRef> placement) const;
    StorePendingRewardId AddReward(StoreProductId productId, AnalyticsData data, StorePendingRewardStatus status);
    std::optional<StorePendingRewardId> AddRewardForPayment(const String& iapProductId);
    void GiveInstantReward(StoreProductId productId, const AnalyticsData& data);
    void Validate(StorePendingRewardId rewardId, const String& transactionId);
    void CountPurchase(Ref<StoreProductRef> product);

    PlayRules& _rules;
    StorePendingRewardsRules& _pending;
    AdShowRules& _adShows;
    TrackedTable<StoreProductTrackerState> _purchases;
    TrackedTable<IapTrackerState> _payments;
    Tracked<IapTrackersCommonState> _paymentTotals;
};

} // namespace Kvd::Store::Rules

using Kvd::Store::Rules::IEndBuyResult;
using Kvd::Store::Rules::InvalidPendingRewardId;
using Kvd::Store::Rules::PendingRewardNotFound;
using Kvd::Store::Rules::StoreRules;
using Kvd::Store::Rules::SuccessfulBuy;
