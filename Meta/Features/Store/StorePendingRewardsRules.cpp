#include "Store/StorePendingRewardsRules.h"

#include "Records/Store.h"
#include "Rules/MetaFeature.h"
#include "Server/ServerNotifications/ServerOperationRules.h"
#include "Store/StorePendingRewardsModel.h"
#include "Text/Format.h"

namespace Kvd::Store::Rules {

using namespace ServerOperations;

namespace {

const MetaFeature<StorePendingRewardsRules, StorePendingRewardsModel> storePendingRewardsFeature;

} // namespace

StorePendingRewardsRules::StorePendingRewardsRules(PlayRules& rules)
    : _rules(rules), _rewards(rules.state), _products(rules.state) {
    auto& operations = rules.Get<ServerOperationRules>();
    operations.Add<GiveInventoryRewardOperation>([this](const auto& operation) {
        AddPendingReward(operation.reward, {.ecoSource = operation.ecoSource}, StorePendingRewardStatus::Validated);
    });
    operations.Add<GiveStoreProductOperation>([this](const auto& operation) {
        const Ref<StoreProductRef> product = operation.productRef;
        const auto offer = _products.Find(&StoreProductState::productRef, product);
        AddPendingReward(product->reward,
            {.storeProductRef = WeakRef(product),
                .storeCategoryRef = product->categoryRef ? WeakRef(product->categoryRef) : WeakRef<StoreCategoryRef>(),
                .ecoSource = EcoSource::Admin,
                .distributionTag = product->distributionTag,
                .contentTag = product->contentTag},
            StorePendingRewardStatus::Validated, offer ? std::optional(offer.id()) : std::nullopt);
    });
}

bool StorePendingRewardsRules::HasValidatedReward() const {
    return !_rewards.Where(&StorePendingRewardState::status, StorePendingRewardStatus::Validated).IsEmpty();
}

StorePendingRewardId StorePendingRewardsRules::AddPendingReward(const InventoryRewards& rewards,
    const StorePendingRewardAnalyticsData& data, StorePendingRewardStatus status,
    std::optional<StoreProductId> productId) {
    using Row = StorePendingRewardState;
    Tracked<Row> row = _rewards.Add();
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
    RemoveStale();
    return row.id();
}

// Payments that never came.
void StorePendingRewardsRules::RemoveStale() {
    const auto waiting = _rewards.Where(&StorePendingRewardState::status, StorePendingRewardStatus::Pending);
    const int32_t limit = _rules.configRef.storeSettings ? _rules.configRef.storeSettings->pendingRewardsLimit : 0;
    while (limit > 0 && waiting.Count() > limit) {
        Tracked<StorePendingRewardState> oldest;
        for (const auto& row : waiting)
            if (!oldest || row->creationTimestamp < oldest->creationTimestamp) oldest = row;
        _rewards.Remove(oldest.id());
    }
}

InventoryGiveReport StorePendingRewardsRules::ConsumePendingReward(StorePendingRewardId rewardId) {
    const Tracked<StorePendingRewardState> row = _rewards.Get(rewardId);
    if (row->status != StorePendingRewardStatus::Validated)
        throw InvalidOperationException(
            Format("Can't consume pending reward {0} because it is not validated", rewardId.id));
    InventoryGiveReport report = _rules.inventory.Give(*row->rewards);
    _rewards.Remove(rewardId);
    return report;
}

void StorePendingRewardsRules::CancelPendingReward(StorePendingRewardId rewardId) {
    if (_rewards.Get(rewardId)->status == StorePendingRewardStatus::Validated)
        throw InvalidOperationException(Format("Can't cancel pending reward {0} because it is validated", rewardId.id));
    _rewards.Remove(rewardId);
}

} // namespace Kvd::Store::Rules
