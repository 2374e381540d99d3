#include "Rules/Tasks/TaskRules.h"

#include "Rules/Nesting.h"
#include "Rules/PlayRules.h"
#include "Text/Format.h"

namespace Kvd::Tasks::Rules {

namespace {

using namespace Reference;

// Periods are counted in whole milliseconds.
int64_t PeriodOf(const auto& task) { return task.periodTimeSpan / TimeSpan::Millisecond; }

DateTime AtMilliseconds(const auto& task, int64_t milliseconds) {
    return DateTime::FromUnixMilliseconds(task.startDateTime.UnixMilliseconds() + milliseconds);
}

DateTime EndOfPeriod(const WaitNextPeriodTaskRef& task, DateTime start) {
    const int64_t period = PeriodOf(task);
    if (period <= 0) return DateTime::Max;
    // Period 0 also covers the time of one period before the first.
    const int64_t index = (start.UnixMilliseconds() - task.startDateTime.UnixMilliseconds()) / period;
    return AtMilliseconds(task, index < 0 ? index * period + 1 : (index + 1) * period);
}

DateTime EndOfActivePeriod(const ActivePeriodTaskRef& task, DateTime start) {
    const int64_t period = PeriodOf(task);
    const int64_t elapsed = start.UnixMilliseconds() - task.startDateTime.UnixMilliseconds();
    const int64_t periodStart = period > 0 ? elapsed - elapsed % period : 0;
    return AtMilliseconds(task, periodStart + task.activeDurationTimeSpan / TimeSpan::Millisecond);
}

template<class T> const T* As(const Task& task) { return dynamic_cast<const T*>(task.taskRef.Get()); }

[[noreturn]] void ThrowUnhandled(Ref<TaskRef> task) {
    throw InvalidOperationException(Format("Unhandled taskRef {0}", task ? ToText(*task) : String()));
}

[[noreturn]] void ThrowUnknown(const TaskRef& task) {
    throw InvalidOperationException(
        Format("No descriptor is registered for task {0} of type {1}", task.id, TypeOf(task).name));
}

} // namespace

TaskRules::TaskRules(const Meta::Rules::PlayRules& rules) : _rules(rules) {
    Add<TimerTaskRef>([](const auto& task, DateTime start) { return start + task.timerTimeSpan; });
    Add<WaitNextPeriodTaskRef>(EndOfPeriod);
    Add<ActivePeriodTaskRef>(EndOfActivePeriod);
}

std::shared_ptr<Task> TaskRules::Start(Ref<TaskRef> taskRef) const {
    const Meta::Nesting nesting(_depth);
    auto task = std::make_shared<Task>();
    task->taskRef = taskRef;
    const auto startAll = [&](const auto& parts) {
        task->children = {};
        for (const Ref<TaskRef> part : parts) task->children.Add(Start(part));
    };
    if (const auto* inverse = As<InverseTaskRef>(*task))
        startAll(std::array{inverse->task});
    else if (const auto* all = As<WhenAllTaskRef>(*task))
        startAll(all->tasks);
    else if (const auto* any = As<WhenAnyTaskRef>(*task))
        startAll(any->tasks);
    else if (const auto* counted = As<ValueBasedTaskRef>(*task))
        task->startValue = CountOf(*counted);
    else if (As<TimeBasedTaskRef>(*task))
        task->startTime = _rules.utcTime();
    else if (!As<CompletedTaskRef>(*task) && !As<InfiniteTaskRef>(*task) && !As<WaitConditionMetTaskRef>(*task))
        ThrowUnhandled(taskRef);
    return task;
}

bool TaskRules::IsCompleted(const Task& task) const {
    const auto isCompleted = [this](const std::shared_ptr<Task>& part) { return IsCompleted(part); };
    if (As<CompletedTaskRef>(task)) return true;
    if (As<InfiniteTaskRef>(task)) return false;
    if (As<InverseTaskRef>(task)) return std::ranges::none_of(task.children, isCompleted);
    if (As<WhenAllTaskRef>(task)) return std::ranges::all_of(task.children, isCompleted);
    if (As<WhenAnyTaskRef>(task)) return std::ranges::any_of(task.children, isCompleted);
    if (const auto* timed = As<TimeBasedTaskRef>(task)) return _rules.utcTime() >= EndOf(*timed, task.startTime);
    if (const auto* counted = As<ValueBasedTaskRef>(task))
        return CountOf(*counted) + task.cheatedDelta >= task.startValue + counted->count;
    if (const auto* waiting = As<WaitConditionMetTaskRef>(task)) return _rules.conditionRules.IsMet(waiting->condition);
    ThrowUnhandled(task.taskRef);
}

std::optional<DateTime> TaskRules::GetNextUpdateTime(const Task& task) const {
    std::optional<DateTime> next;
    if (const auto* timed = As<TimeBasedTaskRef>(task)) {
        const DateTime end = EndOf(*timed, task.startTime);
        if (end != DateTime::Min && end != DateTime::Max) next = end;
    } else if (As<WhenAllTaskRef>(task) || As<WhenAnyTaskRef>(task)) {
        for (const auto& part : task.children)
            if (const auto time = GetNextUpdateTime(*part); time && (!next || *time < *next)) next = time;
    }
    return next;
}

std::optional<TimeSpan> TaskRules::GetTimeLeft(const std::shared_ptr<Task>& task) const {
    const std::optional<DateTime> next = GetNextUpdateTime(task);
    return next ? std::optional(*next - _rules.utcTime()) : std::nullopt;
}

int32_t TaskRules::GetPeriodIndex(const WaitNextPeriodTaskRef& task) const {
    const int64_t period = PeriodOf(task);
    if (period <= 0) return 0;
    return (_rules.utcTime().UnixMilliseconds() - task.startDateTime.UnixMilliseconds() % period) / period;
}

TaskProgress TaskRules::GetProgress(const Task& task) const {
    const auto* counted = As<ValueBasedTaskRef>(task);
    return {.taskRef = task.taskRef,
        .currentValue = counted ? CountOf(*counted) - task.startValue : IsCompleted(task),
        .targetValue = GetRequiredDelta(task.taskRef),
        .nextUpdateTime = GetNextUpdateTime(task)};
}

void TaskRules::GetProgress(const Task& task, List<TaskProgress>& progress) const {
    progress.Clear();
    AddProgress(task, progress);
}

void TaskRules::AddProgress(const Task& task, List<TaskProgress>& progress) const {
    progress.Add(GetProgress(task));
    for (const auto& part : task.children) AddProgress(*part, progress);
}

int64_t TaskRules::GetRequiredDelta(Ref<TaskRef> taskRef) {
    const auto counted = taskRef.As<ValueBasedTaskRef>();
    return counted ? counted->count : 1;
}

int64_t TaskRules::CountOf(const ValueBasedTaskRef& task) const {
    const auto* count = _counts.FindExact(TypeOf(task));
    if (!count) ThrowUnknown(task);
    return (*count)(task);
}

DateTime TaskRules::EndOf(const TimeBasedTaskRef& task, DateTime start) const {
    const auto* end = _ends.FindExact(TypeOf(task));
    if (!end) ThrowUnknown(task);
    const DateTime time = (*end)(task, _rules.BegunAt(start));
    // At a date outside the calendar, nothing ends.
    const bool isUnknown = time == DateTime::Min && (*end)(task, _rules.utcTime()) == DateTime::Min;
    return isUnknown ? (*end)(task, start) : time;
}

} // namespace Kvd::Tasks::Rules
