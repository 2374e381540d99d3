#pragma once
#include "Text/ToText.h"

// Numbers and dates from their texts: Parse<int32_t>("42"). Blanks may stand around them. A text that is no such value
// is a FormatException, a number that does not fit an OverflowException; TryParse gives nothing for either.
namespace Engine {

// Reads a value like std::from_chars: the answer is invalid_argument, result_out_of_range or nothing. A type can be
// parsed when it has such a function in its own namespace.
std::errc FromText(std::string_view text, __int128& number);
template<Integer T> std::errc FromText(std::string_view text, T& number) {
    __int128 wide = 0;
    const std::errc error = FromText(text, wide);
    number = wide;
    return error == std::errc() && number != wide ? std::errc::result_out_of_range : error;
}
// Parses True or False, ignoring case.
std::errc FromText(std::string_view text, bool& value);
// Reads a number with a point, an exponent, and commas anywhere between the digits before the point; also NaN and
// Infinity. A number too near to zero is zero.
std::errc FromText(std::string_view text, float& number);
std::errc FromText(std::string_view text, double& number);
// Reads a number with a point and commas, a sign before or behind, and no exponent. It keeps its scale.
std::errc FromText(std::string_view text, Decimal& number);
// 2024-05-01, or with a time as ToText writes it, or with another offset from UTC such as +02:00. The result is UTC.
std::errc FromText(std::string_view text, DateTime& date);

template<class T> std::optional<T> TryParse(std::string_view text) {
    T value{};
    return FromText(text, value) == std::errc() ? std::optional<T>(value) : std::nullopt;
}

[[noreturn]] void ThrowUnreadable(std::string_view text, std::errc error);

template<class T> T Parse(std::string_view text) {
    T value{};
    const std::errc error = FromText(text, value);
    if (error != std::errc()) ThrowUnreadable(text, error);
    return value;
}

// Reads what people wrote by hand: a comma is a point, the sign may stand before or behind, (5) is -5, the sign of a
// currency is left out, and no text at all is 0.
std::optional<float> TryParseLenientFloat(std::string_view text);

} // namespace Engine
