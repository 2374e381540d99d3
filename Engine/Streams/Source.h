#pragma once
#include "Streams/CompositeDisposable.h"

namespace Engine {

// The type-erased implementation of streams, which is compiled once; Observable<T> adds the types.

class Subscribers;

// Receives the values and the end of a stream.
class Listener : public Counted {
public:
    // The value has the stream's type. Returns false when no more values are wanted.
    bool Next(const void* value) {
        if (!_isStopped && !OnNext(value)) _isStopped = true;
        return !_isStopped;
    }
    // Ends the stream, with an error or without one.
    void End(const std::exception_ptr& error) {
        if (!std::exchange(_isStopped, true)) OnEnd(error);
    }
    // Stops this listener and those downstream of it.
    void Stop() {
        _isStopped = true;
        OnStop();
    }
    bool IsStopped() const { return _isStopped; }

    // Ends the subscription.
    void Dispose() final;

protected:
    virtual bool OnNext(const void* value) = 0;
    virtual void OnEnd(const std::exception_ptr& error) = 0;
    virtual void OnStop() {}

private:
    friend class Subscribers;

    Subscribers* _subscribers = nullptr; // the list that it is in, between these two
    Listener* _before = nullptr;
    Held<Listener> _after;
    bool _isStopped = false;
};

// Where values come from.
class Source : public Counted {
public:
    // Calls the listener until the result is disposed.
    virtual Disposable Subscribe(const Held<Listener>& listener) = 0;

    // Throws for an absent source.
    static const Held<Source>& Check(const Held<Source>& source);
    static Disposable Connect(const Held<Source>& source, Listener* listener);

    // The untyped operators Merge, Switch and Share.
    static Held<Source> Merge(std::vector<Held<Source>> sources);
    static Held<Source> Switch(Held<Source> source);
    static Held<Source> Share(Held<Source> source);
};

// A source made of a subscribe function.
template<class F> class SourceOf final : public Source {
public:
    explicit SourceOf(F subscribe) : _subscribe(std::move(subscribe)) {}
    Disposable Subscribe(const Held<Listener>& listener) override { return _subscribe(listener); }

private:
    F _subscribe;
};

// An operator in a chain. Its own exceptions end the stream; those from downstream pass on to the pusher.
class Stage : public Listener {
public:
    // Returns the source with the stage applied. Each subscription gets its own copy of the stage.
    static Held<Source> Put(Stage* stage, const Held<Source>& source);
    static Held<Source> Take(int32_t count, const Held<Source>& source);

protected:
    virtual Stage* Copy() const = 0;
    // Transforms and forwards a value. Returns false when no more values are wanted.
    virtual bool Run(const void* value) = 0;
    bool Pass(const void* value);

private:
    bool OnNext(const void* value) final;
    void OnEnd(const std::exception_ptr& error) final { _next->End(error); }
    void OnStop() final { _next->Stop(); }

    Held<Listener> _next;
    bool _isPassing = false;
};

// The end of a chain. An error is thrown to the pusher.
class Handler : public Listener {
protected:
    void OnEnd(const std::exception_ptr& error) override;
};

// Called at the end of a stream. Without onError, an error is thrown to the pusher.
struct EndHandlers {
    std::function<void(const std::exception_ptr&)> onError;
    std::function<void()> onCompleted;

    void OnEnd(const std::exception_ptr& error) const;
};

} // namespace Engine
