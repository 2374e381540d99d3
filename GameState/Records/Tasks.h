#pragma once
#include "Records/Forward.h"

namespace Kvd::Tasks::Reference {

struct TaskRef : EntityRef {};

struct TimeBasedTaskRef : TaskRef {

protected:
    TimeBasedTaskRef() = default;
};

struct ValueBasedTaskRef : TaskRef {
    int32_t count = 0;

protected:
    ValueBasedTaskRef() = default;
};

struct CompletedTaskRef : TaskRef {};

struct InfiniteTaskRef : TaskRef {};

struct InverseTaskRef : TaskRef {
    Ref<TaskRef> task;
};

struct WhenAllTaskRef : TaskRef {
    List<Ref<TaskRef>> tasks;
};

struct WhenAnyTaskRef : TaskRef {
    List<Ref<TaskRef>> tasks;
};

struct WaitConditionMetTaskRef : TaskRef {
    Ref<ConditionRef> condition;
};

struct TimerTaskRef : TimeBasedTaskRef {
    TimeSpan timerTimeSpan;
};

struct ActivePeriodTaskRef : TimeBasedTaskRef {
    TimeSpan activeDurationTimeSpan;
    TimeSpan periodTimeSpan;
    DateTime startDateTime = DateTime::UnixEpoch;
};

struct WaitNextPeriodTaskRef : TimeBasedTaskRef {
    TimeSpan periodTimeSpan;
    DateTime startDateTime = DateTime::UnixEpoch;
};

} // namespace Kvd::Tasks::Reference

namespace Kvd::Reference {

struct GameplayTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Reference

namespace Kvd::Features::Schedule::Reference {

struct ScheduleCompleteTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
};

struct ScheduleNextStartTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
};

struct ScheduleSubPeriodCompleteTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
    TimeSpan startOffset;
};

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::BattlePass::Conditions::Reference {

struct WaitBattlePassExpireTaskRef : TimeBasedTaskRef {
    Ref<BattlePassRef> battlePassRef;
};

struct WaitTimeIntervalFromBattlePassStartedTaskRef : TimeBasedTaskRef {
    Ref<BattlePassRef> battlePassRef;
    TimeSpan timeFromBattlePassStarted;
};

} // namespace Kvd::BattlePass::Conditions::Reference
