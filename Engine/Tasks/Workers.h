#pragma once
#include "Tasks/Async.h"

namespace Engine {

// Threads for work that touches no game object: files, decoding, computation.
namespace Workers {

// Returns how many processor cores the program may run on. The system can allow it fewer than there are.
int32_t CountCores();

struct Work {
    virtual ~Work() = default;
    virtual void Run() = 0;    // on a thread of its own
    virtual void Finish() = 0; // then on the main thread, where it also dies
};

void Start(std::unique_ptr<Work> work);

// Blocks until all work is done. The application calls it before it ends, so that no file is left half written.
void Finish();

// Runs the call on another thread; its result or error comes back to the main thread.
template<class F, class R = std::invoke_result_t<F&>> Async<R> Run(F call) {
    struct Calling : Work {
        explicit Calling(F call) : call(std::move(call)) {}

        void Run() override {
            try {
                if constexpr (std::is_void_v<R>)
                    call();
                else
                    result.emplace(call());
            } catch (...) {
                error = std::current_exception();
            }
        }
        void Finish() override {
            if (error)
                completion.SetError(error);
            else if constexpr (std::is_void_v<R>)
                completion.SetResult();
            else
                completion.SetResult(std::move(*result));
        }

        F call;
        std::conditional_t<std::is_void_v<R>, char, std::optional<R>> result{};
        std::exception_ptr error;
        Completion<R> completion;
    };
    auto work = std::make_unique<Calling>(std::move(call));
    Async<R> running = work->completion.Task();
    Start(std::move(work));
    return running;
}

} // namespace Workers

// Calls body(first, end) for parts of 0 to count on all cores and returns when all are done. Parts are at least this
// large.
void ParallelFor(int32_t count, int32_t smallestPart, const std::function<void(int32_t, int32_t)>& body);

} // namespace Engine
