#pragma once
#include "Mvvm/Versioned.h"
#include "Types/DateTime.h"

namespace Kvd::Mvvm {

// The clock that views go by. Not used by the game.
class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;

    virtual DateTime now() const = 0;
};

// Changes as time goes by: at the next time, and then at every period after it. Without a period it changes at each
// look from the next time on. Not used by the game.
class TimeVersionSource : public IVersioned {
public:
    TimeVersionSource(std::shared_ptr<const ITimeProvider> clock, TimeSpan period)
        : _clock(std::move(clock)), _period(period), _next(_clock->now() + period) {}
    TimeVersionSource(std::shared_ptr<const ITimeProvider> clock, DateTime next, TimeSpan period = {})
        : _clock(std::move(clock)), _period(period), _next(next) {}

    TimeSpan period() const { return _period; }
    DateTime nextTickTime() const { return _next; }

    int32_t version() const override {
        const DateTime now = _clock->now();
        if (now < _next) return _version;
        if (_period > TimeSpan()) _next = now + _period - (now - _next) % _period;
        return ++_version;
    }

private:
    std::shared_ptr<const ITimeProvider> _clock;
    TimeSpan _period;
    mutable DateTime _next;
    mutable int32_t _version = 0;
};

} // namespace Kvd::Mvvm
