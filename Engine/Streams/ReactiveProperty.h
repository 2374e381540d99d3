#pragma once
#include "Streams/Subject.h"

namespace Engine {

// Whether a value that equals the one before is emitted.
enum class Repeats : bool { Silent, Told };

// Holds a value, and emits it to each new subscriber.
template<class T> class State final : public Subscribers {
public:
    explicit State(Repeats repeats) : Subscribers(Telling::OnlyLatest), _repeats(repeats) {}
    ~State() override { Close(); }

    const T& Value() const { return _value; }

    void Set(T value) {
        if constexpr (std::equality_comparable<T>)
            if (_repeats == Repeats::Silent && _hasValue && value == _value) return;
        _value = std::move(value);
        _hasValue = true;
        if (!HasListeners()) return;
        const T told = CopyOf(_value); // a subscriber may replace it
        Next(&told);
    }
    Disposable Subscribe(const Held<Listener>& listener) override {
        if (!_hasValue) return Add(listener, nullptr);
        const T current = CopyOf(_value);
        return Add(listener, &current);
    }

protected:
    void OnFollowed(const void* value) override { Set(CopyOf(*static_cast<const T*>(value))); }

private:
    T _value{};
    bool _hasValue = false;
    Repeats _repeats;
};

// A value that emits its current state to each new subscriber, and then each change.
template<class T> class ReadOnlyReactiveProperty : public Observable<T> {
public:
    ReadOnlyReactiveProperty() = default;
    // Holds the latest value of a stream, T() before the first.
    explicit ReadOnlyReactiveProperty(const Observable<T>& source, Repeats repeats = Repeats::Silent)
        : ReadOnlyReactiveProperty(repeats) {
        Core().Follow(source.Origin());
    }

    const T& value() const { return Core().Value(); }

    // Ends its stream, and keeps its value.
    void Dispose() const { Core().End(nullptr); }
    bool IsDisposed() const { return Core().IsEnded(); }

protected:
    explicit ReadOnlyReactiveProperty(Repeats repeats) : Observable<T>(Held<Source>(new State<T>(repeats))) {}

    State<T>& Core() const { return static_cast<State<T>&>(*this->Origin()); }
};

// Copies are the same property.
template<class T> class ReactiveProperty : public ReadOnlyReactiveProperty<T> {
public:
    explicit ReactiveProperty(T initial = {}) : ReadOnlyReactiveProperty<T>(Repeats::Silent) {
        value(std::move(initial));
    }

    using ReadOnlyReactiveProperty<T>::value;
    void value(T changed) const { this->Core().Set(std::move(changed)); }
};

} // namespace Engine
