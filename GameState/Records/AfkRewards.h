#pragma once
#include "Records/Features.h"
#include "Records/Inventory.h"
#include "Reference/Expressions.h"

namespace Kvd::AfkRewards::Reference {

struct AfkRewardConfigRef : LockableFeatureConfigRef {
    Ref<StoreProductRef> adsBoostProductRef;
    List<Ref<AfkRewardRef>> afkRewards;
    int32_t badgeMinTimeoutSeconds = 0;
    List<Ref<StoreProductRef>> boostProductRefs;
    Map<Ref<AfkRewardRef>, int64_t> initialAfkCount;
    LocalizedStringId lidAfkNoRewards;
    LocalizedStringId lidAfkRewardsCollected;
    LocalizedStringId lidFeatureLockedHint;
};

struct AfkRewardRef : InventoryRef {
    Ref<ConditionRef> activityCondition;
    bool canExceedLimit = false;
    int32_t countPerInterval = 0;
    int32_t interval = 0;
    int32_t limit = 0;
    RewardsExpression rewards;
    bool showLimit = false;
};

} // namespace Kvd::AfkRewards::Reference
