/*
 * Keeps a short list of recent damage by reading an event log onwards from where the last call
 * stopped.
 */
#include "MatchCheats/DamageInfoViewModel.h"

namespace Tools::DebugOverlay {

const std::vector<DamageInfoViewModel::Record>& DamageInfoViewModel::damageEvents(
    const std::shared_ptr<const Log>& log, float now) {
    if (std::exchange(_log, log) != log) {
        _lastEventIndex = 0;
        _records.clear();
    }
    if (!log) return _records;
    std::erase_if(_records, [now](const Record& record) { return record.time + Cooldown <= now; });
    while (_lastEventIndex < log->events.Count()) Add(log->events[_lastEventIndex++]);
    // The oldest entries are at the front, so seven records lose their first two.
    if (_records.size() > MaxLogLength) _records.erase(_records.begin(), _records.end() - MaxLogLength);
    return _records;
}

void DamageInfoViewModel::Add(const Record& event) {
    for (Record& record : _records) {
        if (record.source != event.source || record.invokerId != event.invokerId) continue;
        // An event of the same moment replaces the record. A later one is dropped within the
        // cooldown: after a record at 10 s, one at 15 s is ignored and one at 16 s is listed.
        if (record.time == event.time) record = event;
        if (event.time - record.time < Cooldown) return;
    }
    _records.push_back(event);
}

} // namespace Tools::DebugOverlay
