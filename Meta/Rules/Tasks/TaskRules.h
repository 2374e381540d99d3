#pragma once
#include "Current/Tasks.h"
#include "Records/Tasks.h"
#include "Rules/ByClass.h"

namespace Kvd::Meta::Rules {
class PlayRules;
}

namespace Kvd::Tasks::Rules {

struct TaskProgress {
    Ref<TaskRef> taskRef;
    int64_t currentValue = 0, targetValue = 0; // the value may be beyond the target
    std::optional<DateTime> nextUpdateTime;
};

// Starts tasks and measures their progress. The rules that have the data register what completes a class of tasks:
//
//     tasks.Add<WatchAdsTaskRef>([this](const auto&) { return shownCount(); });
//     tasks.Add<TimerTaskRef>([](const auto& task, DateTime start) { return start + task.timerTimeSpan; });
//
// The first gives a count that only grows, the second the moment at which the task completes: DateTime::Min when it is
// complete from the start, DateTime::Max when it never is.
class TaskRules {
public:
    explicit TaskRules(const Meta::Rules::PlayRules& rules);

    // The task to be saved.
    std::shared_ptr<Task> Start(Ref<TaskRef> taskRef) const;
    // Is the task completed? No task is not.
    bool IsCompleted(const std::shared_ptr<Task>& task) const { return task && IsCompleted(*task); }
    bool IsCompleted(const Task& task) const;

    // When time may complete it next, if it can.
    std::optional<DateTime> GetNextUpdateTime(const Task& task) const;
    std::optional<DateTime> GetNextUpdateTime(const std::shared_ptr<Task>& task) const {
        return task ? GetNextUpdateTime(*task) : std::nullopt;
    }
    // Returns the time until then, which is negative once it has passed.
    std::optional<TimeSpan> GetTimeLeft(const std::shared_ptr<Task>& task) const;
    // Returns the number of the task's current period. Periods are counted from 1970, so all players get the same.
    int32_t GetPeriodIndex(const WaitNextPeriodTaskRef& task) const;
    TaskProgress GetProgress(const Task& task) const;
    // Appends the progress of the task and of all that it is made of, each before its parts.
    void GetProgress(const Task& task, List<TaskProgress>& progress) const;
    // How much is to be done from the start.
    static int64_t GetRequiredDelta(Ref<TaskRef> taskRef);

    template<std::derived_from<ValueBasedTaskRef> T, class F> void Add(F count) {
        _counts.Add(TypeOf<T>(), [count = std::move(count)](const ValueBasedTaskRef& task) -> int64_t {
            return count(static_cast<const T&>(task));
        });
    }
    template<std::derived_from<TimeBasedTaskRef> T, class F> void Add(F end) {
        _ends.Add(TypeOf<T>(), [end = std::move(end)](const TimeBasedTaskRef& task, DateTime start) -> DateTime {
            return end(static_cast<const T&>(task), start);
        });
    }

private:
    int64_t CountOf(const ValueBasedTaskRef& task) const;
    DateTime EndOf(const TimeBasedTaskRef& task, DateTime start) const;
    void AddProgress(const Task& task, List<TaskProgress>& progress) const;

    const Meta::Rules::PlayRules& _rules;
    Meta::ByClass<std::function<int64_t(const ValueBasedTaskRef&)>> _counts;
    Meta::ByClass<std::function<DateTime(const TimeBasedTaskRef&, DateTime)>> _ends;
    mutable int32_t _depth = 0;
};

} // namespace Kvd::Tasks::Rules

using Kvd::Tasks::Rules::TaskProgress;
using Kvd::Tasks::Rules::TaskRules;
