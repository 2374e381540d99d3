#include "Streams/Source.h"

namespace Engine {

namespace {

struct TakeStage : Stage {
    explicit TakeStage(int32_t count) : left(count) {}

    Stage* Copy() const override { return new TakeStage(left); }
    bool Run(const void* value) override {
        if (left-- > 0 && Pass(value) && left > 0) return true;
        End(nullptr);
        return false;
    }

    int32_t left;
};

} // namespace

const Held<Source>& Source::Check(const Held<Source>& source) {
    if (!source) throw NullReferenceException();
    return source;
}

Disposable Source::Connect(const Held<Source>& source, Listener* listener) {
    const Held<Listener> held(listener);
    const Held<Source> from = Check(source); // a subscriber may release it
    return from->Subscribe(held);
}

Held<Source> Stage::Put(Stage* stage, const Held<Source>& source) {
    return new SourceOf([stage = Held(stage), source = Source::Check(source)](const Held<Listener>& listener) {
        const Held<Stage> copy(stage->Copy());
        copy->_next = listener;
        return source->Subscribe(copy);
    });
}

bool Stage::Pass(const void* value) {
    _isPassing = true;
    return _next->Next(value);
}

bool Stage::OnNext(const void* value) {
    // A listener downstream may push again, so that one call runs within another.
    const bool wasPassing = std::exchange(_isPassing, false);
    try {
        const bool wantsMore = Run(value);
        _isPassing = wasPassing;
        return wantsMore;
    } catch (...) {
        if (std::exchange(_isPassing, wasPassing) || IsStopped()) throw;
        End(std::current_exception());
        return false;
    }
}

Held<Source> Stage::Take(int32_t count, const Held<Source>& source) { return Put(new TakeStage(count), source); }

void Handler::OnEnd(const std::exception_ptr& error) {
    if (error) std::rethrow_exception(error);
}

void EndHandlers::OnEnd(const std::exception_ptr& error) const {
    if (error && !onError) std::rethrow_exception(error);
    if (error)
        onError(error);
    else if (onCompleted)
        onCompleted();
}

} // namespace Engine
