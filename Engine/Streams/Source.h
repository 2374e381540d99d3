#pragma once
#include "Streams/CompositeDisposable.h"

namespace Engine {

// What streams are made of. None of it knows the type of the values, so it is compiled once; Observable<T> puts the
// types around it.

class Subscribers;

// One who is told what a stream brings.
class Listener : public Counted {
public:
    // The value is one of the stream's type. False when no more is wanted.
    bool Next(const void* value) {
        if (!_isStopped && !OnNext(value)) _isStopped = true;
        return !_isStopped;
    }
    // The stream is over: by an error, or without one.
    void End(const std::exception_ptr& error) {
        if (!std::exchange(_isStopped, true)) OnEnd(error);
    }
    // Neither it nor anyone behind it is told anything from now on.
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

    Subscribers* _subscribers = nullptr; // those among whom it stands, between these two
    Listener* _before = nullptr;
    Held<Listener> _after;
    bool _isStopped = false;
};

// Where values come from.
class Source : public Counted {
public:
    // The listener is told until the result is disposed.
    virtual Disposable Subscribe(const Held<Listener>& listener) = 0;

    // A source that is absent can't be used.
    static const Held<Source>& Check(const Held<Source>& source);
    static Disposable Connect(const Held<Source>& source, Listener* listener);

    // The values of several sources, of the latest of a source's sources, of one that is subscribed to once for all.
    static Held<Source> Merge(std::vector<Held<Source>> sources);
    static Held<Source> Switch(Held<Source> source);
    static Held<Source> Share(Held<Source> source);
};

// A source made of what it does for a subscriber.
template<class F> class SourceOf final : public Source {
public:
    explicit SourceOf(F subscribe) : _subscribe(std::move(subscribe)) {}
    Disposable Subscribe(const Held<Listener>& listener) override { return _subscribe(listener); }

private:
    F _subscribe;
};

// A step of a chain. What it throws itself ends the stream; what comes from behind it goes on to whoever pushed.
class Stage : public Listener {
public:
    // The source as it looks from behind the stage. Each subscription has a copy of its own.
    static Held<Source> Put(Stage* stage, const Held<Source>& source);
    static Held<Source> Take(int32_t count, const Held<Source>& source);

protected:
    virtual Stage* Copy() const = 0;
    // Passes on what it makes of the value, if anything. False when no more is wanted.
    virtual bool Run(const void* value) = 0;
    bool Pass(const void* value);

private:
    bool OnNext(const void* value) final;
    void OnEnd(const std::exception_ptr& error) final { _next->End(error); }
    void OnStop() final { _next->Stop(); }

    Held<Listener> _next;
    bool _isPassing = false;
};

// The end of a chain. An error that nobody handles is raised to whoever pushed it.
class Handler : public Listener {
public:
    std::function<void(const std::exception_ptr&)> onError;
    std::function<void()> onCompleted;

private:
    void OnEnd(const std::exception_ptr& error) final;
};

} // namespace Engine
