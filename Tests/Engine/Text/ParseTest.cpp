#include "Text/Parse.h"

#include <gtest/gtest.h>

#include <random>

namespace {

struct Case {
    const char *text, *read; // No second text: it can't be read.
};

template<class T> void ExpectRead(std::initializer_list<Case> cases) {
    for (const auto& [text, read] : cases) {
        const auto number = TryParse<T>(text);
        EXPECT_EQ(number ? ToText(*number) : String(), String(read)) << '"' << text << '"';
    }
}

} // namespace

TEST(Parse, ReadsIntegers) {
    ExpectRead<int32_t>({{" 42 ", "42"}, {"+7", "7"}, {"-2147483648", "-2147483648"}, {"2147483648"}, {""}, {" "},
        {"-"}, {"+-5"}, {"--5"}, {"4.2"}, {"1,000"}, {"0x10"}, {"99999999999999999999"}});
    ExpectRead<uint8_t>({{"255", "255"}, {"-0", "0"}, {"256"}, {"-1"}});
    ExpectRead<uint64_t>({{"18446744073709551615", "18446744073709551615"}, {"18446744073709551616"}});
    EXPECT_THROW(Parse<int32_t>("4 2"), FormatException);
    EXPECT_THROW(Parse<int32_t>("3000000000"), OverflowException);
}

TEST(Parse, ReadsFloatingPoint) {
    ExpectRead<double>({{" -1,234.5 ", "-1234.5"}, {"+.5", "0.5"}, {"5.", "5"}, {"1.5e3", "1500"}, {"1E+15", "1E+15"},
        {"1e-400", "0"}, {"1e400"}, {"-1e-99999999999999999999", "0"}, {"NaN", "NaN"}, {"-Infinity", "-Infinity"},
        {"inf"}, {"nan"}, {""}, {"."}, {",5"}, {"1.5,0"}, {"1e"}, {"0x1p3"}, {"1 2"}, {"5-"}, {"+-5"}});
    ExpectRead<float>({{"0.1", "0.1"}, {"1e-60", "0"}, {"1e39"}});
    EXPECT_THROW(Parse<float>("1e39"), OverflowException);
}

TEST(Parse, ReadsDecimals) {
    ExpectRead<Decimal>({{" 12- ", "-12"}, {"+3", "3"}, {"-1,23,4.50", "-1234.50"}, {".5", "0.5"}, {"5.", "5"}, {"1e3"},
        {"-5-"}, {"--5"}, {"1.2.3"}, {"1.2,3"}, {",1"}, {""}, {"."}, {"-"}, {"(5)"},
        {"79228162514264337593543950335", "79228162514264337593543950335"}, {"79228162514264337593543950336"},
        {"99999999999999999999999999999999999999999999999999"},
        // Rounded to the even neighbour, unless anything follows the half.
        {"0.00000000000000000000000000025", "0.0000000000000000000000000002"},
        {"0.000000000000000000000000000250000000000000000000000000000000000001", "0.0000000000000000000000000003"},
        {"7.92281625142643375935439503355", "7.922816251426433759354395034"}});
}

TEST(Parse, ReadsDates) {
    ExpectRead<DateTime>(
        {{"2024-05-01", "2024-05-01T00:00:00.0000000Z"}, {"2024-05-01T10:30:05.25", "2024-05-01T10:30:05.2500000Z"},
            {"2024-05-01 10:30:05.123456789Z", "2024-05-01T10:30:05.1234567Z"},
            {"2024-05-01T00:30:00+02:00", "2024-04-30T22:30:00.0000000Z"},
            {"2024-05-01T23:30:00-01:30", "2024-05-02T01:00:00.0000000Z"}, {"2023-02-29"}, {"2024-5-1"},
            {"2024-05-01T25:00:00"}, {"2024-05-01T10:30"}, {"2024-05-01T10:30:00ZZ"}, {"0001-01-01T00:00:00+01:00"},
            {"2024-05-01T10:30:00+"}, {""}});
}

TEST(Parse, ReadsWhatPeopleWrite) {
    const std::pair<const char*, std::optional<float>> cases[] = {{"", 0.0f}, {"1,5", 1.5f}, {"1,000", 1.0f},
        {" 12- ", -12.0f}, {"(1.5e3)", -1500.0f}, {"¤5", 5.0f}, {"-5 ¤", -5.0f}, {"+.5", 0.5f}, {"abc", {}},
        {"1,000.5", {}}, {"(-5)", {}}, {"(", {}}, {"-", {}}, {" ", {}}, {"1e99", {}}, {"NaN", {}}};
    for (const auto& [text, number] : cases) EXPECT_EQ(TryParseLenientFloat(text), number) << '"' << text << '"';
}

TEST(Parse, ReadsBackEveryText) {
    std::mt19937_64 random(5);
    for (int i = 0; i < 20000; i++) {
        const uint64_t bits = random() >> random() % 64;
        EXPECT_EQ(Parse<int64_t>(ToText(static_cast<int64_t>(bits))), static_cast<int64_t>(bits));
        const Decimal decimal(Decimal::Wide{bits} * random() >> 32, static_cast<int>(i % 29), i % 2);
        const Decimal read = Parse<Decimal>(ToText(decimal));
        EXPECT_TRUE(read == decimal && read.Scale() == decimal.Scale()) << ToText(decimal).View();
        const DateTime date(static_cast<int64_t>(bits % DateTime::Max.Ticks()), DateTimeKind::Utc);
        EXPECT_EQ(Parse<DateTime>(ToText(date)), date);
        // Fewer digits than the number has: what is read gives the same text again.
        const double number = std::bit_cast<double>(random());
        EXPECT_EQ(ToText(Parse<double>(ToText(number))), ToText(number));
        const float narrow = std::bit_cast<float>(static_cast<uint32_t>(random()));
        if (std::abs(narrow) < 3.4e38f) EXPECT_EQ(ToText(Parse<float>(ToText(narrow))), ToText(narrow));
        char expected[32];
        snprintf(expected, sizeof expected, "%.15G", number);
        if (std::isfinite(number)) EXPECT_EQ(ToText(number), expected);
    }
}

TEST(Parse, SurvivesAnyBytes) {
    std::mt19937 random(11);
    const std::string_view likely = "0123456789+-.,eE ()TZ:¤";
    int understood = 0;
    for (int i = 0; i < 50000; i++) {
        std::string text(random() % 12, ' ');
        for (char& c : text) c = static_cast<char>(random() % 8 ? likely[random() % likely.size()] : random());
        understood += TryParse<int32_t>(text).has_value() + TryParse<double>(text).has_value() +
                      TryParse<Decimal>(text).has_value() + TryParseLenientFloat(text).has_value();
        EXPECT_FALSE(TryParse<DateTime>("2024-05-01" + text + "x"));
    }
    EXPECT_GT(understood, 1000);
}
