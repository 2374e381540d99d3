#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Conditions.h"

namespace Kvd::Tasks::Rules {

// A timer or counter that was started. What it waits for stands in its record.
struct Task {
    Ref<TaskRef> taskRef;
    DateTime startTime = DateTime::UnixEpoch;
    int64_t startValue = 0;   // of what is counted
    int64_t cheatedDelta = 0; // counts as if it had been reached
    List<std::shared_ptr<Task>> children = nullptr;
};

} // namespace Kvd::Tasks::Rules
