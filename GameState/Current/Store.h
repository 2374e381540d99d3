#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"
#include "Reference/WeakRef.h"

namespace Kvd::Store::Rules {

enum class StoreProductStatus : int32_t { Idle, Added, Cooldown };
DESCRIBED(StoreProductStatus)

struct StoreProductState {
    Ref<StoreProductRef> productRef;
    StoreProductStatus status{};
    std::shared_ptr<Task> disableTask; // ends the offer
    std::shared_ptr<Task> removeTask;
    std::shared_ptr<Task> cooldownTask; // until the product returns
    DateTime creationDate;
    bool isForceEnabled = false;
};

struct StoreProductTrackerState {
    Ref<StoreProductRef> productRef;
    int32_t totalBoughtCount = 0;
};

enum class StorePendingRewardStatus : int32_t { Pending, Validated };
DESCRIBED(StorePendingRewardStatus)

enum class StorePendingRewardSource : int32_t { Store, TopUp, Offerwall };
DESCRIBED(StorePendingRewardSource)

// A purchase whose rewards are still to be handed out.
struct StorePendingRewardState {
    std::shared_ptr<InventoryRewards> rewards = std::make_shared<InventoryRewards>();
    std::optional<StoreProductId> productId;
    StorePendingRewardStatus status{};
    int64_t creationTimestamp = 0; // in milliseconds since 1970
    int64_t priceCents = 0;
    String transactionId;
    WeakRef<StoreProductRef> storeProductRef;
    WeakRef<StoreCategoryRef> storeCategoryRef;
    EcoSource ecoSource{};
    StorePendingRewardSource source{};
    String distributionTag;
    String contentTag;
    StoreBuyOriginAnalytics storeBuyOrigin{};
};

struct StorePopupState {
    Ref<StoreKeyRef> keyRef;
    int32_t showCount = 0;
    DateTime cooldownTill; // not shown before
    std::shared_ptr<Task> resetTask;
};

struct StorePopupCommonState {
    DateTime cooldownTill;
};

struct StoreCommonState {
    bool showDebugProductIds = false;
    bool suppressOfferPopups = false;
};

// A payment.
struct IapTrackerState {
    DateTime paymentDate;
    int64_t amountMils = 0; // in thousandths
};

struct IapTrackersCommonState {
    DateTime lastPaymentDate;
    int64_t totalPaymentsMils = 0; // in thousandths
};

} // namespace Kvd::Store::Rules
