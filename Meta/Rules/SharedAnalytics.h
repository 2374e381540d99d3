#pragma once
#include "Json/Node.h"
#include "Types/DateTime.h"

namespace Kvd::Analytics {

// The sink of all analytics events, with those of login and account. This base class ignores them.
class ISharedAnalytics {
public:
    virtual ~ISharedAnalytics() = default;

    virtual void LogEvent([[maybe_unused]] const String& evtName, [[maybe_unused]] JSON::NodeMap dict) {}
    // Counts one occurrence of a metric.
    virtual void OlvaMetric([[maybe_unused]] const String& name) {}
    // When the player's state was created.
    virtual void SetRegDate([[maybe_unused]] DateTime time) {}

    // A load of the meta game begins, with the backend of this id.
    virtual void OnApplicationLoad([[maybe_unused]] const String& bksId) {}
    virtual void SetPlayerId([[maybe_unused]] const String& playerId) {}
    // Logged before and after the request that starts a session.
    virtual void LogStateStartTechStuff() {}
    virtual void LogStateFinishTechStuff([[maybe_unused]] int32_t elapsedSeconds) {}

    // The player wants his account to be removed, or no longer.
    virtual void LogGDPR([[maybe_unused]] bool isRequest) {}
};

// Gets a copy of every event, for developers. It is bound only when the program was started with cheats.
class IAnalyticsLogger {
public:
    virtual ~IAnalyticsLogger() = default;

    virtual void LogEvent(const String& eventName, const JSON::NodeMap& eventData) = 0;
};

} // namespace Kvd::Analytics

using Kvd::Analytics::ISharedAnalytics;
