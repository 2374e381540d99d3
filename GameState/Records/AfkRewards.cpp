#include "Records/AfkRewards.h"

#include "Types/Describe.h"

namespace Kvd::AfkRewards::Reference {

DESCRIBE(AfkRewardConfigRef,
    BASE(LockableFeatureConfigRef) FIELDS(adsBoostProductRef, afkRewards, badgeMinTimeoutSeconds, boostProductRefs,
        initialAfkCount, lidAfkNoRewards, lidAfkRewardsCollected, lidFeatureLockedHint))
DESCRIBE(AfkRewardRef,
    BASE(InventoryRef) FIELDS(activityCondition, canExceedLimit, countPerInterval, interval, limit, rewards, showLimit))

} // namespace Kvd::AfkRewards::Reference
