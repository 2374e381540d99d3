#pragma once
#include "Records/Forward.h"

namespace Kvd::Features::Schedule::Reference {

struct ScheduleRef : EntityRef {
    List<Ref<SchedulePeriodRef>> periods;
};

struct SchedulePeriodRef : EntityRef {
    DateTime endDateTime = DateTime::UnixEpoch;
    Ref<ScheduleRef> scheduleRef;
    DateTime startDateTime = DateTime::UnixEpoch;
};

} // namespace Kvd::Features::Schedule::Reference
