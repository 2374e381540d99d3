#include "Rules/Tasks/ScheduleRules.h"

#include "Records/FeatureConditions.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::Schedule::Rules {

namespace {

const MetaFeature<ScheduleRules> scheduleFeature;

template<class Test> Ref<SchedulePeriodRef> FirstOf(const ScheduleRef& schedule, Test test) {
    const auto found = std::ranges::find_if(schedule.periods, test);
    return found == schedule.periods.end() ? nullptr : *found;
}

} // namespace

ScheduleRules::ScheduleRules(PlayRules& rules) : _rules(rules) {
    using namespace Reference;
    rules.conditionRules.Add<ScheduleConditionRef>(
        [this](const auto& condition) { return bool(GetCurrentPeriodRef(*condition.scheduleRef)); });

    rules.taskRules.Add<ScheduleCompleteTaskRef>([](const auto& task, DateTime start) {
        const auto period = GetPeriodRef(*task.scheduleRef, start);
        return period ? period->endDateTime : DateTime::Min;
    });
    rules.taskRules.Add<ScheduleNextStartTaskRef>([](const auto& task, DateTime start) {
        const auto period = GetNextPeriodRef(*task.scheduleRef, start);
        return period ? period->startDateTime : DateTime::Max;
    });
    rules.taskRules.Add<ScheduleSubPeriodCompleteTaskRef>([](const auto& task, DateTime start) {
        const auto period = GetPeriodRef(*task.scheduleRef, start);
        return period ? period->startDateTime + task.startOffset : DateTime::Min;
    });
}

Ref<SchedulePeriodRef> ScheduleRules::GetPeriodRef(const ScheduleRef& schedule, DateTime time) {
    return FirstOf(
        schedule, [=](const auto& period) { return period->startDateTime <= time && time < period->endDateTime; });
}

Ref<SchedulePeriodRef> ScheduleRules::GetNextPeriodRef(const ScheduleRef& schedule, DateTime time) {
    return FirstOf(schedule, [=](const auto& period) { return period->startDateTime >= time; });
}

bool ScheduleRules::IsOver(const ScheduleRef& schedule, DateTime activationTime) const {
    const Ref<SchedulePeriodRef> period = GetPeriodRef(schedule, activationTime),
                                 current = GetCurrentPeriodRef(schedule);
    return !period || period->endDateTime <= _rules.utcTime() || (current && current != period);
}

} // namespace Kvd::Features::Schedule::Rules
