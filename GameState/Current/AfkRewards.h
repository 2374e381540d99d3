#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Events.h"

namespace Kvd::AfkRewards::State {

struct AfkRewardState {
    Ref<AfkRewardRef> afkRewardRef;
    bool isActive = false;
    int64_t producedCount = 0;
    DateTime startTime;
};

} // namespace Kvd::AfkRewards::State
