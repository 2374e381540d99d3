#pragma once
#include "Current/Calendar.h"
#include "Records/Schedules.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Schedule::Rules {

// The periods of seasons and events that the player has been in. When a wrong date has ended one or begun one too
// early, it comes back as he left it, with what he bought, and pays nothing twice.
class VisitedPeriods {
public:
    explicit VisitedPeriods(PlayRules& rules) : _rules(rules), _periods(rules.state) {}

    // Returns whether an event that began then lies ahead, and must make room for one that a wrong date has ended.
    bool IsTooEarly(Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime) const;
    // Returns the period that is on now.
    Tracked<VisitedPeriodState> Enter(Ref<EntityRef> event, const ScheduleRef& schedule);
    // `left` has what the player has reached and bought in the period in which the event began.
    void Leave(
        Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime, const VisitedPeriodState& left);
    // Returns whether the period that is on now goes on for a player who was in another one by a wrong date.
    bool IsBack(Ref<EntityRef> event, const ScheduleRef& schedule) const;
    // Returns the coins that were exchanged at the end of periods which aren't over: by a wrong date. They are due
    // once. `lastCall` is how long after a period the coins are left to the player.
    int64_t TakeExchangedCoins(Ref<EntityRef> event, const ScheduleRef& schedule, TimeSpan lastCall = {});
    // The period that is on now will be a new one.
    void Forget(Ref<EntityRef> event, const ScheduleRef& schedule);

private:
    using Row = Tracked<VisitedPeriodState>;

    Row Find(Ref<EntityRef> event, const ScheduleRef& schedule, DateTime time) const;
    void MovePremium(Row from, Row to);

    PlayRules& _rules;
    TrackedTable<VisitedPeriodState> _periods;
};

} // namespace Kvd::Features::Schedule::Rules

using Kvd::Features::Schedule::Rules::VisitedPeriods;
