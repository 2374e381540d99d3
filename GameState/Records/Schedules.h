#pragma once
#include "Records/Forward/Conditions.h"

namespace Kvd::Features::Schedule::Reference {

// When something is open.
struct ScheduleRef : EntityRef {
    List<Ref<SchedulePeriodRef>> periods; // the first that fits counts
};

// Times are UTC.
struct SchedulePeriodRef : EntityRef {
    DateTime endDateTime = DateTime::UnixEpoch;
    Ref<ScheduleRef> scheduleRef;
    DateTime startDateTime = DateTime::UnixEpoch;
};

} // namespace Kvd::Features::Schedule::Reference
