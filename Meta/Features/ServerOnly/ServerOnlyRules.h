#pragma once
#include "EventsCalendar/EventsCalendarRules.h"
#include "Leaderboards/LeaderboardRules.h"

namespace Kvd::Meta::Rules {

// Queries that only a server makes. None of them changes the game state. Not used by the game.
class ServerOnlyRules {
public:
    explicit ServerOnlyRules(PlayRules& rules);
    ServerOnlyRules(const ServerOnlyRules&) = delete;

    List<Kvd::Features::EventsCalendar::Rules::EventEntry> GetEventsCalendar() const;
    Ref<LeaderboardSegmentationRef> GetSegmentation(Ref<LeaderboardRef> leaderboard) const;
    // Answers any condition. One about a score compares `score`, which the game state does not hold.
    bool IsMet(Ref<ConditionRef> condition, int32_t score);

private:
    PlayRules& _rules;
    ConditionRules _conditions;
    int32_t _score = 0;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::ServerOnlyRules;
