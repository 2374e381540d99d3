#include "Current/AfkRewards.h"

#include "Types/Describe.h"

namespace Kvd::AfkRewards::State {

DESCRIBE(AfkRewardState, FIELDS(afkRewardRef, isActive, producedCount, startTime) UNIQUE(afkRewardRef))

} // namespace Kvd::AfkRewards::State
