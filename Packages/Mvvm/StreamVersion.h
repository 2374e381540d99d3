#pragma once
#include "Mvvm/Versioned.h"
#include "Streams/Source.h"

namespace Kvd::Mvvm {

// Becomes another version with everything that a stream brings.
class StreamVersion final : public IVersioned {
public:
    explicit StreamVersion(const Held<Source>& stream)
        : _counter(new Counter), _subscription(Source::Connect(stream, _counter.Get())) {}

    int32_t version() const override { return _counter->count; }

private:
    struct Counter : Handler {
        bool OnNext(const void*) override {
            count++;
            return true;
        }

        int32_t count = 0;
    };

    Held<Counter> _counter;
    Disposable _subscription;
};

} // namespace Kvd::Mvvm
