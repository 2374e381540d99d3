#pragma once
#include "Streams/Observable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {

template<class T, class F> Async<T> FirstOr(const Observable<T>& stream, CancellationToken token, F onCompleted) {
    const Completion<T> first;
    Disposable subscription = stream.Take(1).Subscribe([first](const T& value) { first.SetResult(CopyOf(value)); },
        [first](const std::exception_ptr& error) { first.SetError(error); },
        [first, onCompleted] { onCompleted(first); });
    // Only the subscription keeps the completion alive, so disposing it cancels the task.
    auto wait = [](Async<T> task, Disposable subscription, CancellationToken token) -> Async<T> {
        const CancellationRegistration registration = token.Register([&] { subscription.Dispose(); });
        co_return co_await std::move(task);
    };
    return wait(first.Task(), std::move(subscription), std::move(token));
}

// Returns the next value. The task is cancelled when the stream ends without one.
template<class T> Async<T> First(const Observable<T>& stream, CancellationToken token = {}) {
    return FirstOr(stream, std::move(token), [](const Completion<T>& first) { first.SetCanceled(); });
}
// Returns the next value, or T() when the stream ends without one.
template<class T> Async<T> FirstOrDefault(const Observable<T>& stream, CancellationToken token = {}) {
    return FirstOr(stream, std::move(token), [](const Completion<T>& first) { first.SetResult(T()); });
}

// Delivers each value later, as a posted job of the main thread, never within the push.
template<class T> Observable<T> ObserveOnMainThread(const Observable<T>& stream) {
    return Observable<T>::Create([stream](const Observer<T>& observer) {
        return stream.Subscribe([observer](const T& value) {
            MainThread::Post([observer, value = CopyOf(value)] { observer.OnNext(value); });
        }, [observer](const std::exception_ptr& error) {
            MainThread::Post([observer, error] { observer.OnError(error); });
        }, [observer] { MainThread::Post([observer] { observer.OnCompleted(); }); });
    });
}

} // namespace Engine
