#include "Types/DateTime.h"

#include <ctime>

namespace Engine {

namespace {

constexpr int64_t DaysBeforeUnix = DateTime::UnixEpoch.Ticks() / TimeSpan::Day.Ticks();

// The same moment on a clock that is ahead by this span.
DateTime Shift(DateTime date, TimeSpan ahead, DateTimeKind kind) {
    return DateTime(std::clamp(date.Ticks() + ahead.Ticks(), DateTime::Min.Ticks(), DateTime::Max.Ticks()), kind);
}

// How far the local clock is ahead of UTC.
TimeSpan ZoneOffset(DateTime utc) {
    const time_t seconds = utc.UnixSeconds();
    tm local;
    if (!localtime_r(&seconds, &local)) return TimeSpan();
    return local.tm_gmtoff * TimeSpan::Second;
}

} // namespace

DateTime::DateTime(
    int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second, DateTimeKind kind) {
    auto check = [](bool isInRange, const char* part) {
        if (!isInRange) throw ArgumentOutOfRangeException(part);
    };
    check(year >= 1 && year <= 9999, "year");
    check(month >= 1 && month <= 12, "month");
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    check(day >= 1 && day <= 31 && date.ok(), "day");
    check(hour >= 0 && hour < 24, "hour");
    check(minute >= 0 && minute < 60, "minute");
    check(second >= 0 && second < 60, "second");
    const int64_t days = std::chrono::sys_days(date).time_since_epoch().count() + DaysBeforeUnix;
    *this = DateTime((((days * 24 + hour) * 60 + minute) * 60 + second) * TimeSpan::Second.Ticks(), kind);
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    return DateTime(UnixEpoch.Ticks() + __int128{seconds} * TimeSpan::Second.Ticks(), DateTimeKind::Utc);
}
DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    return DateTime(UnixEpoch.Ticks() + __int128{milliseconds} * TimeSpan::Millisecond.Ticks(), DateTimeKind::Utc);
}

DateTime DateTime::ReadSystemClock() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return UnixEpoch + TimeSpan(std::chrono::duration_cast<Ticks>(now).count());
}

DateTime DateTime::ToUtc() const {
    if (Kind() == DateTimeKind::Utc) return *this;
    // The zone answers for a moment in UTC, which is not known yet: a first guess is near enough to ask again.
    const DateTime guess = Shift(*this, -ZoneOffset(*this), DateTimeKind::Utc);
    return Shift(*this, -ZoneOffset(guess), DateTimeKind::Utc);
}

DateTime DateTime::ToLocal() const {
    return Kind() == DateTimeKind::Local ? *this : Shift(*this, ZoneOffset(*this), DateTimeKind::Local);
}

std::chrono::year_month_day DateTime::Calendar() const {
    return std::chrono::sys_days(std::chrono::days(Ticks() / TimeSpan::Day.Ticks() - DaysBeforeUnix));
}

} // namespace Engine
