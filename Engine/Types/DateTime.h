#pragma once
#include "Types/TimeSpan.h"

namespace Engine {

enum class DateTimeKind : uint8_t { Unspecified, Utc, Local };

// A date and time of day from year 1 to 9999, in ticks of 100 ns. Its kind says which clock shows it; only ToUtc and
// ToLocal look at the kind. A date beyond these years is an error.
class DateTime {
public:
    static const DateTime Min, Max, UnixEpoch;

    constexpr DateTime() = default;
    constexpr explicit DateTime(__int128 ticks, DateTimeKind kind = DateTimeKind::Unspecified)
        : _ticks(ticks), _kind(static_cast<uint64_t>(kind)) {
        if (ticks < 0 || ticks > MaxTicks) throw ArgumentOutOfRangeException("ticks");
    }
    DateTime(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0, int32_t second = 0,
        DateTimeKind kind = DateTimeKind::Unspecified);

    // Whole seconds or milliseconds since 1970, cut toward zero; the date made from them is UTC.
    static DateTime FromUnixSeconds(int64_t seconds);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);
    int64_t UnixSeconds() const { return (*this - UnixEpoch) / TimeSpan::Second; }
    int64_t UnixMilliseconds() const { return (*this - UnixEpoch) / TimeSpan::Millisecond; }

    // Returns the system time in UTC. Logs, file names and reports take it; whatever a rule or a screen goes by comes
    // from the game's clock, which a server, a cheat or a test can set.
    static DateTime ReadSystemClock();

    constexpr int64_t Ticks() const { return _ticks; }
    constexpr DateTimeKind Kind() const { return static_cast<DateTimeKind>(_kind); }

    // Converts to UTC or local time by the system's time zone. An unspecified date is taken to be of the kind that it
    // is converted from. At both ends of time the result stays within the years 1 to 9999.
    DateTime ToUtc() const;
    DateTime ToLocal() const;

    std::chrono::year_month_day Calendar() const;
    int32_t Year() const { return int(Calendar().year()); }
    int32_t Month() const { return unsigned(Calendar().month()); }
    int32_t Day() const { return unsigned(Calendar().day()); }
    // Returns the day of the week, from 0, Sunday, to 6, Saturday.
    int32_t DayOfWeek() const { return (TimeSpan(Ticks()) / TimeSpan::Day + 1) % 7; }
    TimeSpan TimeOfDay() const { return TimeSpan(Ticks()) % TimeSpan::Day; }
    DateTime StartOfDay() const { return *this - TimeOfDay(); }

    friend constexpr DateTime operator+(DateTime date, TimeSpan span) {
        return DateTime(__int128{date.Ticks()} + span.Ticks(), date.Kind());
    }
    friend constexpr DateTime operator-(DateTime date, TimeSpan span) {
        return DateTime(__int128{date.Ticks()} - span.Ticks(), date.Kind());
    }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.Ticks() - b.Ticks()); }
    friend constexpr bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.Ticks() <=> b.Ticks(); }

    uint32_t Hash() const { return HashNumber(_ticks); }

private:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;

    uint64_t _ticks : 62 = 0, _kind : 2 = 0;
};

constexpr inline DateTime DateTime::Min, DateTime::Max{DateTime::MaxTicks},
    DateTime::UnixEpoch{621'355'968'000'000'000, DateTimeKind::Utc};

} // namespace Engine
