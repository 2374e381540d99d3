#pragma once
#include "Types/Numbers.h"

namespace Engine {

// A decimal number: up to 28 or 29 digits, of which the scale says how many stand behind the point. The scale is part
// of the text and not of the value: 1.50 equals 1.5. Sums and products keep all digits of their operands; what can't be
// held is rounded, halves to the even neighbour. A number that is too large is an error.
class Decimal {
public:
    static constexpr int MaxScale = 28;
    // Room for a product before it is rounded.
    using Wide = unsigned _BitInt(192);

    constexpr Decimal() = default;
    template<std::integral T>
    constexpr Decimal(T number) : _low(number < 0 ? -uint64_t(number) : number), _isNegative(number < 0) {}
    // Keeps 15 digits of a double and 7 of a float; 0.1 is exactly 0.1.
    explicit Decimal(double number) : Decimal(number, 15) {}
    explicit Decimal(float number) : Decimal(number, 7) {}
    // The coefficient divided by 10 to the power of the scale, rounded to at most that many digits behind the point.
    Decimal(Wide coefficient, int scale, bool isNegative, int maxScale = MaxScale);

    constexpr unsigned __int128 Coefficient() const { return static_cast<unsigned __int128>(_high) << 64 | _low; }
    constexpr int Scale() const { return _scale; }
    constexpr bool IsNegative() const { return _isNegative; }
    // Writes the digits of the coefficient backwards from `end`, none for zero, and returns their start.
    char* WriteDigits(char* end) const;

    // Rounded to this many digits behind the point, halves to the even neighbour.
    Decimal Round(int digits = 0) const;
    Decimal Truncate() const;
    Decimal Floor() const;
    Decimal Ceiling() const;

    // Truncates; throws when the number does not fit.
    template<std::integral T> T ToInteger() const {
        using Limits = std::numeric_limits<T>;
        const unsigned __int128 whole = Truncate().Coefficient();
        if (whole > (_isNegative ? -uint64_t(Limits::min()) : Limits::max())) throw DoesNotFit<T>();
        return _isNegative ? -whole : whole;
    }
    // Returns the nearest floating-point number.
    float ToFloat() const;
    double ToDouble() const;

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b);
    // The remainder has the sign of a.
    friend Decimal operator%(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return a <=> b == 0; }
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

    uint32_t Hash() const;

private:
    Decimal(double number, int digits);
    Decimal WithoutEndZeros() const;

    uint64_t _low = 0;
    uint32_t _high = 0;
    uint8_t _scale = 0;
    bool _isNegative = false;
};

} // namespace Engine
