#pragma once
#include "Types/Exception.h"

namespace Engine {

// Work to be done once, on some thread; whatever it holds dies with it.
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

// From any thread; jobs run in the order of posting.
void Post(std::unique_ptr<Job> job);
template<class F> void Post(F work) { Post(MakeJob(std::move(work))); }

// Runs what was posted so far; the frame loop calls it. One that fails does not stop the others.
void RunPosted();

// Waits until something is posted or the time is over, for programs without a frame loop; then runs it.
bool WaitAndRunPosted(std::chrono::milliseconds longest);

} // namespace MainThread

// The last resort for errors that nobody is there to catch: a callback's, or a task's that nobody awaited.
void ReportUnhandled(const std::exception_ptr& error);

// Who gets them; without anyone they go to standard error. Returns the handler before.
using UnhandledErrorHandler = std::function<void(const std::exception_ptr&)>;
UnhandledErrorHandler SetUnhandledErrorHandler(UnhandledErrorHandler handler);

// Calls it and reports what it throws.
template<class F> void Guard(F&& call) {
    try {
        call();
    } catch (...) {
        ReportUnhandled(std::current_exception());
    }
}

} // namespace Engine
