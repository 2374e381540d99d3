#include "Rules/Tasks/VisitedPeriods.h"

#include "Rules/Tasks/ScheduleRules.h"

namespace Kvd::Features::Schedule::Rules {

Tracked<VisitedPeriodState> VisitedPeriods::Find(
    Ref<EntityRef> event, const ScheduleRef& schedule, DateTime time) const {
    const Ref<SchedulePeriodRef> period = ScheduleRules::GetPeriodRef(schedule, time);
    if (!period) return {};
    return _periods.Find([=](const VisitedPeriodState& row) {
        return row.eventRef == event && period->startDateTime <= row.activationTime &&
               row.activationTime < period->endDateTime;
    });
}

void VisitedPeriods::Leave(
    Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime, const VisitedPeriodState& left) {
    Tracked<VisitedPeriodState> row = Find(event, schedule, activationTime);
    if (!row) row = _periods.Add();
    row.Set(&VisitedPeriodState::eventRef, event);
    row.Set(&VisitedPeriodState::activationTime, activationTime);
    row.Set(&VisitedPeriodState::premiumPurchased, left.premiumPurchased);
    row.Set(&VisitedPeriodState::points, left.points);
    row.Set(&VisitedPeriodState::energy, left.energy);
    row.Set(&VisitedPeriodState::commonClaims, left.commonClaims.Clone());
    row.Set(&VisitedPeriodState::premiumClaims, left.premiumClaims.Clone());
    row.Set(&VisitedPeriodState::isRankRewardClaimed, left.isRankRewardClaimed);
}

} // namespace Kvd::Features::Schedule::Rules
