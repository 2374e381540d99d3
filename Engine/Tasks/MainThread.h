#pragma once
#include "Types/Exception.h"

namespace Engine {

// Work that runs once on some thread, and is then destroyed.
struct Job {
    virtual ~Job() = default;
    virtual void Run() = 0;
};

template<class F> std::unique_ptr<Job> MakeJob(F work) {
    struct Work : Job {
        explicit Work(F work) : work(std::move(work)) {}
        void Run() override { work(); }

        F work;
    };
    return std::make_unique<Work>(std::move(work));
}

// The thread that all game code runs on: the one that the program started with. Other threads hand their results over
// here.
namespace MainThread {

bool IsCurrent();

// Thread-safe; jobs run in the order of posting.
void Post(std::unique_ptr<Job> job);
template<class F> void Post(F work) { Post(MakeJob(std::move(work))); }

// Runs what was posted so far; the frame loop calls it. One that fails does not stop the others.
void RunPosted();

// Waits until something is posted or the time is over, for programs without a frame loop; then runs it.
bool WaitAndRunPosted(std::chrono::milliseconds longest);

} // namespace MainThread

// Reports an exception that no caller can catch: that of a callback, or of a task that was never awaited.
void ReportUnhandled(const std::exception_ptr& error);

// The handler of unhandled errors; without one they go to standard error. Setting it returns the previous one.
using UnhandledErrorHandler = std::function<void(const std::exception_ptr&)>;
UnhandledErrorHandler SetUnhandledErrorHandler(UnhandledErrorHandler handler);

// Calls the function, and reports its exception as unhandled.
template<class F> void Guard(F&& call) {
    try {
        call();
    } catch (...) {
        ReportUnhandled(std::current_exception());
    }
}

} // namespace Engine
