#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"

namespace Kvd::Tasks::Reference {

// Something that completes by itself once it was started.
struct TaskRef : EntityRef {};

// Completes with time.
struct TimeBasedTaskRef : TaskRef {

protected:
    TimeBasedTaskRef() = default;
};

// Completes with what the player does.
struct ValueBasedTaskRef : TaskRef {
    int32_t count = 0; // how often it must happen after the start of the task

protected:
    ValueBasedTaskRef() = default;
};

// Is complete from the start.
struct CompletedTaskRef : TaskRef {};

// A task that is never completed.
struct InfiniteTaskRef : TaskRef {};

// Is complete as long as the other isn't.
struct InverseTaskRef : TaskRef {
    Ref<TaskRef> task;
};

struct WhenAllTaskRef : TaskRef {
    List<Ref<TaskRef>> tasks;
};

struct WhenAnyTaskRef : TaskRef {
    List<Ref<TaskRef>> tasks;
};

// Is complete as long as the condition is met.
struct WaitConditionMetTaskRef : TaskRef {
    Ref<ConditionRef> condition;
};

struct TimerTaskRef : TimeBasedTaskRef {
    TimeSpan timerTimeSpan;
};

// Completes when the active part of its period ends. Times are UTC.
struct ActivePeriodTaskRef : TimeBasedTaskRef {
    TimeSpan activeDurationTimeSpan; // length of the active part, which begins with the period
    TimeSpan periodTimeSpan;         // 0 is a single period
    DateTime startDateTime = DateTime::UnixEpoch;
};

// Completes with its period. Times are UTC.
struct WaitNextPeriodTaskRef : TimeBasedTaskRef {
    TimeSpan periodTimeSpan; // 0 never completes
    DateTime startDateTime = DateTime::UnixEpoch;
};

} // namespace Kvd::Tasks::Reference

namespace Kvd::Reference {

struct GameplayTaskRef : ValueBasedTaskRef {};

} // namespace Kvd::Reference

namespace Kvd::Features::Schedule::Reference {

// Completes with the period of the schedule, or at once when there is none.
struct ScheduleCompleteTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
};

// Completes when the next period of the schedule starts.
struct ScheduleNextStartTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
};

// Completes some time after its period of the schedule started, or at once when there is none.
struct ScheduleSubPeriodCompleteTaskRef : TimeBasedTaskRef {
    Ref<ScheduleRef> scheduleRef;
    TimeSpan startOffset;
};

} // namespace Kvd::Features::Schedule::Reference

namespace Kvd::BattlePass::Conditions::Reference {

// Completes with the season of the pass, or at once when there is none.
struct WaitBattlePassExpireTaskRef : TimeBasedTaskRef {
    Ref<BattlePassRef> battlePassRef;
};

// Completes some time after the season of the pass started.
struct WaitTimeIntervalFromBattlePassStartedTaskRef : TimeBasedTaskRef {
    Ref<BattlePassRef> battlePassRef;
    TimeSpan timeFromBattlePassStarted;
};

} // namespace Kvd::BattlePass::Conditions::Reference
