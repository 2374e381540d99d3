#pragma once
#include "Tasks/Async.h"

namespace Kvd::Threading {

// Ends when the task does, well even if that was cancelled; a failure remains one.
template<class T> Async<> SuppressTaskCanceledException(Async<T> task) {
    co_await task.Ended();
    if (!task.IsCanceled()) task.Result();
}

} // namespace Kvd::Threading
