#include "Text/ToText.h"

#include "Text/Format.h"

#include <charconv>

namespace Engine {

NumberText::NumberText(uint64_t magnitude, bool isNegative) {
    _text[0] = '-';
    _end = std::to_chars(&_text[isNegative], _text.end(), magnitude).ptr - _text.data();
}

NumberText::NumberText(double number, int digits) {
    char* end;
    if (std::isfinite(number)) {
        // Adding zero takes the sign from a negative zero.
        end = std::to_chars(_text.begin(), _text.end(), number + 0.0, std::chars_format::general, std::min(digits, 17))
                  .ptr;
        std::replace(_text.data(), end, 'e', 'E');
    } else {
        const std::string_view name = std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
        end = std::copy(name.begin(), name.end(), _text.begin());
    }
    _end = end - _text.data();
}

NumberText::NumberText(const Decimal& number) {
    char* end = _text.end();
    char* start = number.WriteDigits(end);
    char* point = end - number.Scale();
    while (start >= point) *--start = '0';
    if (number.Scale() > 0) {
        std::copy(start, point, start - 1);
        *--point = '.';
        start--;
    }
    if (number.IsNegative()) *--start = '-';
    _start = start - _text.data();
    _end = _text.size();
}

String ToText(bool value) { return value ? "True" : "False"; }

String ToText(DateTime date) { return ToText(date.ToUtc(), "yyyy-MM-ddTHH:mm:ss.fffffffZ"); }

String ToText(TimeSpan span) {
    std::string picture = span < TimeSpan() ? "-" : "";
    if (span.Days() != 0) picture += "d.";
    picture += "hh:mm:ss";
    if (span % TimeSpan::Second != TimeSpan()) picture += ".fffffff";
    return ToText(span, picture);
}

} // namespace Engine
