#include "Types/DateTime.h"

#include <gtest/gtest.h>

#include <ctime>

TEST(TimeSpan, CountsAndSplits) {
    const TimeSpan span = 26 * TimeSpan::Hour + 3 * TimeSpan::Minute + 4 * TimeSpan::Second + TimeSpan(50'000);
    EXPECT_EQ(span / TimeSpan::Second, 93784);
    EXPECT_EQ(-span / TimeSpan::Hour, -26);
    const int32_t parts[] = {span.Days(), span.Hours(), span.Minutes(), span.Seconds(), span.Milliseconds()};
    EXPECT_TRUE(std::ranges::equal(parts, std::array{1, 2, 3, 4, 5}));
    EXPECT_EQ((-span).Minutes(), -3);
    EXPECT_DOUBLE_EQ(span.TotalSeconds(), 93784.005);
    EXPECT_THROW(INT64_MAX * TimeSpan::Millisecond, OverflowException);
    EXPECT_THROW(-TimeSpan(INT64_MIN), OverflowException);
    EXPECT_THROW(span / TimeSpan(), ArgumentOutOfRangeException);
    EXPECT_THROW(TimeSpan(INT64_MIN) % TimeSpan(-1), ArgumentOutOfRangeException);
}

TEST(DateTime, KnowsTheCalendar) {
    const struct {
        int32_t year, month, day, dayOfWeek;
        int64_t unixDay;
    } cases[] = {{1, 1, 1, 1, -719162}, {1900, 3, 1, 4, -25508}, {1970, 1, 1, 4, 0}, {2000, 2, 29, 2, 11016},
        {2024, 12, 31, 2, 20088}, {9999, 12, 31, 5, 2932896}};
    for (const auto& c : cases) {
        const DateTime date(c.year, c.month, c.day, 23, 59, 58);
        EXPECT_EQ(date.UnixSeconds(), c.unixDay * 86400 + 86398);
        EXPECT_EQ(date, DateTime::FromUnixSeconds(date.UnixSeconds()));
        EXPECT_EQ(date.StartOfDay(), DateTime(c.year, c.month, c.day));
        EXPECT_EQ(date.Year(), c.year);
        EXPECT_EQ(date.Month(), c.month);
        EXPECT_EQ(date.Day(), c.day);
        EXPECT_EQ(date.DayOfWeek(), c.dayOfWeek);
    }
    EXPECT_EQ(DateTime::FromUnixMilliseconds(-1) - DateTime::UnixEpoch, -TimeSpan::Millisecond);
    EXPECT_EQ(DateTime::FromUnixMilliseconds(1'700'000'000'123).UnixMilliseconds(), 1'700'000'000'123);
}

TEST(DateTime, RefusesWhatIsNoDate) {
    const std::array<int32_t, 6> cases[] = {{0, 1, 1}, {10000, 1, 1}, {2024, 13, 1}, {2023, 2, 29}, {2024, 1, 257},
        {2024, 1, 0}, {2024, 1, 1, 24}, {2024, 1, 1, 0, 60}, {2024, 1, 1, 0, 0, -1}};
    for (const auto& c : cases) EXPECT_THROW(DateTime(c[0], c[1], c[2], c[3], c[4], c[5]), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime::Max + TimeSpan(1), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime() - TimeSpan(1), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime::Max + TimeSpan(INT64_MAX), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime::FromUnixSeconds(INT64_MAX), ArgumentOutOfRangeException);
}

TEST(DateTime, GoesByTheSystemsZone) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    const DateTime winter(2024, 1, 10, 12, 0, 0, DateTimeKind::Utc), summer = winter + 180 * TimeSpan::Day;
    EXPECT_EQ(winter.ToLocal() - winter, TimeSpan::Hour);
    EXPECT_EQ(summer.ToLocal() - summer, 2 * TimeSpan::Hour);
    EXPECT_EQ(summer.ToLocal().ToUtc(), summer);
    EXPECT_EQ(summer.ToLocal().Kind(), DateTimeKind::Local);
    EXPECT_EQ(summer.ToUtc(), summer);
    EXPECT_EQ(DateTime(2024, 1, 10, 13).ToUtc(), winter) << "an unspecified date is local";
    EXPECT_EQ(DateTime(2024, 3, 31, 0, 30, 0, DateTimeKind::Local).ToUtc(), DateTime(2024, 3, 30, 23, 30));
    EXPECT_EQ(DateTime(2024, 3, 31, 3, 30, 0, DateTimeKind::Local).ToUtc(), DateTime(2024, 3, 31, 1, 30));
    EXPECT_EQ(DateTime::Min.ToUtc(), DateTime::Min);
    EXPECT_EQ(DateTime::Max.ToLocal(), DateTime::Max);
    unsetenv("TZ");
    tzset();
}
