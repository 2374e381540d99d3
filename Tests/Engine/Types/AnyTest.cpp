#include "Types/Any.h"

#include "Types/Color.h"

#include <gtest/gtest.h>

TEST(Any, HoldsCopiesAndComparesValues) {
    const Any number = 5, text = "a text", list = List<int32_t>{1, 2};
    Any copy = text;
    EXPECT_EQ(copy, text);
    EXPECT_EQ(copy, Any(std::string("a text")));
    copy = list;
    EXPECT_EQ(copy.Get<List<int32_t>>().Count(), 2);
    EXPECT_EQ(copy, list) << "the very same list";
    EXPECT_NE(number, Any(int64_t(5))) << "of another type";
    EXPECT_EQ(number, Any(5));
    EXPECT_EQ(text.Get<String>(), "a text");
}

TEST(Any, TakesOnlyOtherValuesOfATypeKnownAtRunTime) {
    Any value;
    const auto change = [&value]<class T>(const T& to) { return value.Change(TypeOf<T>(), &to); };
    EXPECT_TRUE(change(NAN));
    EXPECT_FALSE(change(NAN)) << "though it does not equal itself";
    EXPECT_TRUE(change(5));
    EXPECT_TRUE(change(int64_t(5)));
    const std::optional<Color> large = Color{1, 2, 3, 4};
    EXPECT_TRUE(change(large));
    EXPECT_FALSE(change(large));
    EXPECT_EQ(value.Get<std::optional<Color>>(), large);
    EXPECT_THROW(change(List<int32_t>()), InvalidOperationException);
}

TEST(Any, RefusesOtherTypes) {
    const Any number = 5, none;
    EXPECT_EQ(number.As<int64_t>(), nullptr);
    try {
        (void)number.Get<String>();
        FAIL();
    } catch (const InvalidCastException& error) {
        EXPECT_EQ(error.Message(), "A value of type Int32 can't be taken as String.");
    }
    EXPECT_THROW((void)none.Get<String>(), NullReferenceException);
    EXPECT_EQ(none, Any(nullptr));
}
