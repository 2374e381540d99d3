#include "Text/ToText.h"

#include <gtest/gtest.h>

TEST(ToText, WritesNumbersTheSameEverywhere) {
    EXPECT_EQ(ToText(INT64_MIN), "-9223372036854775808");
    EXPECT_EQ(ToText(UINT64_MAX), "18446744073709551615");
    EXPECT_EQ(ToText(int8_t{-5}), "-5");
    EXPECT_EQ(ToText(true), "True");
    const std::pair<double, const char*> doubles[] = {{0.1, "0.1"}, {1.0 / 3, "0.333333333333333"}, {-0.0, "0"},
        {0.0001, "0.0001"}, {0.00001, "1E-05"}, {123456789012345, "123456789012345"}, {1e15, "1E+15"},
        {-1.5e300, "-1.5E+300"}, {5e-324, "4.94065645841247E-324"}, {999999999999999.5, "1E+15"},
        {2.00000000000000005, "2"}, {std::nan(""), "NaN"}, {HUGE_VAL, "Infinity"}, {-HUGE_VAL, "-Infinity"}};
    for (const auto& [number, text] : doubles) EXPECT_EQ(ToText(number), text);
    const std::pair<float, const char*> floats[] = {{0.1f, "0.1"}, {1.0f / 3, "0.3333333"}, {1e7f, "1E+07"},
        {16777215, "1.677722E+07"}, {9999999, "9999999"}, {-0.0f, "0"}};
    for (const auto& [number, text] : floats) EXPECT_EQ(ToText(number), text);
    const std::pair<Decimal, const char*> decimals[] = {{Decimal(150, 2, false), "1.50"},
        {Decimal(5, 3, true), "-0.005"}, {Decimal(), "0"}, {Decimal(0, 2, false), "0.00"}, {-700, "-700"},
        {Decimal((Decimal::Wide{1} << 96) - 1, 28, true), "-7.9228162514264337593543950335"}};
    for (const auto& [number, text] : decimals) EXPECT_EQ(ToText(number), text);
}

TEST(ToText, WritesTimes) {
    EXPECT_EQ(ToText(DateTime(2024, 5, 1, 10, 30, 0, DateTimeKind::Utc) + TimeSpan(1)), "2024-05-01T10:30:00.0000001Z");
    EXPECT_EQ(ToText(DateTime(7, 1, 2, 0, 0, 0, DateTimeKind::Utc)), "0007-01-02T00:00:00.0000000Z");
    EXPECT_EQ(ToText(3723 * TimeSpan::Second), "01:02:03");
    EXPECT_EQ(ToText(TimeSpan(INT64_MIN)), "-10675199.02:48:05.4775808");
}
