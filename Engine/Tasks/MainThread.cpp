#include "Tasks/MainThread.h"

#include <condition_variable>
#include <thread>

namespace Engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

struct Posted {
    std::mutex mutex;
    std::condition_variable arrived;
    std::vector<std::unique_ptr<Job>> jobs;
};

// Lives as long as the process: a thread may still post when the program ends.
Posted& Queue() {
    static Posted& posted = *new Posted;
    return posted;
}

UnhandledErrorHandler& Handler() {
    static UnhandledErrorHandler handler;
    return handler;
}

} // namespace

bool MainThread::IsCurrent() { return std::this_thread::get_id() == mainThread; }

void MainThread::Post(std::unique_ptr<Job> job) {
    Posted& posted = Queue();
    const std::lock_guard lock(posted.mutex);
    posted.jobs.push_back(std::move(job));
    posted.arrived.notify_one();
}

void MainThread::RunPosted() {
    std::vector<std::unique_ptr<Job>> jobs;
    {
        const std::lock_guard lock(Queue().mutex);
        jobs.swap(Queue().jobs);
    }
    for (auto& job : jobs) {
        Guard([&] { job->Run(); });
        job.reset();
    }
}

bool MainThread::WaitAndRunPosted(std::chrono::milliseconds longest) {
    {
        Posted& posted = Queue();
        std::unique_lock lock(posted.mutex);
        if (!posted.arrived.wait_for(lock, longest, [&] { return !posted.jobs.empty(); })) return false;
    }
    RunPosted();
    return true;
}

void ReportUnhandled(const std::exception_ptr& error) {
    if (!MainThread::IsCurrent()) return MainThread::Post([error] { ReportUnhandled(error); });
    try {
        if (Handler()) return Handler()(error);
    } catch (...) {
        fprintf(stderr, "The handler of unhandled errors failed: %s\n", ErrorText(std::current_exception()).CString());
    }
    fprintf(stderr, "Unhandled error: %s\n", ErrorText(error).CString());
}

UnhandledErrorHandler SetUnhandledErrorHandler(UnhandledErrorHandler handler) {
    return std::exchange(Handler(), std::move(handler));
}

} // namespace Engine
