#pragma once
#include "Types/Exception.h"

namespace Engine {

// A length of time in ticks of 100 ns; it may be negative. 5 * TimeSpan::Minute makes one, and span / TimeSpan::Second
// counts its whole seconds. Overflow throws.
class TimeSpan {
public:
    static const TimeSpan Millisecond, Second, Minute, Hour, Day;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}

    constexpr int64_t Ticks() const { return _ticks; }
    double TotalSeconds() const { return _ticks / 1e7; }

    // The components: whole days, 0 to 23 hours, 0 to 59 minutes and seconds, and the milliseconds. All
    // are negative in a negative span.
    constexpr int32_t Days() const { return *this / Day; }
    constexpr int32_t Hours() const { return *this % Day / Hour; }
    constexpr int32_t Minutes() const { return *this % Hour / Minute; }
    constexpr int32_t Seconds() const { return *this % Minute / Second; }
    constexpr int32_t Milliseconds() const { return *this % Second / Millisecond; }

    constexpr TimeSpan operator-() const { return TimeSpan() - *this; }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) {
        int64_t sum = 0;
        return Checked(__builtin_add_overflow(a._ticks, b._ticks, &sum), sum);
    }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) {
        int64_t difference = 0;
        return Checked(__builtin_sub_overflow(a._ticks, b._ticks, &difference), difference);
    }
    friend constexpr TimeSpan operator*(int64_t times, TimeSpan span) {
        int64_t product = 0;
        return Checked(__builtin_mul_overflow(times, span._ticks, &product), product);
    }
    // Integer division of two spans, truncated toward zero, and the remainder. The divisor must
    // be positive.
    friend constexpr int64_t operator/(TimeSpan span, TimeSpan by) { return span._ticks / by.Positive(); }
    friend constexpr TimeSpan operator%(TimeSpan span, TimeSpan by) { return TimeSpan(span._ticks % by.Positive()); }
    friend constexpr auto operator<=>(TimeSpan a, TimeSpan b) = default;

    uint32_t Hash() const { return HashNumber(_ticks); }

private:
    static constexpr TimeSpan Checked(bool overflow, int64_t ticks) {
        if (overflow) throw OverflowException("A time span can't be that long.");
        return TimeSpan(ticks);
    }
    constexpr int64_t Positive() const {
        if (_ticks <= 0) throw ArgumentOutOfRangeException("by");
        return _ticks;
    }

    int64_t _ticks = 0;
};

constexpr inline TimeSpan TimeSpan::Millisecond{10'000}, TimeSpan::Second{10'000'000}, TimeSpan::Minute{600'000'000},
    TimeSpan::Hour{36'000'000'000}, TimeSpan::Day{864'000'000'000};

} // namespace Engine
