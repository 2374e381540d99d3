#pragma once
#include "Records/Schedules.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Schedule::Rules {

// Finds the period of a schedule at a time. A period includes its start, but not its end.
class ScheduleRules {
public:
    explicit ScheduleRules(PlayRules& rules);

    // The first period that fits, or none.
    static Ref<SchedulePeriodRef> GetPeriodRef(const ScheduleRef& schedule, DateTime time);
    Ref<SchedulePeriodRef> GetCurrentPeriodRef(const ScheduleRef& schedule) const {
        return GetPeriodRef(schedule, _rules.utcTime());
    }
    // The first that starts then or later.
    static Ref<SchedulePeriodRef> GetNextPeriodRef(const ScheduleRef& schedule, DateTime time);
    Ref<SchedulePeriodRef> GetNextPeriodRef(const ScheduleRef& schedule) const {
        return GetNextPeriodRef(schedule, _rules.utcTime());
    }
    // Returns whether the period in which something began is over: it has ended, or a wrong date lies in another one.
    // At a date without any period, such as after an empty battery, everything goes on.
    bool IsOver(const ScheduleRef& schedule, DateTime activationTime) const;

private:
    PlayRules& _rules;
};

} // namespace Kvd::Features::Schedule::Rules

using Kvd::Features::Schedule::Rules::ScheduleRules;
