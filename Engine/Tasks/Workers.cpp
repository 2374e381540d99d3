#include "Tasks/Workers.h"

#include "Tasks/SignalStack.h"

#include <sched.h>
#include <unistd.h>

#include <condition_variable>
#include <deque>
#include <thread>

namespace Engine {

namespace {

// Lives as long as the process: a thread may still be at work when the program ends.
class Threads {
public:
    static Threads& Get() {
        static Threads& threads = *new Threads;
        return threads;
    }

    int Count() const { return _count; }

    void Add(std::unique_ptr<Job> job, bool isUrgent) {
        // A forked process has none of the threads, and could wait for ever to wake one.
        if (getpid() != _process) return job->Run();
        const std::lock_guard lock(_mutex);
        if (isUrgent)
            _jobs.push_front(std::move(job));
        else
            _jobs.push_back(std::move(job));
        _arrived.notify_one();
    }

    void Finish() {
        std::unique_lock lock(_mutex);
        _finished.wait(lock, [this] { return _jobs.empty() && _working == 0; });
    }

private:
    Threads() {
        for (int i = 0; i < _count; i++) std::thread([this] { RunJobs(); }).detach();
    }

    void RunJobs() {
        AddSignalStack();
        for (std::unique_lock lock(_mutex);;) {
            _arrived.wait(lock, [this] { return !_jobs.empty(); });
            std::unique_ptr<Job> job = std::move(_jobs.front());
            _jobs.pop_front();
            _working++;
            lock.unlock();
            job->Run();
            job.reset();
            lock.lock();
            if (--_working == 0) _finished.notify_all();
        }
    }

    const pid_t _process = getpid();
    const int _count = std::max(2, Workers::CountCores() - 1);
    std::mutex _mutex;
    std::condition_variable _arrived, _finished;
    std::deque<std::unique_ptr<Job>> _jobs;
    int _working = 0;
};

// One parallel loop: each thread takes the next part when it is free.
struct Loop {
    int32_t count, part;
    const std::function<void(int32_t, int32_t)>& body;
    std::atomic<int32_t> next = 0, done = 0;
    std::mutex mutex;
    std::exception_ptr error;

    void TakeParts() {
        for (int32_t first; (first = next.fetch_add(part)) < count;) {
            const int32_t end = std::min(count, first + part);
            try {
                body(first, end);
            } catch (...) {
                const std::lock_guard lock(mutex);
                if (!error) error = std::current_exception();
            }
            if (done.fetch_add(end - first) + end - first == count) done.notify_all();
        }
    }
};

} // namespace

int32_t Workers::CountCores() {
    cpu_set_t allowed;
    const bool isKnown = sched_getaffinity(0, sizeof allowed, &allowed) == 0; // not with more cores than the set holds
    return isKnown ? CPU_COUNT(&allowed) : std::max<int32_t>(std::thread::hardware_concurrency(), 1);
}

void Workers::Start(std::unique_ptr<Work> work) {
    auto job = MakeJob([work = std::move(work)]() mutable {
        work->Run();
        MainThread::Post([work = std::move(work)] { work->Finish(); });
    });
    Threads::Get().Add(std::move(job), false);
}

void Workers::Finish() { Threads::Get().Finish(); }

void ParallelFor(int32_t count, int32_t smallestPart, const std::function<void(int32_t, int32_t)>& body) {
    if (count <= 0) return;
    const int32_t helpers = std::min(Threads::Get().Count(), (count - 1) / std::max(smallestPart, 1));
    if (helpers == 0) return body(0, count);
    // Several parts a thread: one that is held up does not hold up the loop.
    const int32_t part = std::max({smallestPart, count / (helpers * 4), 1});
    const auto loop = std::make_shared<Loop>(count, part, body);
    for (int32_t i = 0; i < helpers; i++) Threads::Get().Add(MakeJob([loop] { loop->TakeParts(); }), true);
    loop->TakeParts();
    // A helper that comes late finds nothing left and never looks at the body.
    for (int32_t done; (done = loop->done.load()) < count;) loop->done.wait(done);
    if (loop->error) std::rethrow_exception(loop->error);
}

} // namespace Engine
