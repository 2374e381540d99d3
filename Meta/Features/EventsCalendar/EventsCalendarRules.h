#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Features::EventsCalendar::Rules {

struct EventEntry {
    String eventId, eventType;              // of its record
    int64_t startTimeMs = 0, endTimeMs = 0; // since 1970; 0 when it has no end
};

// What the player can look forward to, for a server that wants to call him back.
class EventsCalendarRules {
public:
    explicit EventsCalendarRules(PlayRules& rules) : _rules(rules) {}

    List<EventEntry> GetEvents() const;

private:
    PlayRules& _rules;
};

} // namespace Kvd::Features::EventsCalendar::Rules

using Kvd::Features::EventsCalendar::Rules::EventsCalendarRules;
