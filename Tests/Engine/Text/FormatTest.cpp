#include "Text/Format.h"

#include <gtest/gtest.h>

#include <random>

namespace Game {

enum class Rarity { Common, Epic };

Engine::String ToText(Rarity rarity) { return rarity == Rarity::Epic ? "Epic" : "Common"; }

} // namespace Game

TEST(Format, FillsThePlaces) {
    EXPECT_EQ(Format("{0} of {1:00}, {0}", 3, 7), "3 of 07, 3");
    EXPECT_EQ(Format("{{{0}}}", true), "{True}");
    EXPECT_EQ(Format("{0}|{1}|{2}|{3}|{4}", String(), "é", Game::Rarity::Epic, 1.5f, FormatArgument()), "|é|Epic|1.5|");
    EXPECT_EQ(Format("[{0,4}][{0,-4}][{1,2}]", "é€", 12345), "[  é€][é€  ][12345]");
    EXPECT_EQ(Format("{0}", DateTime(2024, 5, 1, 0, 0, 0, DateTimeKind::Utc)), "2024-05-01T00:00:00.0000000Z");
    EXPECT_EQ(Format("nothing"), "nothing");
}

TEST(Format, ShowsNumbers) {
    const struct {
        FormatArgument value;
        const char *format, *text;
    } cases[] = {
        {1234567, "N0", "1,234,567"},
        {1234.565, "n2", "1,234.57"},
        {-0.001, "F2", "0.00"},
        {0.125, "P", "12.50 %"},
        {0.045f, "P0", "5 %"},
        {1e20, "F0", "100000000000000000000"},
        {9.995f, "F2", "10.00"},
        {0.96, "F0", "1"},
        {0.06, "F1", "0.1"},
        {-42, "D5", "-00042"},
        {255, "X", "FF"},
        {-2, "x2", "fffffffe"},
        {uint64_t{10}, "X4", "000A"},
        {12.345678, "G4", "12.35"},
        {999.95, "G4", "1000"},
        {5, "G", "5"},
        {3, "00", "03"},
        {0.5, "#.##", ".5"},
        {0, "#", ""},
        {1.0f, "0.######", "1"},
        {0.1234567f, "0.######", "0.123457"},
        {Decimal(1), "0.0#######", "1.0"},
        {Decimal(0.123456785), "0.0#######", "0.12345679"},
        {1234.5, "#,##0.00", "1,234.50"},
        {-1.5f, "0.0000f", "-1.5000f"},
        {2, "x 0 of", "x 2 of"},
        {HUGE_VAL, "N2", "Infinity"},
        {true, "N2", "True"},
    };
    for (const auto& [value, format, text] : cases) EXPECT_EQ(ToText(value, format), text) << format;
    EXPECT_EQ(ToText(-5000000, "N0", ' '), "-5 000 000");
}

TEST(Format, ShowsTimes) {
    const DateTime date = DateTime(2024, 5, 1, 15, 4, 9) + 70 * TimeSpan::Millisecond;
    const std::pair<const char*, const char*> dates[] = {{"yyyyMMdd_HHmmss", "20240501_150409"},
        {"d/MMM/yy HH:mm:ss", "1/May/24 15:04:09"}, {"dddd, d 'de' MMMM", "Wednesday, 1 de May"},
        {"ddd h:mm tt", "Wed 3:04 PM"}, {"s.fff\\s", "9.070s"}};
    for (const auto& [picture, text] : dates) EXPECT_EQ(ToText(date, picture), text);
    EXPECT_EQ(ToText(3903 * TimeSpan::Second, "mm\\:ss"), "05:03");
    EXPECT_EQ(Format("{0:c}", TimeSpan::Hour), "01:00:00");
    EXPECT_EQ(ToText(-50 * TimeSpan::Hour, "d hh"), "2 02");
}

TEST(Format, RefusesBadPatterns) {
    for (const char* pattern : {"{1}", "{", "}", "{0", "a}b", "{}", "{x}", "{-1}", "{0:N2", "{0:{0}}", "{0,}",
             "{0,100}", "{0 }", "{0:N100}", "{0:Q}", "{0:abc}", "{0:0.0.0}", "{0:0-0}", "{99999999999999999999}"})
        EXPECT_THROW(Format(pattern, 5), FormatException) << pattern;
    EXPECT_THROW(Format("{0,-2147483648}", 5), FormatException);
    for (const char* picture : {"'open", "d\\"}) EXPECT_THROW(ToText(DateTime(), picture), FormatException);
}

TEST(Format, SurvivesAnyBytes) {
    std::mt19937 random(13);
    const std::string_view likely = "{}{}{}::01,,##.NFXGPD-dHmsf'\\";
    int understood = 0;
    for (int i = 0; i < 20000; i++) {
        std::string pattern = i % 2 ? "{0:" : "";
        for (int size = random() % 10; size > 0; size--)
            pattern.push_back(static_cast<char>(random() % 8 ? likely[random() % likely.size()] : random()));
        if (i % 2) pattern.push_back('}');
        try {
            const FormatArgument arguments[] = {-1234.5e-9, i % 4 > 1 ? FormatArgument(DateTime::Max) : Decimal(0.05)};
            EXPECT_LT(Format(pattern, i % 3 ? arguments : std::span(arguments).subspan(1)).Length(), 1000);
            understood++;
        } catch (const FormatException&) {
        }
    }
    EXPECT_GT(understood, 2000);
}
