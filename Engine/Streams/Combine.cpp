#include "Streams/Combine.h"

#include "Streams/Subject.h"

namespace Engine {

struct Junction::Part : Listener {
    Part(Junction& junction, size_t index) : junction(&junction), index(index) {}

    bool OnNext(const void* value) override { return junction->OnNext(index, value) && !junction->_next->IsStopped(); }
    void OnEnd(const std::exception_ptr& error) override { junction->OnEnd(index, error); }

    Held<Junction> junction;
    size_t index;
};

Disposable Junction::Start(const Held<Junction>& junction, std::span<const Held<Source>> sources) {
    Disposable started{Held<Counted>(junction)};
    for (size_t i = 0; i < sources.size(); i++)
        junction->_subscriptions.Add(sources[i]->Subscribe(new Part(*junction, i)));
    return started;
}

void Junction::Dispose() {
    _next->Stop();
    _subscriptions.Dispose();
}

void Junction::OnEnd(size_t, const std::exception_ptr& error) {
    if (error || --_running == 0) _next->End(error);
}

namespace {

struct Merged : Junction {
    using Junction::Junction;
    bool OnNext(size_t, const void* value) override { return _next->Next(value); }
};

// Part 0 brings the sources, the others are the sources that it brought. Only the latest counts, also when it comes
// while the one before is still being subscribed to.
struct Switched : Junction {
    explicit Switched(const Held<Listener>& next) : Junction(next, 1) {}

    bool OnNext(size_t index, const void* value) override {
        if (index > 0) return index == latest && _next->Next(value);
        const Held<Source> source = *static_cast<const Held<Source>*>(value);
        const size_t mine = ++latest;
        isLatestRunning = true;
        inner.Dispose();
        Disposable subscription = source->Subscribe(new Part(*this, mine));
        if (mine == latest && !_next->IsStopped()) inner = std::move(subscription);
        return true;
    }
    void OnEnd(size_t index, const std::exception_ptr& error) override {
        if (index > 0 && index != latest) return;
        (index > 0 ? isLatestRunning : isOuterRunning) = false;
        if (error || (!isLatestRunning && !isOuterRunning)) _next->End(error);
    }
    void Dispose() override {
        Junction::Dispose();
        inner.Dispose();
    }

    size_t latest = 0;
    bool isOuterRunning = true, isLatestRunning = false;
    Disposable inner;
};

struct Shared : Subscribers {
    explicit Shared(Held<Source> source) : source(std::move(source)) {}

    Disposable Subscribe(const Held<Listener>& listener) override {
        const bool isFirst = !HasListeners();
        Disposable subscription([self = Held<Shared>(this), own = Add(listener, nullptr)]() mutable {
            own.Dispose();
            self->Rest();
        });
        if (isFirst && !IsEnded()) Follow(source);
        Rest();
        return subscription;
    }
    void OnFollowed(const void* value) override {
        const Held<Shared> alive(this);
        Next(value);
        Rest();
    }
    void Rest() {
        if (!HasListeners()) Unfollow();
    }

    Held<Source> source;
};

} // namespace

Held<Source> Source::Merge(std::vector<Held<Source>> sources) {
    return new SourceOf([sources = std::move(sources)](const Held<Listener>& listener) {
        return Junction::Start(new Merged(listener, sources.size()), sources);
    });
}

Held<Source> Source::Switch(Held<Source> source) {
    return new SourceOf([source = std::move(source)](const Held<Listener>& listener) {
        return Junction::Start(new Switched(listener), {&source, 1});
    });
}

Held<Source> Source::Share(Held<Source> source) { return new Shared(std::move(source)); }

} // namespace Engine
