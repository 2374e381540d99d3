#pragma once
#include "Streams/Observable.h"

namespace Engine {

// The subscribers of a pushed stream. It is reentrant: a listener that unsubscribes during a push gets nothing more,
// one that subscribes gets the next value, and the stream itself may be destroyed.
class Subscribers : public Source {
public:
    // What subscribers get when a subscriber pushes another value: every value, or only the latest.
    enum class Telling : uint8_t { EveryValue, OnlyLatest };

    explicit Subscribers(Telling telling = Telling::EveryValue) : _telling(telling) {}
    ~Subscribers() override { Close(); }

    Disposable Subscribe(const Held<Listener>& listener) override { return Add(listener, nullptr); }

    bool HasListeners() const;
    bool IsEnded() const { return _isEnded; }

    void Next(const void* value) {
        if (_first && !_isEnded) Tell(value);
    }
    // Ends the stream for current and future subscribers.
    void End(const std::exception_ptr& error);

    // Forwards the values of another stream.
    void Follow(const Held<Source>& source);
    void Unfollow() { _followed.Dispose(); }

protected:
    // Adds a listener, and sends it the current value first if there is one.
    Disposable Add(const Held<Listener>& listener, const void* current);
    virtual void OnFollowed(const void* value) { Next(value); }
    // Ends the stream without throwing, for destructors.
    void Close() noexcept;

private:
    friend class Listener;
    struct Follower;

    template<class F> void ForEach(F tell);
    void Tell(const void* value);
    void Leave(Listener& listener);
    void Unlink(Listener& listener);

    Held<Listener> _first;
    Listener* _last = nullptr;
    Disposable _followed;
    std::exception_ptr _error;
    uint32_t _turn = 0;   // counts the values
    int32_t _running = 0; // how many loops walk the listeners; meanwhile they keep their places
    bool _haveLeft = false;
    bool _isEnded = false;
    Telling _telling;
};

// A stream that is pushed by hand. Copies are the same subject; when the last one goes, the stream is over.
template<class T = Unit> class Subject : public Observable<T> {
public:
    Subject() : Observable<T>(Held<Source>(new Subscribers)) {}

    bool HasObservers() const { return Core().HasListeners(); }

    void OnNext(T value) const { Core().Next(&value); }
    void OnNext() const requires std::same_as<T, Unit>
    {
        OnNext(Unit());
    }
    void OnError(const std::exception_ptr& error) const { Core().End(error); }
    void OnCompleted() const { Core().End(nullptr); }
    void Dispose() const { OnCompleted(); }

private:
    Subscribers& Core() const { return static_cast<Subscribers&>(*this->Origin()); }
};

} // namespace Engine
