#pragma once
#include "Tasks/Async.h"

#include <gtest/gtest.h>

namespace Tests {

// Does the main thread's work until the task has ended.
template<class T> void WaitFor(const Async<T>& task) {
    while (!task.IsCompleted()) ASSERT_TRUE(MainThread::WaitAndRunPosted(std::chrono::seconds(20)));
}

} // namespace Tests
