#pragma once
#include "Text/ToText.h"

namespace Engine {

// A value to be shown by a format; it refers to the value and does not keep it.
class FormatArgument {
public:
    // Formats as an empty text.
    FormatArgument() = default;
    template<Integer T> FormatArgument(T number) : _value(static_cast<Stored<T>>(number)) {}
    FormatArgument(bool value) : _value(value) {}
    FormatArgument(float number) : _value(number) {}
    FormatArgument(double number) : _value(number) {}
    FormatArgument(const Decimal& number) : _value(number) {}
    FormatArgument(DateTime date) : _value(date) {}
    FormatArgument(TimeSpan span) : _value(span) {}
    FormatArgument(const String& text) : _value(text.View()) {}
    template<TextLike T> FormatArgument(const T& text) : _value(std::string_view(text)) {}
    // Formats any other type that has a ToText.
    template<class T> requires(!Integer<T> && !TextLike<T> && requires(const T& value) { ToText(value); })
    FormatArgument(const T& value)
        : _value(Other{&value, [](const void* other) -> String { return ToText(*static_cast<const T*>(other)); }}) {}

    // Appends the value in this format.
    void AppendTo(std::string& text, std::string_view format, char thousands) const;

private:
    template<class T>
    using Stored = std::conditional_t<std::unsigned_integral<T>, uint64_t,
        std::conditional_t<sizeof(T) == sizeof(int64_t), int64_t, int32_t>>;
    struct Other {
        const void* value;
        String (*toText)(const void* value);
    };

    std::variant<std::string_view, int32_t, int64_t, uint64_t, float, double, Decimal, bool, DateTime, TimeSpan, Other>
        _value;
};

// Returns the value in a format. An invalid format throws a FormatException; strings and bools ignore it.
//   N2 F2 P2     fixed digits behind the point: 1,234.50 and 1234.50 and 12.50 %
//   D5 X8        an integer with at least so many digits, decimal or hexadecimal
//   G4           a float or double with that many digits
//   #,##0.0##    a picture of a number: 0 always shows a digit, # only one that counts; other text stands around them
//   d/MMM/yy     a picture of a date: d M y H h m s f t, each once or more; MMM and ddd are short names, MMMM and dddd
//                whole ones, H counts to 24, h to 12, and tt is AM or PM
//   hh\:mm       a picture of a time span: d h m s f
// Halves are rounded away from zero. In a picture of a time every other letter stands as it is, and so do 'quoted text'
// and what follows a backslash.
String ToText(const FormatArgument& value, std::string_view format, char thousands = ',');

// Fills {0}, {1}, ... with the arguments; {0,5} is at least 5 wide and to the right, {0,-5} to the left, {0:N2} shows
// the argument in a format of the list above, {{ and }} are single braces. The pattern may come from outside: a bad one
// is a FormatException.
String Format(std::string_view pattern, std::span<const FormatArgument> arguments);
template<class... T> String Format(std::string_view pattern, const T&... arguments) {
    return Format(pattern, std::span<const FormatArgument>(std::array<FormatArgument, sizeof...(T)>{arguments...}));
}

} // namespace Engine
