#include "TestGame/TestGame.h"

namespace Kvd::Test {

TestRecords::TestRecords() {
    config.dailyBonusRef = &dailyBonus;
    dailyBonus.unlockConditionRef = dailyBonus.bonusConditionRef = &Add<AlwaysMetConditionRef>("bonus_always");
    auto& nextDay = Add<WaitNextPeriodTaskRef>("bonus_next_day");
    nextDay.periodTimeSpan = TimeSpan::Day;
    dailyBonus.updateTask = &nextDay;
    dailyBonus.days.Add(&Add<DailyBonusDayRef>("bonus_day"));
    dailyBonus.daysInWeek = 1;
    dailyBonus.milestones.Add(&Add<DailyBonusMilestoneRef>("bonus_milestone"));
    dailyBonus.milestoneDaysGap = dailyBonus.visibleMilestonesCount = 1;
}

} // namespace Kvd::Test
