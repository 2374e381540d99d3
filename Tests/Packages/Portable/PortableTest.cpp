#include "Portable/FVector2.h"
#include "Portable/LinqExtension.h"
#include "Portable/Math.h"
#include "Portable/MirelUtils.h"

#include <gtest/gtest.h>

TEST(Portable, RoundsAsTheRulesDo) {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    EXPECT_EQ(Math::RoundToInt(2.5f), 3);
    EXPECT_EQ(Math::RoundToInt(-2.5f), -3);
    EXPECT_EQ(Math::RoundToInt(0.49999997f), 0);
    EXPECT_EQ(Math::FloorToInt(-0.5f), -1);
    EXPECT_EQ(Math::CeilToInt(-0.5f), 0);
    EXPECT_EQ(Math::FloorToInt(3e9f), INT32_MAX);
    EXPECT_EQ(Math::FloorToInt(infinity), INT32_MIN);
    EXPECT_EQ(Math::FloorToInt(NAN), 0);
}

TEST(Portable, NearlyEqualNumbersAreApproximatelyEqual) {
    EXPECT_TRUE(Math::Approximately(1, 1.0000001f));
    EXPECT_TRUE(Math::Approximately(0, 1e-44f));
    EXPECT_FALSE(Math::Approximately(0, 1e-40f));
    EXPECT_FALSE(Math::Approximately(NAN, NAN));
}

TEST(Portable, PicksTheFirstOfTheBest) {
    const List<std::pair<float, int>> items{{5, 0}, {7, 1}, {7, 2}, {5, 3}};
    auto key = [](const auto& item) { return item.first; };
    EXPECT_EQ(MaxBy(items, key).second, 1);
    EXPECT_EQ(MinBy(items, key).second, 0);
    EXPECT_THROW(MaxBy(List<std::pair<float, int>>(), key), InvalidOperationException);
    EXPECT_EQ(MostSuitable(items, key, [](const auto& item) { return item.second > 1; }).second, 2);
    EXPECT_EQ(MostSuitable(items, key, [](const auto& item) { return item.second > 0; }, std::less()).second, 3);
    EXPECT_EQ(MostSuitable(items, key, [](const auto&) { return false; }).first, 0);
    EXPECT_EQ(MaxByOrDefault(items, key).second, 1);
    EXPECT_EQ(MinByOrDefault(List<String>(), &String::Length), nullptr);
    EXPECT_EQ(GetRandomOrDefault(List<String>()), nullptr);
    EXPECT_EQ(GetRandomOrDefault(List<int>{4}), 4);
}

TEST(Portable, NarrowsKeysToAClass) {
    struct Item {
        virtual ~Item() = default;
    };
    struct Coin : Item {};
    const Item item;
    const Coin coin;
    const Map<Ref<Item>, int> counts{{&item, 1}, {&coin, 2}};
    const auto coins = ConvertKey<Coin>(counts);
    EXPECT_EQ(coins.Count(), 1);
    EXPECT_EQ(coins.Get(Ref<Coin>(&coin)), 2);
}

TEST(Portable, MergesAndScalesCounts) {
    using namespace Kvd::MirelUtils;
    using Counts = Map<String, int64_t>;
    Counts counts{{"a", 1}, {"c", 3}};
    const auto sum = [](const String&, int64_t own, int64_t other) { return own + other; };
    Merge(counts, {{"b", 2}, {"a", 5}}, [](int64_t count) { return count * 10; }, sum);
    Merge(counts, "c", 1, sum);
    EXPECT_TRUE(EqualsToDictionary(counts, {{"a", 6}, {"b", 20}, {"c", 4}}));
    EXPECT_FALSE(EqualsToDictionary(counts, {{"a", 6}, {"b", 20}, {"d", 4}}));
    EXPECT_FALSE(EqualsToDictionary(counts, {{"a", 6}, {"b", 20}}));
    MergeInto({{"a", 1}, {"d", 2}}, counts);
    EXPECT_TRUE(EqualsToDictionary(counts, {{"a", 7}, {"b", 20}, {"c", 4}, {"d", 2}}));

    const Counts halves = Scaled(Counts{{"a", 3}, {"b", 5}, {"c", 1}}, Decimal(5, 1, false));
    EXPECT_TRUE(EqualsToDictionary(halves, {{"a", 2}, {"b", 2}, {"c", 0}}));
    EXPECT_EQ(Scaled(counts, 0).Count(), 0);

    EnumeratorIndexer indexer;
    const auto number = [&](const String&) { return indexer.NextIndex(); };
    Map<String, int32_t> numbers;
    for (const char* name : {"x", "y", "x"}) GetValue(numbers, name, number);
    EXPECT_TRUE(EqualsToDictionary(numbers, {{"x", 0}, {"y", 1}}));
    EXPECT_EQ(Average(List<int32_t>{1, 2}, std::identity()), 1.5f);
    EXPECT_TRUE(std::isnan(Average(List<int32_t>(), std::identity())));
}

TEST(Portable, VectorsCountInFixedPoint) {
    const FVector2 vector(3, 4);
    EXPECT_EQ(vector.magnitude(), 5);
    EXPECT_EQ(vector.normalized(), FVector2(Fixed(3) / 5, Fixed(4) / 5));
    EXPECT_EQ(FVector2(Fixed(1e-5), 0).normalized(), FVector2::zero);
    EXPECT_EQ(Lerp(FVector2::zero, vector, 2), vector);
    EXPECT_EQ(Lerp(vector, FVector2::one, -1), vector);
    EXPECT_EQ(FVector2(Vector2(1.5f, -2.25f)).ToVector2(), Vector2(1.5f, -2.25f));
}
