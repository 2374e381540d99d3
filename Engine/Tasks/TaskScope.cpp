#include "Tasks/TaskScope.h"

#include "Tasks/Async.h"

namespace Engine {

void RingPlace::Join(RingPlace& ring) {
    Leave();
    before = ring.before;
    after = &ring;
    before->after = after->before = this;
}

void RingPlace::Leave() {
    before->after = after;
    after->before = before;
    before = after = this;
}

bool TaskWait::Begin(TaskScope* own, AsyncState& awaited, std::coroutine_handle<> awaiting) {
    TaskScope& scope = own ? *own : TaskScope::Program();
    _isCanceled = scope._hasEnded;
    if (_isCanceled) return false;
    _awaited = &awaited;
    _awaiting = awaiting;
    awaited.AddAwaiting(awaiting);
    Join(scope._waits);
    return true;
}

void TaskWait::End() {
    Leave();
    if (_isCanceled) throw OperationCanceledException();
}

TaskScope& TaskScope::Program() {
    static TaskScope& scope = *new TaskScope; // never destroyed, so that no task resumes at the program's exit
    return scope;
}

void TaskScope::Cancel() {
    const bool hadEnded = std::exchange(_hasEnded, true);
    while (_waits.after != &_waits) {
        auto& first = static_cast<TaskWait&>(*_waits.after);
        first.Leave();
        first._isCanceled = true;
        first._awaited->RemoveAwaiting(first._awaiting);
        first._awaiting.resume();
    }
    _hasEnded = hadEnded;
}

void TaskScope::End() {
    _hasEnded = true;
    Cancel();
}

} // namespace Engine
