#pragma once
#include "Current/Calendar.h"
#include "Records/Schedules.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Schedule::Rules {

// Seasons and events as the player left them. One that a wrong date has ended goes on as he left it when the date is
// right.
class VisitedPeriods {
public:
    explicit VisitedPeriods(PlayRules& rules) : _periods(rules.state) {}

    // Returns how he left the period that is on at this time; null when he has not.
    Tracked<VisitedPeriodState> Find(Ref<EntityRef> event, const ScheduleRef& schedule, DateTime time) const;
    // `left` has what he has reached and bought in the period in which the event began.
    void Leave(
        Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime, const VisitedPeriodState& left);

private:
    TrackedTable<VisitedPeriodState> _periods;
};

} // namespace Kvd::Features::Schedule::Rules

using Kvd::Features::Schedule::Rules::VisitedPeriods;
