/*
 * Reads numbers, bools and dates from text and reports failure as a std::errc, which
 * ThrowUnreadable turns into an exception. The FromText functions trim blanks and take the sign
 * off themselves, then demand that the whole rest is used up. Float and double share FromFloating,
 * which leaves the digits to FromDigits; TryParseLenientFloat first rewrites handwritten forms and
 * then uses FromDigits too. The helpers work on views and shorten them as they go, so a changed
 * copy must live as long as the view into it.
 */
#include "Text/Parse.h"

#include <charconv>

namespace Engine {

namespace {

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const size_t first = std::min(text.find_first_not_of(blanks), text.size());
    // For nothing but blanks, npos + 1 is 0 and the length wraps round to a huge one; substr cuts
    // that to the empty rest.
    return text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

bool TakeBefore(std::string_view& text, std::string_view mark) {
    const bool isThere = text.starts_with(mark);
    if (isThere) text.remove_prefix(mark.size());
    return isThere;
}

// Takes the mark from one side only, so -5- keeps its last minus and fails later. Blanks next to
// the mark go too, and the text is trimmed even when there is no mark.
bool TakeBeforeOrBehind(std::string_view& text, std::string_view mark) {
    bool isThere = TakeBefore(text, mark);
    if (!isThere && text.ends_with(mark)) {
        text.remove_suffix(mark.size());
        isThere = true;
    }
    text = Trim(text);
    return isThere;
}

// Whether a number beyond the range of double is so because it is large.
bool IsLarge(std::string_view number) {
    // The C locale keeps the point as decimal sign whatever locale the process has set.
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    return strtod_l(std::string(number).c_str(), nullptr, plain) > 1;
}

template<class T> std::errc FromDigits(std::string_view text, T& number) {
    // std::from_chars would also accept a minus, inf and nan. Refusing them here stops a second
    // sign, as in --5.
    if (text.empty() || !(IsDigit(text[0]) || text[0] == '.')) return std::errc::invalid_argument;
    std::string withoutCommas;
    if (text.find(',') != text.npos) {
        withoutCommas = text;
        // Only commas before the point or exponent are removed. A later one stays, stops
        // std::from_chars early and makes the text invalid: 1,234.5 is read, 1.2,3 is not.
        const auto end = withoutCommas.begin() + std::min(text.find_first_of(".eE"), text.size());
        withoutCommas.erase(std::remove(withoutCommas.begin(), end, ','), end);
        text = withoutCommas;
    }
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (end != text.end()) return std::errc::invalid_argument;
    // std::from_chars reports too large and too small alike. 1e-400 becomes 0 without an error,
    // 1e400 stays out of range.
    if (error != std::errc::result_out_of_range || IsLarge(text)) return error;
    number = 0;
    return {};
}

template<class T> std::errc FromFloating(std::string_view text, T& number) {
    text = Trim(text);
    const bool isNegative = TakeBefore(text, "-");
    if (!isNegative) TakeBefore(text, "+");
    std::errc error{};
    if (text == "Infinity")
        number = std::numeric_limits<T>::infinity();
    else if (text == "NaN")
        number = std::numeric_limits<T>::quiet_NaN();
    else
        error = FromDigits(text, number);
    if (isNegative) number = -number;
    return error;
}

} // namespace

std::errc FromText(std::string_view text, __int128& number) {
    text = Trim(text);
    const bool isNegative = TakeBefore(text, "-");
    if (!isNegative) TakeBefore(text, "+");
    uint64_t magnitude = 0;
    // Reading the magnitude apart from the sign covers the ranges of both int64_t and uint64_t;
    // the template in Parse.h then checks the narrower type. An empty text ends where it begins,
    // so there the error of std::from_chars is what makes it invalid.
    const auto [end, error] = std::from_chars(text.begin(), text.end(), magnitude);
    number = isNegative ? -__int128{magnitude} : __int128{magnitude};
    return end == text.end() ? error : std::errc::invalid_argument;
}

std::errc FromText(std::string_view text, bool& value) {
    text = Trim(text);
    auto is = [text](std::string_view word) {
        // Setting bit 32 turns an upper-case ASCII letter into its lower case, and the four
        // iterators make texts of other lengths unequal.
        return std::equal(
            text.begin(), text.end(), word.begin(), word.end(), [](char a, char b) { return (a | 32) == b; });
    };
    value = is("true");
    return value || is("false") ? std::errc() : std::errc::invalid_argument;
}

std::errc FromText(std::string_view text, float& number) { return FromFloating(text, number); }
std::errc FromText(std::string_view text, double& number) { return FromFloating(text, number); }

std::errc FromText(std::string_view text, Decimal& number) {
    text = Trim(text);
    const bool isNegative = TakeBeforeOrBehind(text, "-");
    if (!isNegative) TakeBeforeOrBehind(text, "+");
    unsigned __int128 coefficient = 0;
    int scale = 0;
    bool hasDigits = false, isBehindPoint = false, hasMore = false;
    for (const char c : text) {
        if (IsDigit(c)) {
            hasDigits = true;
            // Below 2^120 there is room for this digit and for the one added after the loop,
            // without overflowing 128 bits. 1.50 gives 150 with scale 2, so its last zero is kept.
            if (coefficient >> 120 == 0) {
                coefficient = coefficient * 10 + (c - '0');
                scale += isBehindPoint;
            } else {
                // A digit that is not held still counts by its place: before the point it lowers
                // the scale by one, behind it changes nothing.
                hasMore |= c != '0';
                scale -= !isBehindPoint;
            }
        } else if (c == '.' && !isBehindPoint) {
            isBehindPoint = true;
        } else if (c != ',' || isBehindPoint || !hasDigits) {
            return std::errc::invalid_argument;
        }
    }
    if (!hasDigits) return std::errc::invalid_argument;
    if (hasMore) {
        // More digits than can be held: of the rest it only counts, for rounding, that it is not zero.
        coefficient = coefficient * 10 + 1;
        scale++;
    }
    try {
        number = Decimal(coefficient, scale, isNegative);
    } catch (const OverflowException&) {
        return std::errc::result_out_of_range;
    }
    return {};
}

std::errc FromText(std::string_view text, DateTime& date) {
    text = Trim(text);
    // Takes one of the marks, if any are given, and then exactly so many digits. It shortens the
    // text as it goes, so the calls must stand in the order of the parts.
    auto take = [&text](std::string_view marks, size_t digits, int32_t& number) {
        if (!marks.empty() && (text.empty() || marks.find(text[0]) == marks.npos)) return false;
        text.remove_prefix(!marks.empty());
        if (text.size() < digits || !std::all_of(text.begin(), text.begin() + digits, IsDigit)) return false;
        std::from_chars(text.begin(), text.begin() + digits, number);
        text.remove_prefix(digits);
        return true;
    };
    int32_t year, month, day, hour = 0, minute = 0, second = 0, aheadHours = 0, aheadMinutes = 0;
    if (!take("", 4, year) || !take("-", 2, month) || !take("-", 2, day)) return std::errc::invalid_argument;
    // What follows the date must be a whole time with seconds; a fraction or an offset directly
    // behind the date is invalid.
    if (!text.empty() && !(take("T ", 2, hour) && take(":", 2, minute) && take(":", 2, second)))
        return std::errc::invalid_argument;
    int64_t ticks = 0;
    if (TakeBefore(text, "."))
        for (int64_t worth = TimeSpan::Second.Ticks() / 10; !text.empty() && IsDigit(text[0]); worth /= 10) {
            ticks += (text[0] - '0') * worth;
            text.remove_prefix(1);
        }
    // Must be read before take removes the sign. An offset ahead of UTC is subtracted:
    // 12:00:00+02:00 is 10:00 UTC, and 12:00:00-02:00 is 14:00.
    const int64_t sign = text.starts_with('-') ? -1 : 1;
    if (!TakeBefore(text, "Z") && !text.empty() && !(take("+-", 2, aheadHours) && take(":", 2, aheadMinutes)))
        return std::errc::invalid_argument;
    if (!text.empty()) return std::errc::invalid_argument;
    try {
        date = DateTime(year, month, day, hour, minute, second, DateTimeKind::Utc) + TimeSpan(ticks) -
               sign * (aheadHours * TimeSpan::Hour + aheadMinutes * TimeSpan::Minute);
    } catch (const ArgumentOutOfRangeException&) {
        // A month of 13 is a malformed date, so Parse throws a FormatException for it, not an
        // OverflowException.
        return std::errc::invalid_argument;
    }
    return {};
}

void ThrowUnreadable(std::string_view text, std::errc error) {
    const String shown = "\"" + String(text) + "\"";
    if (error == std::errc::result_out_of_range) throw OverflowException("The number " + shown + " does not fit.");
    throw FormatException("The text " + shown + " is not in the expected form.");
}

std::optional<float> TryParseLenientFloat(std::string_view text) {
    if (text.empty()) return 0;
    std::string copy(text);
    // Every comma becomes a point, so 1,5 is 1.5 and 1,234 is 1.234, while 1,234.5 has two points
    // and gives nothing.
    std::replace(copy.begin(), copy.end(), ',', '.');
    std::string_view rest = Trim(copy);
    const bool hasCurrency = TakeBeforeOrBehind(rest, "¤");
    const bool isBracketed = rest.starts_with('(') && rest.ends_with(')');
    if (isBracketed) rest = Trim(rest.substr(1, rest.size() - 2));
    // Brackets already mean minus, so a sign within them is not taken, and (-5) gives nothing.
    const bool isNegative = isBracketed || TakeBeforeOrBehind(rest, "-");
    if (!isNegative) TakeBeforeOrBehind(rest, "+");
    // The second try finds a ¤ that stood inside the sign or the brackets, as in -¤5 or (¤5).
    if (!hasCurrency) TakeBeforeOrBehind(rest, "¤");
    float number = 0;
    if (FromDigits(rest, number) != std::errc()) return std::nullopt;
    return isNegative ? -number : number;
}

} // namespace Engine
