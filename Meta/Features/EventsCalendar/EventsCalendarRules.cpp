/*
 * Gathers the coming dates of several event features into one flat list. Scheduled events give
 * their future periods, while trials chapters and challenges give the next update time of a task.
 * Entries stay grouped by source and are not sorted by date.
 */
#include "EventsCalendar/EventsCalendarRules.h"

#include "Current/GameState.h"
#include "Records/BattlePass.h"
#include "Records/Challenges.h"
#include "Records/ExchangeEvents.h"
#include "Records/HordeEvents.h"
#include "Records/Schedules.h"
#include "Records/Trials.h"

namespace Kvd::Features::EventsCalendar::Rules {

List<EventEntry> EventsCalendarRules::GetEvents() const {
    List<EventEntry> events;
    const auto add = [&](const EntityRef& record, DateTime start, DateTime end) {
        events.Add({record.id.id, TypeOf(record).name, start.UnixMilliseconds(), end.UnixMilliseconds()});
    };
    const auto addPeriods = [&](const auto& event) {
        // A period that is already running is left out; one that starts exactly now is kept.
        for (const Ref<SchedulePeriodRef> period : event->scheduleRef->periods)
            if (period->startDateTime >= _rules.utcTime()) add(*event, period->startDateTime, period->endDateTime);
    };
    // What comes in the place of this one.
    const auto addNext = [&](const EntityRef& record, const std::shared_ptr<Task>& task) {
        // Without a task or a next time nothing is added. The epoch as end becomes 0 milliseconds,
        // which marks an entry without an end.
        if (const auto next = task ? _rules.taskRules.GetNextUpdateTime(*task) : std::nullopt)
            add(record, *next, DateTime::UnixEpoch);
    };
    const GameState& state = *_rules.gameState;
    // Exchange events come from the player's state, the next two kinds from the static records.
    for (const auto& [id, event] : state.exchangeEventStateTable.items) addPeriods(event->eventRef);
    for (const Ref<HordeEventRef> event : _rules.reference->GetAll<HordeEventRef>()) addPeriods(event);
    for (const Ref<BattlePassRef> event : _rules.reference->GetAll<BattlePassRef>()) addPeriods(event);
    for (const auto& [id, chapter] : state.trialsChapterStateTable.items)
        if (!chapter->expired) addNext(*chapter->chapterRef, chapter->updateTask);
    for (const auto& [id, challenge] : state.challengeStateTable.items)
        if (!challenge->isExpired) addNext(*challenge->challengeRef, challenge->expireTask);
    return events;
}

} // namespace Kvd::Features::EventsCalendar::Rules
