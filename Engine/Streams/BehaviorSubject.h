#pragma once
#include "Streams/ReactiveProperty.h"

namespace Engine {

// A subject that repeats its latest value to each new subscriber.
template<class T = Unit> class BehaviorSubject : public ReadOnlyReactiveProperty<T> {
public:
    // Has no value to repeat until the first one is pushed.
    BehaviorSubject() : ReadOnlyReactiveProperty<T>(Repeats::Told) {}
    explicit BehaviorSubject(T initial) : BehaviorSubject() { OnNext(std::move(initial)); }

    void OnNext(T value) const { this->Core().Set(std::move(value)); }
    void OnNext() const requires std::same_as<T, Unit>
    {
        OnNext(Unit());
    }
    void OnError(const std::exception_ptr& error) const { this->Core().End(error); }
    void OnCompleted() const { this->Core().End(nullptr); }
};

} // namespace Engine
