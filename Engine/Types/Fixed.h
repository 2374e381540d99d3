#pragma once
#include "Types/Numbers.h"

namespace Engine {

// A number with 32 bits before the point and 32 after it, for rules that must come out the same on every machine. What
// does not fit between the bits is cut toward zero. Sums and products that grow too large wrap as integers do. Dividing
// by zero is an error as it is for integers: no value could stand for the result, and a made-up one would go on unseen.
class Fixed {
public:
    constexpr Fixed() = default;
    constexpr Fixed(int32_t number) : _raw(int64_t{number} << 32) {}
    // Clamps a number that is out of range.
    explicit Fixed(double number) : _raw(ToIntegerLimited<int64_t>(number * One)) {}

    static constexpr Fixed FromRaw(int64_t raw) {
        Fixed number;
        number._raw = raw;
        return number;
    }
    constexpr int64_t Raw() const { return _raw; }

    constexpr int32_t ToInt() const { return _raw / One; }
    constexpr double ToDouble() const { return 1.0 * _raw / One; }
    constexpr float ToFloat() const { return 1.0f * _raw / One; }

    constexpr Fixed operator-() const { return FromRaw(-_raw); }
    friend constexpr Fixed operator+(Fixed a, Fixed b) { return FromRaw(a._raw + b._raw); }
    friend constexpr Fixed operator-(Fixed a, Fixed b) { return FromRaw(a._raw - b._raw); }
    friend constexpr Fixed operator*(Fixed a, Fixed b) { return FromRaw(__int128{a._raw} * b._raw / One); }
    friend constexpr Fixed operator/(Fixed a, Fixed b) {
        if (b._raw == 0) throw DivideByZeroException();
        return FromRaw(__int128{a._raw} * One / b._raw);
    }
    friend constexpr auto operator<=>(Fixed a, Fixed b) = default;

    Fixed SquareRoot() const {
        if (_raw < 0) throw ArgumentOutOfRangeException("number");
        const unsigned __int128 square = static_cast<unsigned __int128>(_raw) << 32;
        // Floating point comes within one of the root; whole numbers decide.
        unsigned __int128 root = std::sqrt(static_cast<double>(square));
        while (root * root > square) root--;
        while ((root + 1) * (root + 1) <= square) root++;
        return FromRaw(root);
    }

    uint32_t Hash() const { return HashNumber(_raw); }

private:
    static constexpr int64_t One = int64_t{1} << 32;

    int64_t _raw = 0;
};

} // namespace Engine
