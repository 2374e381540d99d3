#include "Current/Store.h"

#include "Types/Describe.h"

namespace Kvd::Store::Rules {

DESCRIBE(StoreProductStatus, VALUES(Idle, Added, Cooldown))
DESCRIBE(StoreProductState,
    FIELDS(productRef, status, disableTask, removeTask, cooldownTask, creationDate, isForceEnabled) UNIQUE(productRef))
DESCRIBE(StoreProductTrackerState, FIELDS(productRef, totalBoughtCount) UNIQUE(productRef))
DESCRIBE(StorePendingRewardStatus, VALUES(Pending, Validated))
DESCRIBE(StorePendingRewardSource, VALUES(Store, TopUp, Offerwall))
DESCRIBE(StorePendingRewardState,
    FIELDS(rewards, productId, status, creationTimestamp, priceCents, transactionId, storeProductRef, storeCategoryRef,
        ecoSource, source, distributionTag, contentTag, storeBuyOrigin))
DESCRIBE(StorePopupState, FIELDS(keyRef, showCount, cooldownTill, resetTask) UNIQUE(keyRef))
DESCRIBE(StorePopupCommonState, FIELDS(cooldownTill))
DESCRIBE(StoreCommonState, FIELDS(showDebugProductIds, suppressOfferPopups))
DESCRIBE(IapTrackerState, FIELDS(paymentDate, amountMils))
DESCRIBE(IapTrackersCommonState, FIELDS(lastPaymentDate, totalPaymentsMils))

} // namespace Kvd::Store::Rules
