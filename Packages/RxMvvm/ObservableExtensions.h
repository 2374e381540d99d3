#pragma once
#include "Scene/Application.h"
#include "Streams/Combine.h"
#include "Streams/Interval.h"

namespace Kvd::ReactiveEx {

// Emits nothing until both streams have emitted, and then on every value of either, repeats included.
inline Observable<bool> And(const Observable<bool>& condition, const Observable<bool>& other) {
    return CombineLatest(std::logical_and(), condition, other);
}
inline Observable<bool> Or(const Observable<bool>& condition, const Observable<bool>& other) {
    return CombineLatest(std::logical_or(), condition, other);
}

// Emits the latest value of the source whenever either stream emits while the gate's latest value passes.
template<class T, class U, class F = std::identity>
Observable<T> Where(const Observable<T>& source, const Observable<U>& gate, F passes = {}) {
    return CombineLatest(
        [passes](const T& value, const U& state) {
        return passes(state) ? std::optional(CopyOf(value)) : std::nullopt;
    }, source, gate)
        .Where([](const std::optional<T>& value) {
        return value.has_value();
    }).Select([](const std::optional<T>& value) { return CopyOf(*value); });
}

// Emits the latest value again at each tick. Nothing comes before the first tick.
template<class T> Observable<T> Poll(const Observable<T>& source, const Observable<int64_t>& ticks) {
    return CombineLatest([](int64_t, const T& value) { return CopyOf(value); }, ticks, source);
}
// Ticks at once, and then at this period in seconds of the given frames, by default real time.
template<class T>
Observable<T> Poll(
    const Observable<T>& source, double period, const Observable<float>& frames = Application::Get().UnscaledFrames()) {
    return Poll(source, Interval(frames, period).StartWith(-1));
}

// Emits a pointer to a disposable for each value. It is disposed before the next one is made, or when the subscription
// ends.
template<class T, class F> auto SwitchDisposable(const Observable<T>& source, F make) {
    using Made = std::invoke_result_t<F, const T&>;
    return source
        .Select([make](const T& value) {
        return Observable<Made>::Create([make, value](const Observer<Made>& observer) {
            const Made made = make(value);
            Disposable owned([made] {
                if (made) made->Dispose();
            });
            observer.OnNext(made);
            return owned;
        });
    }).Switch();
}

} // namespace Kvd::ReactiveEx
