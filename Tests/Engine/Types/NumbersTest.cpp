#include "Types/Fixed.h"

#include <gtest/gtest.h>

#include <random>

TEST(Numbers, CastsNeverFail) {
    constexpr double infinity = std::numeric_limits<double>::infinity();
    EXPECT_EQ(CastToInteger<int32_t>(-2.9), -2);
    EXPECT_EQ(CastToInteger<int32_t>(3e9), INT32_MAX);
    EXPECT_EQ(CastToInteger<int32_t>(-infinity), INT32_MIN);
    EXPECT_EQ(CastToInteger<int32_t>(infinity), INT32_MIN);
    EXPECT_EQ(CastToInteger<int32_t>(std::nan("")), 0);
    EXPECT_EQ(CastToInteger<int64_t>(0x1p63), INT64_MAX);
    EXPECT_EQ(CastToInteger<int64_t>(infinity), INT64_MIN);
    EXPECT_EQ(CastToInteger<int8_t>(300.5), 44);
    EXPECT_EQ(CastToInteger<int16_t>(3e9), -1);
    EXPECT_EQ(CastToInteger<int16_t>(infinity), 0);
    EXPECT_EQ(CastToInteger<uint8_t>(-1.5), 255);
    EXPECT_EQ(CastToInteger<uint16_t>(infinity), UINT16_MAX);
    EXPECT_EQ(CastToInteger<uint32_t>(-1.5), UINT32_MAX);
    EXPECT_EQ(CastToInteger<uint32_t>(3e9), 3000000000u);
    EXPECT_EQ(CastToInteger<uint32_t>(infinity), UINT32_MAX);
    EXPECT_EQ(CastToInteger<uint64_t>(-1e30), uint64_t{1} << 63);
    EXPECT_EQ(CastToInteger<uint64_t>(1e19), 10000000000000000000u);
}

TEST(Numbers, ChecksWhatDoesNotFit) {
    EXPECT_EQ(ToInteger<int32_t>(2147483647.9), INT32_MAX);
    EXPECT_EQ(ToInteger<int64_t>(-0x1p63), INT64_MIN);
    EXPECT_EQ(ToInteger<uint8_t>(-0.9), 0);
    EXPECT_THROW(ToInteger<int32_t>(2147483648.0), OverflowException);
    EXPECT_THROW(ToInteger<int64_t>(0x1p63), OverflowException);
    EXPECT_THROW(ToInteger<uint32_t>(-1), OverflowException);
    EXPECT_THROW(ToInteger<int32_t>(std::nan("")), OverflowException);
    EXPECT_EQ(RoundToEven(2.5), 2);
    EXPECT_EQ(RoundToEven(-3.5), -4);
}

TEST(Fixed, CalculatesInWholeNumbers) {
    const Fixed three = 3, half(0.5);
    EXPECT_EQ(three * half, Fixed(1.5));
    EXPECT_EQ(-three / 2, Fixed(-1.5));
    EXPECT_EQ((three / 7).Raw(), (int64_t{3} << 32) / 7);
    EXPECT_EQ((-three / 7).Raw(), -(three / 7).Raw());
    EXPECT_EQ(Fixed(-2.25).ToFloat(), -2.25f);
    EXPECT_EQ(Fixed(-2.75).ToInt(), -2);
    EXPECT_LT(Fixed(-1), Fixed(0.00001));
    EXPECT_EQ(Fixed(1e30).Raw(), INT64_MAX);
    EXPECT_THROW(three / 0, DivideByZeroException);
}

TEST(Fixed, FindsTheSquareRootToTheLastBit) {
    EXPECT_EQ(Fixed(25).SquareRoot(), 5);
    EXPECT_EQ(Fixed(0).SquareRoot(), 0);
    EXPECT_THROW((void)Fixed(-1).SquareRoot(), ArgumentOutOfRangeException);
    std::mt19937_64 random(3);
    for (int i = 0; i < 10000; i++) {
        const Fixed number = Fixed::FromRaw(static_cast<int64_t>(random() >> (1 + i % 63)));
        const auto square = static_cast<unsigned __int128>(number.Raw()) << 32;
        const auto root = static_cast<unsigned __int128>(number.SquareRoot().Raw());
        EXPECT_TRUE(root * root <= square && (root + 1) * (root + 1) > square) << number.Raw();
    }
}
