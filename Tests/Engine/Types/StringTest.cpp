#include "Types/List.h"
#include "Types/Utf8.h"

#include <gtest/gtest.h>

TEST(String, AbsentIsNotEmpty) {
    const String absent, empty = "";
    char* const nowhere = nullptr;
    EXPECT_EQ(String(nowhere), absent);
    EXPECT_NE(absent, empty);
    EXPECT_EQ(absent, nullptr);
    EXPECT_EQ(String(static_cast<char*>(nullptr)), nullptr);
    EXPECT_FALSE(absent == "");
    EXPECT_TRUE(absent < empty);
    EXPECT_TRUE(absent.IsNullOrEmpty() && empty.IsNullOrEmpty());
    EXPECT_THROW((void)absent.Substring(0), NullReferenceException);
}

TEST(String, CountsAndOrdersByUtf16Unit) {
    const String text = "aé€😀b";
    EXPECT_EQ(text.Length(), 6);
    EXPECT_EQ(text.IndexOf("b"), 5);
    EXPECT_EQ(text.IndexOf("😀", 1), 3);
    EXPECT_EQ(text.Substring(1, 2), "é€");
    EXPECT_EQ(text.Substring(3, 2), "😀");
    EXPECT_EQ(text.Substring(4), "\uFFFDb") << "half a pair of surrogates is no character";
    EXPECT_THROW((void)text.Substring(5, 2), ArgumentOutOfRangeException);
    EXPECT_THROW((void)text.Substring(-1, 2), ArgumentOutOfRangeException);
    EXPECT_LT(String("😀"), String("\uFB01")) << "a surrogate sorts before U+E000 and above";
    EXPECT_LT(String("B"), std::string_view("a"));
    EXPECT_LT(String("ab"), String("abc"));
}

TEST(String, RepairsMalformedBytes) {
    const struct {
        std::string_view bytes, text;
    } cases[] = {
        {"plain and long enough for words", "plain and long enough for words"},
        {"a\xFFz", "a\uFFFDz"},
        {"cut \xE2\x82", "cut \uFFFD"},
        {"\xC0\xAF", "\uFFFD\uFFFD"},
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},
        {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"\uFFFD stays", "\uFFFD stays"},
    };
    for (const auto& [bytes, text] : cases) EXPECT_EQ(String(bytes), text);
}

TEST(String, SplitsJoinsReplacesAndMapsCase) {
    EXPECT_EQ(String::Join("|", String("a,,b").Split(",")), "a||b");
    EXPECT_EQ(String::Join("|", String("a,,b").Split(",", true)), "a|b");
    EXPECT_EQ(String("a.b.c").Replace(".", "::"), "a::b::c");
    EXPECT_THROW((void)String("a").Replace("", "b"), ArgumentException);
    EXPECT_EQ(String("ÀÉ Straße").ToLower(), "àé straße");
    EXPECT_EQ(String("àé ß").ToUpper(), "ÀÉ ß");
    EXPECT_EQ(String(" \t\u00A0\u202Fx y\u2003\n").Trim(), "x y");
    EXPECT_EQ(String("  ").Trim(), "");
    EXPECT_EQ("a" + String() + "b", "ab");
}
