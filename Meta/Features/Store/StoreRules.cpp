#include "Store/StoreRules.h"

#include "Current/Advertising.h"
#include "Diagnostics/Log.h"
#include "Records/Advertising.h"
#include "Records/CounterTasks.h"
#include "Records/FeatureConditions.h"
#include "Records/PlayerConditions.h"
#include "Records/Prices.h"
#include "Records/Store.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"
#include "Store/StoreServerProtocol.h"
#include "Text/Format.h"

namespace Kvd::Store::Rules {

static const MetaFeature<StoreRules, StoreServerProtocol> storeFeature;

StoreRules::StoreRules(PlayRules& rules)
    : catalog(rules.Get<StoreCatalogRules>()), _rules(rules), _pending(rules.Get<StorePendingRewardsRules>()),
      _adShows(rules.Get<AdShowRules>()), _purchases(rules.state), _payments(rules.state), _paymentTotals(rules.state) {
    AddConditionsAndTasks();
}

void StoreRules::AddConditionsAndTasks() {
    const auto ofProduct = [this](const auto& record) { return GetTotalBoughtCount(record.productRef); };
    const auto ofProducts = [this](const auto& record) { return GetTotalBoughtCount(record.productRefs); };
    _rules.taskRules.Add<StorePurchaseCountTaskRef>(ofProduct);
    _rules.taskRules.Add<StorePurchaseMultipleCountTaskRef>(ofProducts);
    _rules.taskRules.Add<StorePurchaseCategoryCountTaskRef>([=](const auto& task) {
        int64_t count = 0;
        for (const Ref<StoreCategoryRef> category : task.categories) count += ofProducts(*category);
        return count;
    });

    ConditionRules& conditions = _rules.conditionRules;
    conditions.Add<StoreTotalPurchaseCountConditionRef>(ofProduct, &StoreTotalPurchaseCountConditionRef::count);
    conditions.Add<ExchangeEventExchangeCountConditionRef>(ofProducts, &ExchangeEventExchangeCountConditionRef::count);
    conditions.Add<HordeEventExchangeCountConditionRef>(ofProducts, &HordeEventExchangeCountConditionRef::count);
    conditions.Add<StoreProductGroupKeyPurchaseCountConditionRef>([this](const auto& condition) {
        return GetTotalBoughtCount(condition.groupRef);
    }, &StoreProductGroupKeyPurchaseCountConditionRef::count);
    conditions.Add<AveragePaymentConditionRef>(
        [this](const auto&) { return GetAverageIapPaymentMils() / 1000; }, &AveragePaymentConditionRef::averagePayment);
    conditions.Add<TotalPaymentConditionRef>(
        [this](const auto&) { return GetTotalIapPaymentMils(); }, &TotalPaymentConditionRef::totalPayment);
    conditions.Add<TimeFromLastPaymentConditionRef>([this](const auto&) {
        return _rules.utcTime() - _rules.BegunAt(GetLastIapPaymentDate());
    }, &TimeFromLastPaymentConditionRef::timeSpan);
}

std::optional<StoreProductId> StoreRules::GetAvailableTopUpProduct(const List<Ref<StoreProductRef>>& products) const {
    for (const Ref<StoreProductRef> product : products)
        if (const auto id = catalog.GetAvailableProductId(product)) return id;
    return {};
}

int32_t StoreRules::GetTotalBoughtCount(Ref<StoreProductRef> product) const {
    return _purchases.GetOrDefault(&StoreProductTrackerState::productRef, product).totalBoughtCount;
}

int64_t StoreRules::GetTotalBoughtCount(Ref<StoreProductGroupRef> group) const {
    int64_t count = 0;
    for (const auto& row : _purchases.All())
        if (row->productRef->groupRef == group) count += row->totalBoughtCount;
    return count;
}

int64_t StoreRules::GetTotalBoughtCount(const List<Ref<StoreProductRef>>& products) const {
    int64_t count = 0;
    for (const Ref<StoreProductRef> product : products) count += GetTotalBoughtCount(product);
    return count;
}

template<class Price> const Price& StoreRules::PriceOf(StoreProductId productId) const {
    if (const Ref<Price> price = catalog.GetPrice(productId).As<Price>()) return *price;
    throw InvalidOperationException(
        Format("Can't buy {0} because its price is no {1}", productId.id, TypeOf<Price>().name));
}

void StoreRules::CheckIsOpen(StoreProductId productId) const {
    if (catalog.IsLocked(productId) || catalog.IsDisabled(productId))
        throw InvalidOperationException(Format("Can't buy {0} because product is locked or disabled", productId.id));
}

void StoreRules::CheckInstantPurchase(StoreProductId productId, const String& transactionId) const {
    if (transactionId.IsNullOrEmpty())
        throw InvalidOperationException(
            "Transaction is required to connect analytics of spending price and getting reward");
    if (!catalog.IsAvailable(productId))
        throw InvalidOperationException(
            Format("Can't buy {0} with transaction {1} because product is not available in catalog", productId.id,
                transactionId));
    CheckIsOpen(productId);
}

void StoreRules::BuyForFree(StoreProductId productId, const String& transactionId, const AnalyticsData& data) {
    CheckInstantPurchase(productId, transactionId);
    PriceOf<FreePriceRef>(productId); // throws for a product with another price
    GiveInstantReward(productId, data);
}

void StoreRules::BuyForInventory(StoreProductId productId, const String& transactionId, const AnalyticsData& data) {
    CheckInstantPurchase(productId, transactionId);
    _rules.inventory.Take(PriceOf<InventoryPriceRef>(productId).inventoryPrice);
    GiveInstantReward(productId, data);
}

StorePendingRewardId StoreRules::BeginBuyForIap(
    StoreProductId productId, const String& iapProductId, const AnalyticsData& data) {
    const IapRef& iap = *PriceOf<IapPriceRef>(productId).iapRef;
    if (iapProductId != iap.productId)
        throw InvalidOperationException(
            Format("IAP product id does not match actual: {0} expected: {1}. Product id {2}", iapProductId,
                iap.productId, productId.id));
    if (!catalog.IsAvailable(productId))
        throw InvalidOperationException(
            Format("Can't buy {0} because product is not available in catalog", productId.id));
    AnalyticsData priced = data;
    priced.priceCents = iap.defaultPriceMils / 10;
    return AddReward(productId, std::move(priced), StorePendingRewardStatus::Pending);
}

Ref<AdPlacementRef> StoreRules::GetReadyPlacement(StoreProductId productId) const {
    const Ref<AdPlacementRef> placement = PriceOf<AdsPriceRef>(productId).placementRef;
    if (_adShows.placements.GetAdPlacementStatus(placement) != AdPlacementStatus::Ready)
        throw InvalidOperationException(Format("The ad placement '{0}' not ready.", placement->id));
    return placement;
}

AdShowId StoreRules::BeginBuyForAds(StoreProductId productId, const AnalyticsData& data) {
    if (!catalog.IsAvailable(productId)) throw InvalidOperationException("Product is not available.");
    if (_adShows.HasCurrentAdShow()) throw InvalidOperationException("The previous ad show is not completed.");
    if (_adShows.IsSkipEnabled())
        throw InvalidOperationException("Cannot use BeginBuyForAds when skip mode is enabled.");
    const Ref<AdPlacementRef> placement = GetReadyPlacement(productId);
    CheckIsOpen(productId);
    return _adShows.BeginAdShow(placement, AddReward(productId, data, StorePendingRewardStatus::Pending));
}

void StoreRules::BuyForAdsWithSkip(StoreProductId productId, const AnalyticsData& data) {
    if (!catalog.IsAvailable(productId)) throw InvalidOperationException("Product is not available.");
    if (!_adShows.IsSkipEnabled())
        throw InvalidOperationException("Cannot use BuyForAdsWithSkip when skip mode is disabled");
    const Ref<AdPlacementRef> placement = GetReadyPlacement(productId);
    CheckInstantPurchase(productId, data.transactionId);
    _adShows.SkipAdShow(placement);
    GiveInstantReward(productId, data);
}

// A show can be begun with any reward id, so the id alone does not prove that an advert pays for the reward.
bool StoreRules::IsWaitingForAd(StorePendingRewardId rewardId, Ref<AdPlacementRef> placement) const {
    if (!_pending.HasPendingRewardId(rewardId) || _pending.GetStatus(rewardId) != StorePendingRewardStatus::Pending)
        return false;
    const Ref<StoreProductRef> product = _pending.GetProductRef(rewardId);
    const Ref<AdsPriceRef> price = product ? product->price.As<AdsPriceRef>() : nullptr;
    return price && price->placementRef == placement;
}

void StoreRules::EndBuyForAds(
    AdShowId adShowId, bool isSucceeded, const String& transactionId, std::optional<int64_t> revenueMicros) {
    if (!_adShows.GetPendingRewardId(adShowId))
        throw InvalidOperationException(
            Format("Trying to end buy for ads that does not have pendingRewardId. adShowId={0}", adShowId.id));
    const AdShowInfo show = _adShows.EndAdShow(adShowId, isSucceeded, revenueMicros);
    if (!IsWaitingForAd(show.pendingRewardId, show.placementRef)) return;
    if (isSucceeded)
        Validate(show.pendingRewardId, transactionId);
    else
        _pending.CancelPendingReward(show.pendingRewardId);
}

IEndBuyResult StoreRules::EndBuyForIap(std::optional<StorePendingRewardId> rewardId, const String& transactionId,
    DateTime purchaseTime, const String& iapProductId) {
    if (!rewardId) rewardId = _pending.FindRewardForPayment(transactionId, purchaseTime, iapProductId);
    if (!rewardId) {
        LOG(Error, "Pending reward for transaction {0} purchased at {1} for product {2} not found", transactionId,
            purchaseTime, iapProductId);
        return PendingRewardNotFound();
    }
    if (!_pending.HasPendingRewardId(*rewardId) || _pending.GetStatus(*rewardId) != StorePendingRewardStatus::Pending) {
        LOG(Error, "Pending reward {0} is wrong. Probably duplicated call to EndBuyForIap", rewardId->id);
        return InvalidPendingRewardId();
    }
    Validate(*rewardId, transactionId);
    return SuccessfulBuy{*rewardId};
}

IEndBuyResult StoreRules::SettlePayment(std::optional<StorePendingRewardId> rewardId, const String& transactionId,
    DateTime purchaseTime, const String& iapProductId) {
    if (!rewardId || !_pending.HasPendingRewardId(*rewardId))
        rewardId = _pending.FindRewardForPayment(transactionId, purchaseTime, iapProductId);
    if (!rewardId) rewardId = AddRewardForPayment(iapProductId);
    return EndBuyForIap(rewardId, transactionId, purchaseTime, iapProductId);
}

// Several products may be sold under one id; one that is on offer comes first.
std::optional<StorePendingRewardId> StoreRules::AddRewardForPayment(const String& iapProductId) {
    Ref<StoreProductRef> sold;
    for (const Ref<StoreProductRef> product : _rules.reference->GetAll<StoreProductRef>()) {
        const Ref<IapPriceRef> price = product->price.As<IapPriceRef>();
        if (!price || price->iapRef->productId != iapProductId) continue;
        if (!sold || (!catalog.GetAvailableProductId(sold) && catalog.GetAvailableProductId(product))) sold = product;
    }
    if (!sold) return {};
    return _pending.AddPendingReward(sold->reward,
        {.priceCents = sold->price.As<IapPriceRef>()->iapRef->defaultPriceMils / 10,
            .storeProductRef = WeakRef(sold),
            .ecoSource = EcoSource::Store,
            .distributionTag = sold->distributionTag,
            .contentTag = sold->contentTag},
        StorePendingRewardStatus::Pending, catalog.GetStoreProductIdByRef(sold));
}

// The reward always names the product that was bought, whatever the sender says: it decides which purchase is counted.
StorePendingRewardId StoreRules::AddReward(
    StoreProductId productId, AnalyticsData data, StorePendingRewardStatus status) {
    const Ref<StoreProductRef> product = catalog.GetProductRef(productId);
    if (data.storeProductRef != WeakRef(product)) {
        data.storeProductRef = WeakRef(product);
        data.storeCategoryRef = product->categoryRef ? WeakRef(product->categoryRef) : WeakRef<StoreCategoryRef>();
    }
    return _pending.AddPendingReward(product->reward, data, status, productId);
}

void StoreRules::GiveInstantReward(StoreProductId productId, const AnalyticsData& data) {
    AddReward(productId, data, StorePendingRewardStatus::Validated);
    CountPurchase(catalog.GetProductRef(productId));
}

void StoreRules::Validate(StorePendingRewardId rewardId, const String& transactionId) {
    _pending.MarkPendingRewardAsValidated(rewardId, transactionId);
    const Ref<StoreProductRef> product = _pending.GetProductRef(rewardId);
    if (!product) return;
    CountPurchase(product);
    if (const auto price = product->price.As<IapPriceRef>()) TrackIapPayment(price->iapRef);
}

void StoreRules::CountPurchase(Ref<StoreProductRef> product) {
    Increase(_purchases.GetOrAdd(&StoreProductTrackerState::productRef, product),
        &StoreProductTrackerState::totalBoughtCount);
}

void StoreRules::TrackIapPayment(Ref<IapRefBase> iap) {
    Tracked<IapTrackerState> payment = _payments.Add();
    payment.Set(&IapTrackerState::paymentDate, _rules.utcTime());
    payment.Set(&IapTrackerState::amountMils, iap->defaultPriceMils);
    _paymentTotals.Set(&IapTrackersCommonState::lastPaymentDate, _rules.utcTime());
    Increase(_paymentTotals, &IapTrackersCommonState::totalPaymentsMils, iap->defaultPriceMils);
}

void StoreRules::Start() {
    if (GetIapPaymentsCount() == 0) _paymentTotals.Set(&IapTrackersCommonState::lastPaymentDate, DateTime::UnixEpoch);
}

} // namespace Kvd::Store::Rules
