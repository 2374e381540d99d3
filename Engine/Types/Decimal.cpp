#include "Types/Decimal.h"

#include <charconv>

namespace Engine {

namespace {

using Wide = Decimal::Wide;

constexpr auto PowersOfTen = [] {
    std::array<unsigned __int128, Decimal::MaxScale + 1> powers{1};
    for (size_t i = 1; i < powers.size(); i++) powers[i] = powers[i - 1] * 10;
    return powers;
}();

OverflowException TooLarge() { return OverflowException("Value was either too large or too small for a Decimal."); }

// Takes the last digit off. The compiler's own division of such wide numbers goes bit by bit.
uint64_t RemoveDigit(Wide& number) {
    Wide quotient = 0;
    uint64_t rest = 0;
    for (int shift = 128; shift >= 0; shift -= 64) {
        const unsigned __int128 part =
            static_cast<unsigned __int128>(rest) << 64 | static_cast<uint64_t>(number >> shift);
        quotient = quotient << 64 | static_cast<uint64_t>(part / 10);
        rest = part % 10;
    }
    number = quotient;
    return rest;
}

// Both coefficients as they are with the larger of the two scales.
struct Aligned {
    Wide a, b;
    int scale;

    Aligned(const Decimal& left, const Decimal& right) : scale(std::max(left.Scale(), right.Scale())) {
        a = Wide{left.Coefficient()} * PowersOfTen[scale - left.Scale()];
        b = Wide{right.Coefficient()} * PowersOfTen[scale - right.Scale()];
    }
};

template<class T> T Nearest(const Decimal& number) {
    constexpr int exactPowers = sizeof(T) == sizeof(float) ? 10 : 22;
    const auto coefficient = number.Coefficient();
    T nearest = 0;
    if (coefficient >> std::numeric_limits<T>::digits == 0 && number.Scale() <= exactPowers) {
        // Both are held exactly, so that only the quotient is rounded.
        nearest = static_cast<T>(coefficient) / static_cast<T>(PowersOfTen[number.Scale()]);
    } else {
        std::array<char, 40> text;
        char* e = &text[32];
        *e = 'e';
        std::from_chars(number.WriteDigits(e), std::to_chars(e + 1, text.end(), -number.Scale()).ptr, nearest);
    }
    return number.IsNegative() ? -nearest : nearest;
}

} // namespace

Decimal::Decimal(Wide coefficient, int scale, bool isNegative, int maxScale) {
    // No coefficient has more than 58 digits to lose.
    scale = coefficient == 0 ? std::clamp(scale, 0, maxScale) : std::min(scale, maxScale + 59);
    for (; scale < 0; scale++) {
        if (coefficient >> 96) throw TooLarge();
        coefficient *= 10;
    }
    uint64_t last = 0;
    bool more = false;
    for (; scale > maxScale || coefficient >> 96; scale--) {
        if (scale == 0) throw TooLarge();
        more |= last != 0;
        last = RemoveDigit(coefficient);
    }
    if (last > 5 || (last == 5 && (more || (coefficient & 1)))) {
        *this = Decimal(coefficient + 1, scale, isNegative, maxScale);
        return;
    }
    _low = coefficient;
    _high = coefficient >> 64;
    _scale = scale;
    _isNegative = isNegative && coefficient != 0;
}

Decimal::Decimal(double number, int digits) {
    if (!std::isfinite(number)) throw TooLarge();
    // "1.2345e-05": without the point, a whole number and its power of ten.
    std::array<char, 32> text;
    const char* end =
        std::to_chars(text.begin(), text.end(), std::abs(number), std::chars_format::scientific, digits - 1).ptr;
    std::swap(text[0], text[1]);
    uint64_t coefficient = 0;
    int exponent = 0;
    const char* e = std::from_chars(&text[1], end, coefficient).ptr;
    std::from_chars(e + (e[1] == '+' ? 2 : 1), end, exponent);
    *this = Decimal(coefficient, digits - 1 - exponent, number < 0).WithoutEndZeros();
}

Decimal Decimal::WithoutEndZeros() const {
    unsigned __int128 coefficient = Coefficient();
    int scale = _scale;
    for (; scale > 0 && coefficient % 10 == 0; scale--) coefficient /= 10;
    return {coefficient, scale, _isNegative};
}

Decimal Decimal::Round(int digits) const {
    if (digits < 0 || digits > MaxScale) throw ArgumentOutOfRangeException("digits");
    return {Coefficient(), _scale, _isNegative, digits};
}

Decimal Decimal::Truncate() const { return {Coefficient() / PowersOfTen[_scale], 0, _isNegative}; }

Decimal Decimal::Floor() const {
    const Decimal whole = Truncate();
    return *this < whole ? whole - 1 : whole;
}

Decimal Decimal::Ceiling() const {
    const Decimal whole = Truncate();
    return *this > whole ? whole + 1 : whole;
}

char* Decimal::WriteDigits(char* end) const {
    unsigned __int128 number = Coefficient();
    for (; number != 0; number /= 10) *--end = '0' + number % 10;
    return end;
}

float Decimal::ToFloat() const { return Nearest<float>(*this); }
double Decimal::ToDouble() const { return Nearest<double>(*this); }

Decimal Decimal::operator-() const { return {Coefficient(), _scale, !_isNegative}; }

Decimal operator+(const Decimal& a, const Decimal& b) {
    const Aligned x(a, b);
    if (a._isNegative == b._isNegative) return {x.a + x.b, x.scale, a._isNegative};
    return x.a > x.b ? Decimal(x.a - x.b, x.scale, a._isNegative) : Decimal(x.b - x.a, x.scale, b._isNegative);
}

Decimal operator*(const Decimal& a, const Decimal& b) {
    return {Wide{a.Coefficient()} * b.Coefficient(), a._scale + b._scale, a._isNegative != b._isNegative};
}

Decimal operator/(const Decimal& a, const Decimal& b) {
    const unsigned __int128 divisor = b.Coefficient();
    if (divisor == 0) throw DivideByZeroException();
    Wide quotient = a.Coefficient() / divisor;
    unsigned __int128 rest = a.Coefficient() % divisor;
    int scale = a._scale - b._scale;
    // Digit by digit until nothing is left, or until there is one more than can be kept.
    for (; scale < 0 || (rest != 0 && scale <= Decimal::MaxScale && quotient >> 96 == 0); scale++) {
        const auto digit = rest * 10 / divisor;
        quotient = quotient * 10 + digit;
        rest = rest * 10 - digit * divisor;
    }
    // What is left may still decide how the last digit is rounded.
    if (rest != 0) return {quotient * 10 + 1, scale + 1, a._isNegative != b._isNegative};
    return {quotient, scale, a._isNegative != b._isNegative};
}

Decimal operator%(const Decimal& a, const Decimal& b) {
    const Aligned x(a, b);
    if (x.b == 0) throw DivideByZeroException();
    return {x.a % x.b, x.scale, a._isNegative};
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    if (a._isNegative != b._isNegative) return b._isNegative <=> a._isNegative;
    const Aligned x(a, b);
    if (x.a == x.b) return std::strong_ordering::equal;
    return x.a < x.b != a._isNegative ? std::strong_ordering::less : std::strong_ordering::greater;
}

uint32_t Decimal::Hash() const {
    const Decimal number = WithoutEndZeros();
    const uint64_t rest = uint64_t{number._high} << 32 | number._scale << 1 | number._isNegative;
    return HashCombine(HashNumber(number._low), HashNumber(rest));
}

} // namespace Engine
