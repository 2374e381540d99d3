#pragma once
#include "Types/Exception.h"

// Floating-point numbers, cut to a range or to an integer. C++ leaves the latter undefined when the number is out of
// range; here it never is. The fraction is cut off; to round first, std::round takes halves away from zero and
// RoundToEven to the even neighbour.
namespace Engine {

inline double RoundToEven(double number) { return std::nearbyint(number); }

// The nearest number from 0 to 1; NaN gives 0.
constexpr float Clamp01(float number) { return number > 0 ? std::min(number, 1.0f) : 0; }

// Returns the exception for a number that T can't hold.
template<std::integral T> OverflowException DoesNotFit() {
    return OverflowException(String("Value was either too large or too small for ") +
                             (std::signed_integral<T> ? "an Int" : "a UInt") + std::to_string(sizeof(T) * 8) + ".");
}

template<std::integral T> bool FitsInteger(double number) {
    constexpr double end = 2.0 * (uint64_t{1} << (std::numeric_limits<T>::digits - 1));
    const double whole = std::trunc(number);
    return whole >= static_cast<double>(std::numeric_limits<T>::min()) && whole < end;
}

// Throws when the number does not fit.
template<std::integral T> T ToInteger(double number) {
    if (!FitsInteger<T>(number)) throw DoesNotFit<T>();
    return static_cast<T>(number);
}

// Clamps a number that does not fit; NaN gives 0.
template<std::integral T> T ToIntegerLimited(double number) {
    if (FitsInteger<T>(number)) return static_cast<T>(number);
    return number > 0 ? std::numeric_limits<T>::max() : number < 0 ? std::numeric_limits<T>::min() : T{};
}

// What the rules and the bindings take for a cast: limited to 32 bits, or to 64 for a 64-bit integer, of which a narrow
// integer keeps the low bits and an unsigned one the bits of a negative number. Positive infinity gives the least
// signed integer.
template<std::integral T> T CastToInteger(double number) {
    using Signed = std::conditional_t<sizeof(T) == 8, int64_t, int32_t>;
    if constexpr (std::signed_integral<T>) {
        if (number == std::numeric_limits<double>::infinity())
            return static_cast<T>(std::numeric_limits<Signed>::min());
    } else if constexpr (sizeof(T) >= sizeof(Signed)) {
        if (number >= 0) return ToIntegerLimited<T>(number);
    }
    return static_cast<T>(ToIntegerLimited<Signed>(number));
}

} // namespace Engine
