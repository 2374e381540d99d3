#include "TimeMetrics/TimeMetricsRules.h"

#include "Rules/MetaFeature.h"
#include "TimeMetrics/TimeMetricsModel.h"

namespace Kvd::Features::TimeMetrics::Rules {

static const MetaFeature<TimeMetricsRules, TimeMetricsModel> timeMetricsFeature;

TimeMetricsRules::TimeMetricsRules(PlayRules& rules) : _rules(rules), _state(rules.state) {
    ConditionRules& conditions = rules.conditionRules;
    conditions.Add<CurrentSessionDurationConditionRef>([this](const auto&) {
        return TimeSince(GetLastSessionStartTime());
    }, &CurrentSessionDurationConditionRef::durationTimeSpan);
    conditions.Add<TimeFromLastSessionConditionRef>([this](const auto&) { return GetTimeFromLastSession(); },
        &TimeFromLastSessionConditionRef::timeFromLastSession);
    conditions.Add<TotalTimeInGameConditionRef>(
        [this](const auto&) { return GetTotalTimeInGame(); }, &TotalTimeInGameConditionRef::totalTime);
}

void TimeMetricsRules::HeartBeat() {
    _state.Set(&TimeMetricsState::totalTimeInGame, GetTotalTimeInGame() + TimeSince(GetLastHeartbeatTime()));
    _state.Set(&TimeMetricsState::lastHeartbeatTime, _rules.utcTime());
}

void TimeMetricsRules::Start() {
    _state.Set(&TimeMetricsState::timeFromLastSession, TimeSince(GetLastSessionStartTime()));
    _state.Set(&TimeMetricsState::lastSessionStartTime, _rules.utcTime());
}

// Returns whole milliseconds; zero for a time that was never set or lies ahead.
TimeSpan TimeMetricsRules::TimeSince(DateTime time) const {
    if (time <= DateTime::UnixEpoch) return {};
    return std::max<int64_t>(_rules.utcTime().UnixMilliseconds() - time.UnixMilliseconds(), 0) * TimeSpan::Millisecond;
}

} // namespace Kvd::Features::TimeMetrics::Rules
