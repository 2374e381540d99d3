#pragma once
#include "Current/Player.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::TimeMetrics::Rules {

// When sessions began, and the time spent in the game as heartbeats count it.
class TimeMetricsRules final : public IStartupRules {
public:
    explicit TimeMetricsRules(PlayRules& rules);

    TimeSpan GetTotalTimeInGame() const { return _state->totalTimeInGame; }
    // Returns the time between the starts of the previous session and of this one.
    TimeSpan GetTimeFromLastSession() const { return _state->timeFromLastSession; }
    DateTime GetLastSessionStartTime() const { return _state->lastSessionStartTime; }
    DateTime GetLastHeartbeatTime() const { return _state->lastHeartbeatTime; }

    // Adds the time since the last heartbeat to the total.
    void HeartBeat();

private:
    void Start() override;

    TimeSpan TimeSince(DateTime time) const;

    const PlayRules& _rules;
    Tracked<TimeMetricsState> _state;
};

} // namespace Kvd::Features::TimeMetrics::Rules

using Kvd::Features::TimeMetrics::Rules::TimeMetricsRules;
