#pragma once
#include "Streams/Source.h"

namespace Engine {

// The value of a signal that carries no data.
struct Unit {
    bool operator==(const Unit&) const = default;
};

// A value with the one before it.
template<class T> struct Pair {
    T previous, current;
};

// Calls a handler, which may leave out the value.
template<class F, class T> decltype(auto) CallWith(F& handler, const T& value) {
    if constexpr (std::invocable<F&, const T&>)
        return handler(value);
    else
        return handler();
}
template<class F, class T>
using ResultWith = std::remove_cvref_t<decltype(CallWith(std::declval<F&>(), std::declval<const T&>()))>;

// Copies a value, cloning containers.
template<class T> T CopyOf(const T& value) {
    if constexpr (std::copy_constructible<T>)
        return value;
    else
        return value.Clone();
}

template<class T, class F> class HandlerOf : public Handler {
public:
    explicit HandlerOf(F onNext) : _onNext(std::move(onNext)) {}

private:
    bool OnNext(const void* value) override {
        CallWith(_onNext, *static_cast<const T*>(value));
        return true;
    }

    F _onNext;
};

// Most subscribers don't ask for the end, so only these have room for its handlers.
template<class T, class F> class EndingHandlerOf final : public HandlerOf<T, F> {
public:
    EndingHandlerOf(F onNext, EndHandlers handlers)
        : HandlerOf<T, F>(std::move(onNext)), _handlers(std::move(handlers)) {}

private:
    void OnEnd(const std::exception_ptr& error) override { _handlers.OnEnd(error); }

    EndHandlers _handlers;
};

template<class T, class F> class WhereStage final : public Stage {
public:
    explicit WhereStage(F test) : _test(std::move(test)) {}

private:
    Stage* Copy() const override { return new WhereStage(_test); }
    bool Run(const void* value) override { return !CallWith(_test, *static_cast<const T*>(value)) || Pass(value); }

    F _test;
};

template<class T, class F> class SelectStage final : public Stage {
public:
    explicit SelectStage(F make) : _make(std::move(make)) {}

private:
    Stage* Copy() const override { return new SelectStage(_make); }
    bool Run(const void* value) override {
        const auto made = CallWith(_make, *static_cast<const T*>(value));
        return Pass(&made);
    }

    F _make;
};

// Pushes values to the subscriber of an Observable made by Create.
template<class T> class Observer {
public:
    explicit Observer(Held<Listener> listener) : _listener(std::move(listener)) {}

    void OnNext(const T& value) const { Held(_listener)->Next(&value); }
    void OnError(const std::exception_ptr& error) const { Held(_listener)->End(error); }
    void OnCompleted() const { Held(_listener)->End(nullptr); }

private:
    Held<Listener> _listener; // held by each call, too: a handler may destroy this
};

// Values that are pushed to all subscribers, at once and in order of subscription:
//
//     health.Where([](int value) { return value < 20; }).Subscribe([this] { Warn(); }).AddTo(_disposables);
//
// Copies are the same stream; it can be absent. A handler may omit the value parameter. An exception from a handler
// reaches the pusher after all other subscribers were called; one from an operator such as Select ends the stream. A
// chain that is handed out should capture what it needs, not its creator, since a subscription may outlive that.
template<class T = Unit> class Observable {
public:
    using Item = T;

    Observable() = default;
    Observable(std::nullptr_t) {}
    explicit Observable(Held<Source> source) : _source(std::move(source)) {}
    Observable(const Observable&) = default;
    Observable& operator=(const Observable&) = default;

    // Returns a stream that ends at once.
    static Observable Empty() {
        return Make([](const Held<Listener>& listener) {
            listener->End(nullptr);
            return Disposable();
        });
    }
    // Returns a stream that emits this value and ends.
    static Observable Return(T value) { return Empty().StartWith(std::move(value)); }
    // Calls subscribe(observer) for each subscriber; the Disposable that it returns ends that subscription.
    template<class F> static Observable Create(F subscribe) {
        return Make([subscribe = std::move(subscribe)](const Held<Listener>& listener) {
            return Disposable([listener, begun = subscribe(Observer<T>(listener))]() mutable {
                listener->Stop();
                begun.Dispose();
            });
        });
    }

    template<class F> Disposable Subscribe(F onNext) const {
        return Source::Connect(_source, new HandlerOf<T, F>(std::move(onNext)));
    }
    template<class F>
    Disposable Subscribe(F onNext, std::function<void(const std::exception_ptr&)> onError,
        std::function<void()> onCompleted = nullptr) const {
        return Source::Connect(
            _source, new EndingHandlerOf<T, F>(std::move(onNext), {std::move(onError), std::move(onCompleted)}));
    }

    template<class F> Observable Where(F test) const {
        return Observable(Stage::Put(new WhereStage<T, F>(std::move(test)), _source));
    }
    template<class F> auto Select(F make) const {
        return Observable<ResultWith<F, T>>(Stage::Put(new SelectStage<T, F>(std::move(make)), _source));
    }
    Observable Skip(int32_t count) const {
        return Where([count, seen = int64_t{0}]() mutable { return seen++ >= count; });
    }
    // Ends the stream after this many values.
    Observable Take(int32_t count) const { return Observable(Stage::Take(count, _source)); }

    // Skips values that equal the one before.
    Observable DistinctUntilChanged() const {
        return Where([last = std::optional<T>()](const T& value) mutable {
            if (last && *last == value) return false;
            last = CopyOf(value);
            return true;
        });
    }
    // Emits each value with the one before it, from the second on.
    Observable<Pair<T>> Pairwise() const {
        const auto pair = [last = T()](const T& value) mutable {
            return Pair<T>{std::exchange(last, CopyOf(value)), CopyOf(value)};
        };
        return Select(pair).Skip(1);
    }
    // Emits this value to each subscriber first.
    Observable StartWith(T value) const {
        return Make([source = Origin(), value = std::move(value)](const Held<Listener>& listener) {
            return listener->Next(&value) ? source->Subscribe(listener) : Disposable();
        });
    }

    // Emits the values of the latest inner stream, if this is a stream of streams.
    T Switch() const {
        return T(Source::Switch(Select([](const T& stream) { return stream.Origin(); }).Origin()));
    }
    // Shares one subscription to the source among all subscribers.
    Observable Share() const { return Observable(Source::Share(Origin())); }

    friend bool operator==(const Observable& stream, std::nullptr_t) { return !stream._source; }

    const Held<Source>& Origin() const { return Source::Check(_source); }

private:
    template<class F> static Observable Make(F subscribe) { return Observable(new SourceOf(std::move(subscribe))); }

    Held<Source> _source;
};

} // namespace Engine
