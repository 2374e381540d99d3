#pragma once
#include "Combat/Damage/DamageEventLog.h"

namespace Tools::DebugOverlay {

// The latest damages of a match. Repeated damage of one source and invoker is listed once in each Cooldown.
class DamageInfoViewModel final {
public:
    using Log = Kvd::DamageLogRecorder::DamageEventLog;
    using Record = Kvd::DamageLogRecorder::DamageEventData;
    static constexpr float Cooldown = 6; // seconds
    static constexpr size_t MaxLogLength = 5;

    // Reads the events that are new. Another log starts the list over.
    const std::vector<Record>& damageEvents(const std::shared_ptr<const Log>& log, float now);

private:
    void Add(const Record& event);

    std::shared_ptr<const Log> _log;
    int32_t _lastEventIndex = 0;
    std::vector<Record> _records;
};

} // namespace Tools::DebugOverlay
