/*
 * Turns values into text and fills patterns such as {0,5:N2} with them. Format copies the plain
 * text and hands what stands between two braces to AppendItem, which splits it into index, width
 * and format and lets the argument append itself. FormatArgument::AppendTo then chooses by the
 * stored type: numbers take their shape from NumberFormat, dates and time spans from AppendTime.
 * They all append to one std::string, so an item is padded in place after it is written.
 */
#include "Text/Format.h"

#include "Text/NumberFormat.h"
#include "Text/TimeFormat.h"
#include "Types/Utf8.h"

#include <charconv>

namespace Engine {

namespace {

// The cast gives a negative number its two's complement at its own width, so an int32_t of -1 is
// ffffffff. A 64-bit number needs all 16 characters.
template<std::integral T> void AppendHex(std::string& text, T number, int minDigits, bool isUpper) {
    char digits[16];
    char* end = std::to_chars(digits, std::end(digits), static_cast<std::make_unsigned_t<T>>(number), 16).ptr;
    if (isUpper) std::transform(digits, end, digits, toupper);
    text.append(std::max<ptrdiff_t>(minDigits - (end - digits), 0), '0').append(digits, end - digits);
}

template<class T> void AppendNumber(std::string& text, T number, std::string_view format, char thousands) {
    if (format.empty()) {
        text.append(NumberText(number));
        return;
    }
    const NumberFormat shape(format);
    if (shape.Letter() == 'x') {
        // Letter() is in lower case, so whether the digits are upper case is read from the format
        // itself.
        if constexpr (std::integral<T>) return AppendHex(text, number, shape.Digits(), format[0] == 'X');
        throw FormatException("Only an integer has hexadecimal digits.");
    }
    if constexpr (std::floating_point<T>)
        if (shape.Letter() == 'g' && shape.Digits() > 0) {
            text.append(NumberText(number, shape.Digits()));
            return;
        }
    shape.AppendTo(text, NumberText(number), thousands);
}

// Takes what stands between the braces: 0,5:N2.
void AppendItem(std::string& text, std::string_view item, std::span<const FormatArgument> arguments) {
    const char* at = item.begin();
    auto read = [&](auto& number) {
        const auto [end, error] = std::from_chars(at, item.end(), number);
        at = end;
        return error == std::errc();
    };
    auto take = [&](char c) { return at != item.end() && *at == c && at++; };

    size_t index = 0;
    int width = 0;
    // Outside text may ask for no more than 99 blanks.
    const bool isRead = read(index) && (!take(',') || (read(width) && width > -100 && width < 100));
    const std::string_view format = take(':') ? std::string_view(at, item.end()) : std::string_view();
    // A format that is there leaves the position at its start, so a rest is an error only when the
    // format is empty: {0x} fails, {0:} does not.
    if (!isRead || (format.empty() && at != item.end()))
        throw FormatException("The item {" + String(item) + "} of a format is not understood.");
    if (index >= arguments.size())
        throw FormatException("A format asks for argument " + ToText(index) + " of " + ToText(arguments.size()) + ".");

    const size_t start = text.size();
    arguments[index].AppendTo(text, format, ',');
    if (width == 0) return;
    // Measures only what this item added. With 1.5, {0,5:N2} adds 1.50 and gets one blank in
    // front, {0,-5:N2} one behind; a longer text is not cut.
    const int missing = std::abs(width) - Utf8::Length(std::string_view(text).substr(start));
    if (missing > 0) text.insert(width > 0 ? start : text.size(), missing, ' ');
}

} // namespace

void FormatArgument::AppendTo(std::string& text, std::string_view format, char thousands) const {
    std::visit([&]<class T>(const T& value) {
        if constexpr (std::same_as<T, std::string_view>)
            text.append(value);
        else if constexpr (std::same_as<T, Other>)
            text.append(value.toText(value.value));
        else if constexpr (std::same_as<T, bool>)
            text.append(ToText(value));
        else if constexpr (std::constructible_from<NumberText, T>)
            AppendNumber(text, value, format, thousands);
        else if (format.empty())
            text.append(ToText(value));
        else
            AppendTime(text, value, format);
    }, _value);
}

String ToText(const FormatArgument& value, std::string_view format, char thousands) {
    std::string text;
    value.AppendTo(text, format, thousands);
    return text;
}

String Format(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    text.reserve(pattern.size() + 16 * arguments.size());
    while (!pattern.empty()) {
        const size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        text.append(pattern, 0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty()) break;
        // Must come before the search for an item: {{{0}}} with 7 gives {7}.
        if (pattern.size() > 1 && pattern[1] == pattern[0]) {
            text.push_back(pattern[0]);
            pattern.remove_prefix(2);
            continue;
        }
        // The next brace of either kind ends the search, so the format within an item can't hold
        // braces.
        const size_t end = std::min(pattern.find_first_of("{}", 1), pattern.size());
        if (pattern[0] == '}' || end == pattern.size() || pattern[end] == '{')
            throw FormatException("A format has an unmatched brace: " + String(pattern));
        AppendItem(text, pattern.substr(1, end - 1), arguments);
        pattern.remove_prefix(end + 1);
    }
    return text;
}

} // namespace Engine
