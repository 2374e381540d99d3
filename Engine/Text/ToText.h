#pragma once
#include "Types/DateTime.h"
#include "Types/Decimal.h"

// The text of a value, the same on every machine and in every country. ToText is the one name for it: a type of one's
// own brings String ToText(const T&) in its own namespace.
namespace Engine {

constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

template<class T>
concept Integer = std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char>;

// The text of a number in a stack buffer, which converts to a string view: buffer.append(NumberText(5)).
class NumberText {
public:
    template<Integer T>
    explicit NumberText(T number) : NumberText(number < 0 ? -uint64_t(number) : uint64_t(number), number < 0) {}
    // Up to 7 digits of a float and 15 of a double, or as many as are asked for, at most 17: 0.1, 1E+15, NaN,
    // -Infinity.
    explicit NumberText(float number) : NumberText(number, 7) {}
    explicit NumberText(double number) : NumberText(number, 15) {}
    NumberText(double number, int digits);
    // All digits of its scale: 1.50.
    explicit NumberText(const Decimal& number);

    operator std::string_view() const { return {&_text[_start], &_text[_end]}; }

private:
    NumberText(uint64_t magnitude, bool isNegative);

    std::array<char, 38> _text;
    uint8_t _start = 0, _end = 0;
};

template<Integer T> String ToText(T number) { return NumberText(number); }
inline String ToText(float number) { return NumberText(number); }
inline String ToText(double number) { return NumberText(number); }
inline String ToText(const Decimal& number) { return NumberText(number); }
inline String ToText(const String& text) { return text; }

// Returns "True" or "False".
String ToText(bool value);
// The moment in UTC: 2024-05-01T10:30:00.0000000Z.
String ToText(DateTime date);
// Days and fractions only when there are some: 02:03:04, -1.02:03:04.5000000.
String ToText(TimeSpan span);

} // namespace Engine
