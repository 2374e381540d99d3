#include "Current/DailyBonus.h"

#include "Types/Describe.h"

namespace Kvd::Features::DailyBonus::State {

DESCRIBE(DailyBonusState,
    FIELDS(updateTask, isClaimedTodayRegular, isClaimedTodayBonus, totalDayClaims, lastClaimedMilestoneIndex))

} // namespace Kvd::Features::DailyBonus::State
