#pragma once
#include "Localization/Localization.h"
#include "Types/TimeSpan.h"

// Times and counts as screens show them, in the player's language.
namespace Kvd::UI::TextFormatUtils {

// The texts for a time that still has days, hours or minutes, and for a shorter one.
struct TimeTexts {
    LocalizedStringId days, hours, minutes, seconds;
};

// "1 d 2 h", "1 d 02:30" and "1 d"
String FormatTimeLeftLong(TimeSpan time, const ILocalization& localization);
String FormatTimeLeftShort(TimeSpan time, const ILocalization& localization);
String FormatTimeLeftUnitOnly(TimeSpan time, const ILocalization& localization);
String FormatTimeLeft(TimeSpan time, const ILocalization& localization, const TimeTexts& texts);

// The text with the parts of the time in it: {d}, {h}, {m} and {s}; {dd}, {hh}, {mm} and {ss} have at least two digits.
String FormatTimeSpan(TimeSpan time, const ILocalization& localization, const LocalizedStringId& text);

// "12.35" and "M"; "999 999" has no suffix.
struct ShortFormat {
    String value, suffixe;

    String ConvertToPlainStyle() const { return value + suffixe; }
    // The suffix is smaller.
    String ConvertToRichTextStyle() const { return value + "<SIZE=85%>" + suffixe + "<SIZE=100%>"; }
};
ShortFormat FormatCountToShortFormat(int64_t count, const ILocalization& localization);

// Formats each time of a stream, which keeps the texts alive.
Observable<String> FormatTimeLeft(const Observable<TimeSpan>& times, std::shared_ptr<const ILocalization> localization);
Observable<String> ToShortNumericValue(
    const Observable<int64_t>& counts, std::shared_ptr<const ILocalization> localization);

} // namespace Kvd::UI::TextFormatUtils

namespace TextFormatUtils = Kvd::UI::TextFormatUtils;
