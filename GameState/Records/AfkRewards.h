#pragma once
#include "Records/Features.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"
#include "Reference/Expressions.h"

namespace Kvd::AfkRewards::Reference {

// What the player earns while he is away.
struct AfkRewardConfigRef : LockableFeatureConfigRef {
    Ref<StoreProductRef> adsBoostProductRef;
    List<Ref<AfkRewardRef>> afkRewards;
    int32_t badgeMinTimeoutSeconds = 0; // seconds of earning after which the button has a badge
    List<Ref<StoreProductRef>> boostProductRefs;
    Map<Ref<AfkRewardRef>, int64_t> initialAfkCount; // units of each reward that wait for the player from the start
    LocalizedStringId lidAfkNoRewards;
    LocalizedStringId lidAfkRewardsCollected;
    LocalizedStringId lidFeatureLockedHint;
};

struct AfkRewardRef : InventoryRef {
    Ref<ConditionRef> activityCondition; // earned only while it is met
    bool canExceedLimit = false;
    int32_t countPerInterval = 0;
    int32_t interval = 0; // seconds in which countPerInterval units are earned; 0 earns nothing
    int32_t limit = 0;    // most units that wait to be taken; 0 is no limit
    RewardsExpression rewards;
    bool showLimit = false;
};

} // namespace Kvd::AfkRewards::Reference
