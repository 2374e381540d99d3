#include "Current/Tasks.h"

#include "Types/Describe.h"

namespace Kvd::Tasks::Rules {

DESCRIBE(Task, FIELDS(taskRef, startTime, startValue, cheatedDelta, children))

} // namespace Kvd::Tasks::Rules
