/*
 * Answers a server's queries by passing them on to the rules of the calendar, the leaderboards and
 * the conditions. Score conditions are the exception, as their score comes from the caller.
 */
#include "ServerOnly/ServerOnlyRules.h"

#include "Records/PlayerConditions.h"

namespace Kvd::Meta::Rules {

ServerOnlyRules::ServerOnlyRules(PlayRules& rules) : _rules(rules), _conditions(rules, &rules.conditionRules) {
    _conditions.Add<ScoreConditionRef>([this](const auto&) { return _score; }, &ScoreConditionRef::score);
}

List<Kvd::Features::EventsCalendar::Rules::EventEntry> ServerOnlyRules::GetEventsCalendar() const {
    return _rules.Get<EventsCalendarRules>().GetEvents();
}

Ref<LeaderboardSegmentationRef> ServerOnlyRules::GetSegmentation(Ref<LeaderboardRef> leaderboard) const {
    return _rules.Get<LeaderboardRules>().CalculateSegmentationRef(leaderboard);
}

bool ServerOnlyRules::IsMet(Ref<ConditionRef> condition, int32_t score) {
    // Stored before the evaluation, because the handler registered in the constructor reads this
    // field.
    _score = score;
    _conditions.Forget();
    return _conditions.IsMet(condition);
}

} // namespace Kvd::Meta::Rules
