#include "Shell/Common/AbbreviatedNumber.h"

#include "Text/Format.h"

namespace Features::NumberAbbreviations::Utils {

DESCRIBE(AbbreviatedNumberConverter, BASE(Kvd::Mvvm::ValueConverter) FIELDS(length))

String AbbreviatedNumber::Format(int64_t value, int32_t length) {
    if (length < minLength || length > maxLength)
        throw ArgumentException(
            Engine::Format("The value cannot be less than {0} or greater than {1}.", minLength, maxLength), "length");
    const String whole = ToText(value);
    const std::string_view sign = value < 0 ? "-" : "", digits = whole.View().substr(sign.size());
    const int32_t count = static_cast<int32_t>(digits.size());
    if (count + int32_t(sign.size()) <= length) return whole;

    const int32_t thousands = (count - 1) / 3, lead = count - 3 * thousands;
    // What is left beside the letter and the point.
    const int32_t room = std::max(length - 2 - int32_t(sign.size()), lead);
    std::string_view fraction = digits.substr(lead, room - lead);
    fraction = fraction.substr(0, fraction.find_last_not_of('0') + 1);
    return String(sign) + digits.substr(0, lead) + (fraction.empty() ? "" : ".") + fraction +
           std::string(1, "KMBTqQ"[thousands - 1]);
}

} // namespace Features::NumberAbbreviations::Utils
