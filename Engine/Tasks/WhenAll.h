#pragma once
#include "Tasks/Async.h"
#include "Types/List.h"

namespace Engine {

// Finishes when all have; then the first failure in order is raised, and a cancellation only if nothing failed. Each
// task keeps its own outcome.
template<class T> Async<> WhenAll(std::vector<Async<T>> tasks) {
    std::exception_ptr failure, cancellation;
    for (const Async<T>& task : tasks) {
        try {
            co_await task;
        } catch (const OperationCanceledException&) {
            if (!cancellation) cancellation = std::current_exception();
        } catch (...) {
            if (!failure) failure = std::current_exception();
        }
    }
    if (failure || cancellation) std::rethrow_exception(failure ? failure : cancellation);
}

// Returns the index of the first task to finish in any way; cancelled for an empty list. The others go on.
template<class T> Async<int32_t> WhenAny(const std::vector<Async<T>>& tasks) {
    const Completion<int32_t> first;
    auto watch = [](Async<T> task, Completion<int32_t> first, int32_t index) -> Async<> {
        co_await task.Ended();
        first.SetResult(index);
    };
    for (size_t i = 0; i < tasks.size(); i++) watch(tasks[i], first, static_cast<int32_t>(i)).Detach();
    return first.Task();
}

} // namespace Engine
