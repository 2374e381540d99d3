/*
 * Keeps bought or granted rewards in a table until they are consumed or cancelled. Server grants
 * enter as validated, while a pending reward becomes validated once its payment is known, and
 * payments are matched by transaction id or by product and time. Consuming gives the items,
 * removes the row and then lets the middlewares add to the same report. Each addition also trims
 * the oldest unpaid rows.
 */
#include "Store/StorePendingRewardsRules.h"

#include "Records/GameConfig.h"
#include "Records/Prices.h"
#include "Rules/MetaFeature.h"
#include "Server/ServerNotifications/ServerOperationRules.h"
#include "Store/StoreCatalogRules.h"
#include "Store/StorePendingRewardsModel.h"
#include "Text/Format.h"

namespace Kvd::Store::Rules {

using namespace ServerOperations;

DESCRIBE(StorePendingRewardAnalyticsData, FIELDS(priceCents, transactionId, storeProductRef, storeCategoryRef,
                                              ecoSource, source, distributionTag, contentTag, storeBuyOrigin))
DESCRIBE(IapDeveloperPayload, FIELDS(pendingRewardId, topUpProducts))

static const MetaFeature<StorePendingRewardsRules, StorePendingRewardsModel> storePendingRewardsFeature;

StorePendingRewardsRules::StorePendingRewardsRules(PlayRules& rules) : _rules(rules), _rewards(rules.state) {
    // The handlers below capture this, so the object must stay alive and at the same address for
    // as long as they can be called.
    auto& operations = rules.Get<ServerOperationRules>();
    // A grant has no payment to wait for, so it can be consumed at once and can't be cancelled.
    operations.Add<GiveInventoryRewardOperation>([this](const auto& operation) {
        AddPendingReward(operation.reward, {.ecoSource = operation.ecoSource}, StorePendingRewardStatus::Validated);
    });
    operations.Add<GiveStoreProductOperation>([this](const auto& operation) {
        const Ref<StoreProductRef> product = operation.productRef;
        const auto id = _rules.Get<StoreCatalogRules>().GetStoreProductIdByRef(product);
        // Without a store id for the product, no reward is added.
        if (!id) return;
        AddPendingReward(product->reward,
            {.storeProductRef = WeakRef(product),
                .storeCategoryRef = product->categoryRef ? WeakRef(product->categoryRef) : WeakRef<StoreCategoryRef>(),
                .ecoSource = EcoSource::Admin,
                .distributionTag = product->distributionTag,
                .contentTag = product->contentTag},
            StorePendingRewardStatus::Validated, id);
    });
}

bool StorePendingRewardsRules::HasValidatedReward() const {
    return !_rewards.Where(&StorePendingRewardState::status, StorePendingRewardStatus::Validated).IsEmpty();
}

List<PendingRewardInfo> StorePendingRewardsRules::GetIdsByStatus(StorePendingRewardStatus status) const {
    List<PendingRewardInfo> infos;
    for (const auto& row : _rewards.Where(&StorePendingRewardState::status, status)) infos.Add(GetInfo(row.id()));
    return infos;
}

Ref<StoreProductRef> StorePendingRewardsRules::GetProductRef(StorePendingRewardId id) const {
    const WeakRef<StoreProductRef>& link = GetWeakProductRef(id);
    // The link is weak, so its id is compared with the current records instead of being followed.
    // The scan covers all products, and its cost grows with the static data.
    for (const Ref<StoreProductRef> product : _rules.reference->GetAll<StoreProductRef>())
        if (product->id.id == link.GetId()) return product;
    return nullptr;
}

PendingRewardInfo StorePendingRewardsRules::GetInfo(StorePendingRewardId id) const {
    const Ref<StoreProductRef> product = GetProductRef(id);
    const Ref<IapPriceRef> price = product ? product->price.As<IapPriceRef>() : nullptr;
    // A missing product or another kind of price leaves the product id null, which IsPurchaseOf
    // refuses to match.
    return {id, price ? price->iapRef->productId : String(),
        DateTime::FromUnixMilliseconds(_rewards.Get(id)->creationTimestamp)};
}

StorePendingRewardAnalyticsData StorePendingRewardsRules::GetAnalyticsData(StorePendingRewardId id) const {
    const StorePendingRewardState& row = *_rewards.Get(id);
    // The values are positional and must follow the field order of the struct. The two tags share
    // a type, so swapping them would still compile.
    return {row.priceCents, row.transactionId, row.storeProductRef, row.storeCategoryRef, row.ecoSource, row.source,
        row.distributionTag, row.contentTag, row.storeBuyOrigin};
}

bool StorePendingRewardsRules::HasTransaction(StorePendingRewardId id, const String& transactionId) const {
    // Rewards added without a transaction id must not match a payment that has none either, hence
    // the test for empty.
    return !transactionId.IsNullOrEmpty() && GetTransactionId(id) == transactionId;
}

bool StorePendingRewardsRules::IsPurchaseOf(
    StorePendingRewardId id, DateTime purchaseTime, const String& iapProductId) const {
    const PendingRewardInfo info = GetInfo(id);
    if (info.iapProductId.IsNull() || info.iapProductId != iapProductId) return false;
    const int32_t threshold = _rules.configRef.storeSettings->transactionPurchaseTimeThresholdMinutes;
    // The gap counts in both directions and the bound is exclusive. A setting of 0 means 60
    // minutes: a reward created at 12:00 then matches a purchase at 11:01 or 12:59, but not at
    // 13:00.
    return std::abs((purchaseTime - info.creationTime) / TimeSpan::Minute) < (threshold ? threshold : 60);
}

std::optional<StorePendingRewardId> StorePendingRewardsRules::FindPendingReward(
    const String& transactionId, DateTime purchaseTime, const String& iapProductId) const {
    // Both tests run on each row in a single pass and for any status, so the first row that passes
    // either one is returned.
    for (const StorePendingRewardId id : GetIds())
        if (HasTransaction(id, transactionId) || IsPurchaseOf(id, purchaseTime, iapProductId)) return id;
    return {};
}

std::optional<StorePendingRewardId> StorePendingRewardsRules::FindRewardForPayment(
    const String& transactionId, DateTime purchaseTime, const String& iapProductId) const {
    // The whole table is searched by transaction id first, so an earlier row with the same product
    // and a similar time can't win over the exact match. A payment reported twice finds the row it
    // has already validated.
    for (const StorePendingRewardId id : GetIds())
        if (HasTransaction(id, transactionId)) return id;
    // Validated rows are left out, so a second purchase of the same product within the time window
    // is not taken for the one already paid.
    for (const auto& row : _rewards.Where(&StorePendingRewardState::status, StorePendingRewardStatus::Pending))
        if (IsPurchaseOf(row.id(), purchaseTime, iapProductId)) return row.id();
    return {};
}

StorePendingRewardId StorePendingRewardsRules::AddPendingReward(const InventoryRewards& rewards,
    const StorePendingRewardAnalyticsData& data, StorePendingRewardStatus status,
    std::optional<StoreProductId> productId) {
    using Row = StorePendingRewardState;
    Tracked<Row> row = _rewards.Add();
    // The row gets a clone, not the caller's object.
    row.Set(&Row::rewards, std::make_shared<InventoryRewards>(rewards.Clone()));
    row.Set(&Row::productId, productId);
    row.Set(&Row::status, status);
    row.Set(&Row::creationTimestamp, _rules.utcTime().UnixMilliseconds());
    row.Set(&Row::priceCents, data.priceCents);
    row.Set(&Row::transactionId, data.transactionId);
    row.Set(&Row::storeProductRef, data.storeProductRef);
    row.Set(&Row::storeCategoryRef, data.storeCategoryRef);
    row.Set(&Row::ecoSource, data.ecoSource);
    row.Set(&Row::source, data.source);
    row.Set(&Row::distributionTag, data.distributionTag);
    row.Set(&Row::contentTag, data.contentTag);
    row.Set(&Row::storeBuyOrigin, data.storeBuyOrigin);
    // Runs after the status is set, because stale rows are picked by status. With a limit of 3 and
    // pending ids 4, 5 and 6, adding a pending 7 removes 4.
    RemoveStale();
    return row.id();
}

// Removes the oldest rewards whose payment never came, down to the limit. Their ids tell the age: the table fills gaps
// with new rows, and dates can be wrong.
void StorePendingRewardsRules::RemoveStale() {
    const auto waiting = _rewards.Where(&StorePendingRewardState::status, StorePendingRewardStatus::Pending);
    // Missing settings or a limit of 0 switch the trimming off. Validated rows are neither counted
    // nor removed.
    const int32_t limit = _rules.configRef.storeSettings ? _rules.configRef.storeSettings->pendingRewardsLimit : 0;
    while (limit > 0 && waiting.Count() > limit)
        _rewards.Remove(std::ranges::min(IdsOf(waiting), {}, &StorePendingRewardId::id));
}

void StorePendingRewardsRules::MarkPendingRewardAsValidated(StorePendingRewardId id, const String& transactionId) {
    Tracked<StorePendingRewardState> row = _rewards.Get(id);
    row.Set(&StorePendingRewardState::status, StorePendingRewardStatus::Validated);
    // Stored so that a later search by transaction id finds this row.
    row.Set(&StorePendingRewardState::transactionId, transactionId);
}

InventoryGiveReport StorePendingRewardsRules::ConsumePendingReward(StorePendingRewardId rewardId) {
    if (GetStatus(rewardId) != StorePendingRewardStatus::Validated)
        throw InvalidOperationException(
            Format("Can't consume pending reward {0} because it is not validated", rewardId.id));
    // Read before the row is removed, because the link to the product is kept in the row.
    const Ref<StoreProductRef> product = GetProductRef(rewardId);
    InventoryGiveReporter reporter;
    // GetReport returns a reference to the row's rewards, so the row has to stay until Give is
    // done.
    _rules.inventory.Give(GetReport(rewardId), reporter);
    // Before the middlewares: if one of them throws, the reward must not be given again.
    _rewards.Remove(rewardId);
    // Middlewares run in the order they were added and receive a null product if the reward has
    // none. The report is taken after the loop, so it includes what they give.
    for (const Middleware& middleware : _middlewares) middleware(product, reporter);
    return reporter.GetReport();
}

void StorePendingRewardsRules::CancelPendingReward(StorePendingRewardId rewardId) {
    if (GetStatus(rewardId) == StorePendingRewardStatus::Validated)
        throw InvalidOperationException(Format("Can't cancel pending reward {0} because it is validated", rewardId.id));
    _rewards.Remove(rewardId);
}

} // namespace Kvd::Store::Rules
