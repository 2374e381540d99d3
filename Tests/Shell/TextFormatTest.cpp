#include "Shell/Common/AbbreviatedNumber.h"
#include "Shell/Common/TextFormatUtils.h"
#include "Support/TestTexts.h"

#include <gtest/gtest.h>

TEST(TextFormatUtils, TimesShowTheirLargestUnits) {
    const Tests::TestTexts texts({{"LID_TIME_FORMAT_DAYS", "{d}d {hh}h"}, {"LID_TIME_FORMAT_HOURS", "{h}:{mm}"},
        {"LID_TIME_FORMAT_MINUTES", "{m}m {m} {x} {"}, {"LID_TIME_FORMAT_SECONDS", "{s}s"}});
    const std::pair<TimeSpan, const char*> cases[] = {{26 * TimeSpan::Hour, "1d 02h"},
        {123 * TimeSpan::Day + 23 * TimeSpan::Hour, "123d 23h"}, {61 * TimeSpan::Minute, "1:01"},
        {62 * TimeSpan::Second, "1m 1 {x} {"}, {59 * TimeSpan::Second, "59s"}, {TimeSpan(), "0s"}};
    for (const auto& [time, text] : cases) EXPECT_EQ(TextFormatUtils::FormatTimeLeftLong(time, texts), text);
    EXPECT_THROW(TextFormatUtils::FormatTimeLeftShort(TimeSpan(), texts), Exception);
}

TEST(TextFormatUtils, LargeCountsAreShort) {
    const Tests::TestTexts texts(
        {{"LID_COUNT_FORMAT_M", "M"}, {"LID_COUNT_FORMAT_G", "B"}, {"LID_COUNT_FORMAT_P", "Q"}});
    const std::pair<int64_t, const char*> cases[] = {{0, "0"}, {999'999, "999 999"}, {-5'000'000, "-5 000 000"},
        {1'000'000, "1M"}, {12'345'678, "12.35M"}, {999'950'000, "1000M"}, {1'000'000'000, "1B"},
        {999'999'999'999'999'999, "1000Q"}};
    for (const auto& [count, text] : cases)
        EXPECT_EQ(TextFormatUtils::FormatCountToShortFormat(count, texts).ConvertToPlainStyle(), text);
}

TEST(AbbreviatedNumber, FitsItsLength) {
    struct Case {
        int64_t value;
        int32_t length;
        const char* text;
    };
    const Case cases[] = {{0, 5, "0"}, {12'345, 5, "12345"}, {123'456, 5, "123K"}, {1'234'567, 5, "1.23M"},
        {1'000'000, 5, "1M"}, {1'050'000, 5, "1.05M"}, {1'999'999, 5, "1.99M"}, {-1'500'000, 5, "-1.5M"},
        {-99'999, 5, "-99K"}, {-123'456, 5, "-123K"}, {123'456'789, 8, "123.456M"}, {999'999'999'999'999, 5, "999T"},
        {INT64_MAX, 5, "9.22Q"}, {INT64_MIN, 5, "-9.2Q"}};
    for (const auto& [value, length, text] : cases) EXPECT_EQ(AbbreviatedNumber::Format(value, length), text);
    EXPECT_THROW(AbbreviatedNumber::Format(1, 4), ArgumentException);
    EXPECT_THROW(AbbreviatedNumber::Format(1, 9), ArgumentException);
}
