#include "BuildLogComparer/BuildLogComparer.h"

#include <gtest/gtest.h>

using BuildLogComparer::Core::Compare;

namespace {

String LogOf(std::string_view assets) {
    return "Compiling\r\n[BuildPlayer] Build Report\r\n[BuildPlayer] Used Assets and files from the Resources folder, "
           "sorted by uncompressed size:\r\n" +
           String(assets) + "[BuildPlayer] " + std::string(79, '-') + "\r\nDone\r\n";
}

} // namespace

TEST(BuildLogComparer, FindsWhatChanged) {
    const String older =
        LogOf("[BuildPlayer]  1.5 mb\t 0.3% Assets/Hero.png\r\n[BuildPlayer]  1.5 kb\t 0.1% Assets/a b.txt\r\n"
              "[BuildPlayer]  7.0 kb\t 0.1% Assets/Same\r\n");
    const String newer =
        LogOf("[BuildPlayer]  2 mb\t 0.3% Assets/Hero.png\r\n[BuildPlayer]  7.0 kb\t 0.1% Assets/Same\r\n"
              "[BuildPlayer]  3 kb\t 0.1% Assets/New\r\n");
    const auto result = Compare(older, newer);
    ASSERT_EQ(result.added.Count() + result.removed.Count() + result.changed.Count(), 3);
    EXPECT_EQ(result.added.Get("Assets/New"), 3072);
    EXPECT_EQ(result.removed.Get("Assets/a b.txt"), 1024);
    EXPECT_EQ(result.changed.Get("Assets/Hero.png"), std::pair(int64_t{1572864}, int64_t{2097152}));
}

TEST(BuildLogComparer, ReadsTheListThatABuildWrites) {
    using BuildLogComparer::Core::DescribeAssets;
    const auto result = Compare(DescribeAssets({{"a b.txt", 2048}, {"Same", 0}}),
        DescribeAssets({{"a b.txt", 5 << 20}, {"Same", 0}, {"New", 1024}}));
    EXPECT_EQ(result.changed.Get("a b.txt"), std::pair(int64_t{2048}, int64_t{5 << 20}));
    EXPECT_EQ(result.added.Get("New"), 1024);
    EXPECT_EQ(result.added.Count() + result.removed.Count() + result.changed.Count(), 2);
}

TEST(BuildLogComparer, RefusesWhatIsNoReport) {
    const String good = LogOf("");
    for (const String& bad : {String("Compiling\n"), good.Replace("--", ""), LogOf("[BuildPlayer] 1 kb\n"),
             LogOf("[BuildPlayer] many kb\t 1% a\n"), LogOf("[BuildPlayer] 1 kb\t a\n"), LogOf("1 kb\t 1% a\n")})
        EXPECT_THROW(Compare(good, bad), FormatException) << bad.View();
    EXPECT_THROW(Compare(LogOf("[BuildPlayer] 1 kb\t 1% a\n[BuildPlayer] 1 kb\t 1% a\n"), good), ArgumentException);
}
