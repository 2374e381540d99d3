#pragma once
#include "Text/Authored.h"

namespace Kvd::Reference {

// Turns a file of repeating schedules into one of ScheduleRef records with all their periods:
//
//     "schedule_season": { "start": "2025-01-06T05:00:00Z", "until": "2055-01-01T00:00:00Z",
//                          "everyDays": 28, "forDays": 28 }
//
// A period is named after its schedule and its number, "schedule_season_periods_1", so it keeps its id when `until`
// moves.
AuthoredFile ExpandRepeatingSchedules(const AuthoredFile& file);

} // namespace Kvd::Reference
