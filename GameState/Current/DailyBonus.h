#pragma once
#include "Current/Forward.h"

namespace Kvd::Features::DailyBonus::State {

struct DailyBonusState {
    std::shared_ptr<Task> updateTask;
    bool isClaimedTodayRegular = false;
    bool isClaimedTodayBonus = false;
    int32_t totalDayClaims = 0;
    std::optional<int32_t> lastClaimedMilestoneIndex;
};

} // namespace Kvd::Features::DailyBonus::State
