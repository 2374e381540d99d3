#include "Tasks/Async.h"

namespace Engine {

AsyncState::AsyncState(void (*destroy)(AsyncState*)) : _destroy(destroy) {}
AsyncState::~AsyncState() = default;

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

bool AsyncState::Cancel() {
    // One for all: where a task was cancelled is of no interest, and finding out takes long.
    static const std::exception_ptr cancellation = std::make_exception_ptr(OperationCanceledException());
    return Settle(Status::Canceled, cancellation);
}

void AsyncState::RemoveAwaiting(std::coroutine_handle<> awaiting) {
    std::erase(_awaiting, awaiting);
    _isErrorSeen = true;
}

void AsyncState::ResumeAwaiting() {
    Retain(); // a resumed coroutine may release it
    while (!_awaiting.empty()) {
        const std::coroutine_handle<> first = _awaiting.front();
        _awaiting.erase(_awaiting.begin());
        first.resume();
    }
    Release();
}

void AsyncState::ThrowError() {
    if (status == Status::Running) throw InvalidOperationException("The task is not finished.");
    if (!error) return;
    _isErrorSeen = true;
    std::rethrow_exception(error);
}

void AsyncState::ThrowTaken() { throw InvalidOperationException("The task's result was taken already."); }

void AsyncState::Release() {
    if (--_references > 0) return;
    const std::exception_ptr forgotten = status == Status::Faulted && !_isErrorSeen ? error : nullptr;
    _destroy(this);
    if (forgotten) ReportUnhandled(forgotten);
}

void AsyncState::Finish() {
    self.reset();
    ResumeAwaiting();
    Release();
}

} // namespace Engine
