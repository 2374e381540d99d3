#include "Types/Decimal.h"

#include <gtest/gtest.h>

#include <random>

namespace {

using Big = _BitInt(512);

Big Power(int exponent) {
    Big power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

// The value times 10^28 as a whole number.
Big Units(const Decimal& number) {
    const Big magnitude = Big(number.Coefficient()) * Power(Decimal::MaxScale - number.Scale());
    return number.IsNegative() ? -magnitude : magnitude;
}

// The result must be the decimal nearest to numerator / denominator / 10^28, and of two equally near the even one.
void ExpectNearest(const Decimal& result, Big numerator, Big denominator) {
    if (denominator < 0) {
        numerator = -numerator;
        denominator = -denominator;
    }
    const Big miss = Units(result) * denominator - numerator;
    if (miss == 0) return;
    const Big step = Power(Decimal::MaxScale - result.Scale()) * denominator;
    const Big twice = miss < 0 ? -miss * 2 : miss * 2;
    EXPECT_TRUE(twice < step || (twice == step && result.Coefficient() % 2 == 0));
    EXPECT_TRUE(result.Scale() == Decimal::MaxScale || (result.Coefficient() + 1) * 10 >> 96 != 0)
        << "one digit more could have been kept";
}

class Decimals {
public:
    Decimal Next() {
        const int bits = static_cast<int>(_random() % 97);
        const auto coefficient = static_cast<unsigned __int128>(_random()) << 64 | _random();
        return {bits ? coefficient >> (128 - bits) : 0, static_cast<int>(_random() % 29), _random() % 2 == 0};
    }

private:
    std::mt19937_64 _random{7};
};

void ExpectSame(const Decimal& number, unsigned __int128 coefficient, int scale, bool isNegative = false) {
    EXPECT_TRUE(number.Coefficient() == coefficient && number.Scale() == scale && number.IsNegative() == isNegative)
        << number.ToDouble() << " with scale " << number.Scale();
}

} // namespace

TEST(Decimal, ArithmeticIsExactOrNearest) {
    Decimals decimals;
    int held = 0;
    for (int i = 0; i < 20000; i++) {
        const Decimal a = decimals.Next(), b = decimals.Next();
        const Big left = Units(a), right = Units(b), one = Power(Decimal::MaxScale);
        try {
            ExpectNearest(a + b, left + right, 1);
            ExpectNearest(a - b, left - right, 1);
            ExpectNearest(a * b, left * right, one);
            if (b != 0) {
                EXPECT_TRUE(Units(a % b) == left % right);
                ExpectNearest(a / b, left * one, right);
            }
            held++;
        } catch (const OverflowException&) {
            const Big limit = (Big(1) << 96) * one;
            auto isLarge = [limit](Big number) { return number > limit - 2 || number < 2 - limit; };
            EXPECT_TRUE(isLarge(left + right) || isLarge(left - right) || isLarge(left * right / one) ||
                        isLarge(left * one / right));
        }
        EXPECT_EQ(a < b, left < right);
        EXPECT_EQ(a == b, left == right);
    }
    EXPECT_GT(held, 10000);
}

TEST(Decimal, KeepsTheScaleThatPeopleWrote) {
    const Decimal price(150, 2, false);
    EXPECT_EQ(price, Decimal(15, 1, false));
    EXPECT_EQ(price.Hash(), Decimal(15, 1, false).Hash());
    ExpectSame(price + 1, 250, 2);
    ExpectSame(price * 2, 300, 2);
    ExpectSame(price * price, 22500, 4);
    ExpectSame(price - price, 0, 2);
    ExpectSame(price / 2, 75, 2);
    ExpectSame(Decimal(1) / 8, 125, 3);
    ExpectSame(Decimal(-7) % 4, 3, 0, true);
    ExpectSame(-Decimal(0), 0, 0);
    EXPECT_THROW(Decimal(1) / 0, DivideByZeroException);
    EXPECT_THROW(Decimal(1) % 0, DivideByZeroException);
}

TEST(Decimal, RoundsToWholeNumbers) {
    const struct {
        double number;
        int round, truncate, floor, ceiling;
    } cases[] = {{0.5, 0, 0, 0, 1}, {1.5, 2, 1, 1, 2}, {2.5, 2, 2, 2, 3}, {-2.5, -2, -2, -3, -2}, {2.51, 3, 2, 2, 3},
        {-0.2, 0, 0, -1, 0}, {4, 4, 4, 4, 4}};
    for (const auto& c : cases) {
        const Decimal number(c.number);
        EXPECT_EQ(number.Round(), c.round) << c.number;
        EXPECT_EQ(number.Truncate(), c.truncate) << c.number;
        EXPECT_EQ(number.Floor(), c.floor) << c.number;
        EXPECT_EQ(number.Ceiling(), c.ceiling) << c.number;
        EXPECT_EQ(number.ToInteger<int32_t>(), c.truncate) << c.number;
    }
    ExpectSame(Decimal(2.345).Round(2), 234, 2);
    EXPECT_EQ(Decimal(INT64_MIN).ToInteger<int64_t>(), INT64_MIN);
    EXPECT_EQ(Decimal(UINT64_MAX).ToInteger<uint64_t>(), UINT64_MAX);
    EXPECT_THROW((void)(Decimal(INT64_MAX) + 1).ToInteger<int64_t>(), OverflowException);
    EXPECT_THROW((void)Decimal(-1).ToInteger<uint32_t>(), OverflowException);
    EXPECT_EQ(Decimal(-0.9).ToInteger<uint32_t>(), 0u);
}

TEST(Decimal, ComesFromFloatingPointWithItsTrueDigits) {
    ExpectSame(Decimal(0.1), 1, 1);
    ExpectSame(Decimal(1.0 / 3), 333333333333333, 15);
    ExpectSame(Decimal(-0.1f), 1, 1, true);
    ExpectSame(Decimal(16777217.0f), 16777220, 0);
    ExpectSame(Decimal(1000000000000.125), 100000000000012, 2);
    ExpectSame(Decimal(1e20), static_cast<unsigned __int128>(1e20), 0);
    ExpectSame(Decimal(1.5e-28), 2, 28);
    ExpectSame(Decimal(1e-300), 0, 0);
    ExpectSame(Decimal(-0.0), 0, 0);
    for (const double number : {7.93e28, 1e300, HUGE_VAL, std::nan("")})
        EXPECT_THROW(Decimal{number}, OverflowException) << number;
}

TEST(Decimal, GoesToTheNearestFloatingPoint) {
    Decimals decimals;
    for (int i = 0; i < 5000; i++) {
        const Decimal number = decimals.Next();
        const long double exact =
            static_cast<long double>(number.Coefficient()) / std::pow(10.0L, static_cast<long double>(number.Scale()));
        EXPECT_LE(std::abs(std::abs(number.ToDouble()) - exact), exact * 0x1.001p-53L);
        EXPECT_LE(std::abs(std::abs(number.ToFloat()) - exact), exact * 0x1.001p-24L);
    }
    EXPECT_EQ(Decimal(0.1).ToDouble(), 0.1);
    EXPECT_EQ(Decimal(0.1f).ToFloat(), 0.1f);
    EXPECT_EQ((Decimal(1) / 3).ToDouble(), 1.0 / 3);
    EXPECT_EQ((Decimal(-2) / 3).ToFloat(), -2.0f / 3);
}
