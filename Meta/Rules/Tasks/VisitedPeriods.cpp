#include "Rules/Tasks/VisitedPeriods.h"

#include "Current/GameState.h"
#include "Rules/Tasks/ScheduleRules.h"

namespace Kvd::Features::Schedule::Rules {

VisitedPeriods::Row VisitedPeriods::Find(Ref<EntityRef> event, const ScheduleRef& schedule, DateTime time) const {
    const Ref<SchedulePeriodRef> period = ScheduleRules::GetPeriodRef(schedule, time);
    if (!period) return {};
    return *_periods
                .Where([=](const VisitedPeriodState& row) {
        return row.eventRef == event && period->startDateTime <= row.activationTime &&
               row.activationTime < period->endDateTime;
    }).begin();
}

// Where he was later than now, the date may be behind: then he goes on in the latest period, and what he buys is there.
bool VisitedPeriods::IsTooEarly(Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime) const {
    const DateTime now = _rules.utcTime();
    const Ref<SchedulePeriodRef> period = ScheduleRules::GetPeriodRef(schedule, activationTime);
    if (!period || period->startDateTime <= now) return false;
    const Row current = Find(event, schedule, now);
    return current && (current->premiumPurchased || current->lastSeenTime <= now);
}

Tracked<VisitedPeriodState> VisitedPeriods::Enter(Ref<EntityRef> event, const ScheduleRef& schedule) {
    const DateTime now = _rules.utcTime();
    Row current = Find(event, schedule, now);
    if (!current) {
        current = _periods.Add();
        current.Set(&VisitedPeriodState::eventRef, event);
        current.Set(&VisitedPeriodState::activationTime, now);
    }
    if (current->premiumPurchased) return current;
    // What was bought at a date that lies ahead serves now. It goes back when this date turns out to be the wrong one.
    for (const Row& other : _periods.Where(&VisitedPeriodState::eventRef, event))
        if (other->premiumPurchased &&
            (other->activationTime > now ||
                (current->lastSeenTime <= now && other->premiumSource == current->activationTime))) {
            MovePremium(other, current);
            return current;
        }
    // Where this date is behind, what he buys now is for the period that he comes from.
    const Row last = Find(event, schedule, _rules.gameState->clockState.previousTime);
    if (last && last->activationTime > now) current.Set(&VisitedPeriodState::premiumSource, last->activationTime);
    return current;
}

void VisitedPeriods::MovePremium(Row from, Row to) {
    to.Set(&VisitedPeriodState::premiumPurchased, true);
    to.Set(&VisitedPeriodState::premiumClaims, from->premiumClaims.Clone());
    to.Set(&VisitedPeriodState::premiumSource, from->activationTime);
    from.Set(&VisitedPeriodState::premiumPurchased, false);
    from.Set(&VisitedPeriodState::premiumClaims, {});
}

void VisitedPeriods::Leave(
    Ref<EntityRef> event, const ScheduleRef& schedule, DateTime activationTime, const VisitedPeriodState& left) {
    Row row = Find(event, schedule, activationTime);
    if (!row) {
        row = _periods.Add();
        row.Set(&VisitedPeriodState::eventRef, event);
        row.Set(&VisitedPeriodState::activationTime, activationTime);
    }
    row.Set(&VisitedPeriodState::lastSeenTime, std::max(activationTime, _rules.gameState->clockState.previousTime));
    row.Set(&VisitedPeriodState::premiumPurchased, left.premiumPurchased);
    row.Set(&VisitedPeriodState::points, left.points);
    row.Set(&VisitedPeriodState::energy, left.energy);
    row.Set(&VisitedPeriodState::exchangedCoins, left.exchangedCoins);
    row.Set(&VisitedPeriodState::commonClaims, left.commonClaims.Clone());
    row.Set(&VisitedPeriodState::premiumClaims, left.premiumClaims.Clone());
    row.Set(&VisitedPeriodState::isRankRewardClaimed, left.isRankRewardClaimed);
}

bool VisitedPeriods::IsBack(Ref<EntityRef> event, const ScheduleRef& schedule) const {
    const Row current = Find(event, schedule, _rules.utcTime());
    return current && current->lastSeenTime > DateTime::UnixEpoch && current->lastSeenTime <= _rules.utcTime();
}

int64_t VisitedPeriods::TakeExchangedCoins(Ref<EntityRef> event, const ScheduleRef& schedule, TimeSpan lastCall) {
    int64_t coins = 0;
    for (Row row : _periods.Where(&VisitedPeriodState::eventRef, event)) {
        const Ref<SchedulePeriodRef> period = ScheduleRules::GetPeriodRef(schedule, row->activationTime);
        if (!period || period->endDateTime + lastCall <= _rules.utcTime()) continue;
        coins += row->exchangedCoins;
        row.Set(&VisitedPeriodState::exchangedCoins, 0);
    }
    return coins;
}

void VisitedPeriods::Forget(Ref<EntityRef> event, const ScheduleRef& schedule) {
    if (const Row row = Find(event, schedule, _rules.utcTime())) _periods.Remove(row.id());
}

} // namespace Kvd::Features::Schedule::Rules
