#include "Records/Tasks.h"

#include "Types/Describe.h"

namespace Kvd::Tasks::Reference {

DESCRIBE(TaskRef, BASE(EntityRef))
DESCRIBE(TimeBasedTaskRef, BASE(TaskRef))
DESCRIBE(ValueBasedTaskRef, BASE(TaskRef) FIELDS(count))
DESCRIBE(CompletedTaskRef, BASE(TaskRef))
DESCRIBE(InfiniteTaskRef, BASE(TaskRef))
DESCRIBE(InverseTaskRef, BASE(TaskRef) FIELDS(task))
DESCRIBE(WhenAllTaskRef, BASE(TaskRef) FIELDS(tasks))
DESCRIBE(WhenAnyTaskRef, BASE(TaskRef) FIELDS(tasks))
DESCRIBE(WaitConditionMetTaskRef, BASE(TaskRef) FIELDS(condition))
DESCRIBE(TimerTaskRef, BASE(TimeBasedTaskRef) FIELDS(timerTimeSpan))
DESCRIBE(ActivePeriodTaskRef, BASE(TimeBasedTaskRef) FIELDS(activeDurationTimeSpan, periodTimeSpan, startDateTime))
DESCRIBE(WaitNextPeriodTaskRef, BASE(TimeBasedTaskRef) FIELDS(periodTimeSpan, startDateTime))

} // namespace Kvd::Tasks::Reference

namespace Kvd::Reference {

DESCRIBE(GameplayTaskRef, BASE(ValueBasedTaskRef))

} // namespace Kvd::Reference

namespace Kvd::Features::Schedule::Reference {

DESCRIBE(ScheduleCompleteTaskRef, BASE(TimeBasedTaskRef) FIELDS(scheduleRef))
DESCRIBE(ScheduleNextStartTaskRef, BASE(TimeBasedTaskRef) FIELDS(scheduleRef))
DESCRIBE(ScheduleSubPeriodCompleteTaskRef, BASE(TimeBasedTaskRef) FIELDS(scheduleRef, startOffset))

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::BattlePass::Conditions::Reference {

DESCRIBE(WaitBattlePassExpireTaskRef, BASE(TimeBasedTaskRef) FIELDS(battlePassRef))
DESCRIBE(WaitTimeIntervalFromBattlePassStartedTaskRef,
    BASE(TimeBasedTaskRef) FIELDS(battlePassRef, timeFromBattlePassStarted))

} // namespace Kvd::BattlePass::Conditions::Reference
