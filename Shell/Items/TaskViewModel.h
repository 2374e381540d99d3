#pragma once
#include "Localization/Localization.h"
#include "Mvvm/Versioned.h"
#include "Rules/Tasks/TaskRules.h"
#include "Rules/TimeContext.h"

namespace Kvd::Tasks::Presentation {

// How far a task is. When it has gone on, there is another one.
class TaskViewModel final : public Mvvm::IVersioned {
public:
    TaskViewModel(
        const TaskProgress& progress, std::shared_ptr<ITimeContext> clock, std::shared_ptr<ILocalization> localization)
        : currentValue(progress.currentValue), targetValue(progress.targetValue), _end(progress.nextUpdateTime),
          _clock(std::move(clock)), _localization(std::move(localization)) {}

    int32_t version() const override { return 0; }

    const int64_t currentValue, targetValue;
    int64_t delta() const { return targetValue - currentValue; }
    // No time when time alone doesn't complete it; below 0 when that has passed.
    TimeSpan timeLeftSpan() const { return _end ? *_end - _clock->utcTime() : TimeSpan(); }
    String timeLeft() const;

private:
    std::optional<DateTime> _end;
    std::shared_ptr<ITimeContext> _clock;
    std::shared_ptr<ILocalization> _localization;
};
DESCRIBED(TaskViewModel)

struct TaskViewModelFactory : std::function<std::shared_ptr<TaskViewModel>(const TaskProgress&)> {
    using function::function;
};

} // namespace Kvd::Tasks::Presentation

using Kvd::Tasks::Presentation::TaskViewModel;
using Kvd::Tasks::Presentation::TaskViewModelFactory;
