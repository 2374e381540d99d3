#include "Tasks/Async.h"

namespace Engine {

bool AsyncState::Settle(Status outcome, std::exception_ptr thrown) {
    if (status != Status::Running) return false;
    status = outcome;
    error = std::move(thrown);
    return true;
}

bool AsyncState::SettleThrown(std::exception_ptr thrown) {
    try {
        std::rethrow_exception(thrown);
    } catch (const OperationCanceledException&) {
        return Settle(Status::Canceled, std::move(thrown));
    } catch (...) {
        return Settle(Status::Faulted, std::move(thrown));
    }
}

void AsyncState::ReleaseAndResumeAwaiting() {
    // Whoever awaits holds the state itself; afterwards it may be gone.
    const std::vector<std::coroutine_handle<>> everybody = std::exchange(_awaiting, {});
    Release();
    for (const std::coroutine_handle<> awaiting : everybody) awaiting.resume();
}

void AsyncState::ThrowError() {
    if (!error) return;
    _isErrorSeen = true;
    std::rethrow_exception(error);
}

void AsyncState::Forget() {
    const std::exception_ptr forgotten = status == Status::Faulted && !_isErrorSeen ? error : nullptr;
    _destroy(this);
    if (forgotten) ReportUnhandled(forgotten);
}

} // namespace Engine
