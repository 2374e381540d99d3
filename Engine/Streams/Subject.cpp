#include "Streams/Subject.h"

#include "Streams/FirstError.h"

namespace Engine {

struct Subscribers::Follower : Listener {
    explicit Follower(Subscribers& target) : target(target) {}

    bool OnNext(const void* value) override {
        target.OnFollowed(value);
        return true;
    }
    void OnEnd(const std::exception_ptr& error) override {
        const bool isHeard = target.HasListeners();
        target.End(error);
        if (error && !isHeard) std::rethrow_exception(error);
    }

    Subscribers& target;
};

void Listener::Dispose() {
    Stop();
    if (_subscribers) _subscribers->Leave(*this);
}

bool Subscribers::HasListeners() const {
    for (const Listener* listener = _first.Get(); listener; listener = listener->_after.Get())
        if (!listener->IsStopped()) return true;
    return false;
}

Disposable Subscribers::Add(const Held<Listener>& listener, const void* current) {
    Disposable subscription{Held<Counted>(listener)};
    if (!_isEnded) {
        listener->_subscribers = this;
        listener->_before = _last;
        (_last ? _last->_after : _first) = listener;
        _last = listener.Get();
    }
    if (current && !listener->Next(current)) subscription.Dispose();
    if (_isEnded) listener->End(_error);
    return subscription;
}

template<class F> void Subscribers::ForEach(F tell) {
    FirstError errors;
    const Listener* const last = _last; // listeners that are added meanwhile come after it
    const uint32_t turn = _turn;
    _running++;
    for (Listener* listener = _first.Get(); listener; listener = listener->_after.Get()) {
        errors.Guard([&] { tell(*listener); });
        _haveLeft |= listener->IsStopped();
        if (listener == last || (turn != _turn && _telling == Telling::OnlyLatest)) break;
    }
    while (_running == 1 && std::exchange(_haveLeft, false))
        for (Listener* listener = _first.Get(); listener;) {
            Listener& checked = *std::exchange(listener, listener->_after.Get());
            if (checked.IsStopped()) Unlink(checked);
        }
    _running--;
    errors.Raise();
}

void Subscribers::Tell(const void* value) {
    const Held<Subscribers> alive(this);
    _turn++;
    ForEach([&](Listener& listener) { listener.Next(value); });
}

void Subscribers::End(const std::exception_ptr& error) {
    if (std::exchange(_isEnded, true)) return;
    const Held<Subscribers> alive(this);
    _error = error;
    Unfollow();
    ForEach([&](Listener& listener) { listener.End(error); });
}

void Subscribers::Close() noexcept {
    _isEnded = true;
    Guard([&] { Unfollow(); });
    Guard([&] { ForEach([](Listener& listener) { listener.End(nullptr); }); });
}

void Subscribers::Leave(Listener& listener) {
    if (_running)
        _haveLeft = true;
    else
        Unlink(listener);
}

void Subscribers::Unlink(Listener& listener) {
    Held<Listener>& place = listener._before ? listener._before->_after : _first;
    const Held<Listener> gone = std::move(place);
    place = std::move(gone->_after);
    (place ? place->_before : _last) = gone->_before;
    gone->_subscribers = nullptr;
}

void Subscribers::Follow(const Held<Source>& source) { _followed = Connect(source, new Follower(*this)); }

} // namespace Engine
