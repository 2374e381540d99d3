#include "Records/Schedules.h"

#include "Types/Describe.h"

namespace Kvd::Features::Schedule::Reference {

DESCRIBE(ScheduleRef, BASE(EntityRef) FIELDS(periods))
DESCRIBE(SchedulePeriodRef, BASE(EntityRef) FIELDS(endDateTime, scheduleRef, startDateTime))

} // namespace Kvd::Features::Schedule::Reference
