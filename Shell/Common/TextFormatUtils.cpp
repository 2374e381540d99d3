#include "Shell/Common/TextFormatUtils.h"

#include "Text/Format.h"

namespace Kvd::UI::TextFormatUtils {

static TimeTexts TextsOf(const char* ending) {
    const auto text = [ending](const char* unit) { return String("LID_TIME_FORMAT_") + unit + ending; };
    return {text("DAYS"), text("HOURS"), text("MINUTES"), text("SECONDS")};
}

String FormatTimeLeftLong(TimeSpan time, const ILocalization& localization) {
    static const TimeTexts texts = TextsOf("");
    return FormatTimeLeft(time, localization, texts);
}

String FormatTimeLeftShort(TimeSpan time, const ILocalization& localization) {
    static const TimeTexts texts = TextsOf("_SHORT");
    return FormatTimeLeft(time, localization, texts);
}

String FormatTimeLeftUnitOnly(TimeSpan time, const ILocalization& localization) {
    static const TimeTexts texts = TextsOf("_ONLY");
    return FormatTimeLeft(time, localization, texts);
}

String FormatTimeLeft(TimeSpan time, const ILocalization& localization, const TimeTexts& texts) {
    return FormatTimeSpan(time, localization,
        time.Days() >= 1      ? texts.days
        : time.Hours() >= 1   ? texts.hours
        : time.Minutes() >= 1 ? texts.minutes
                              : texts.seconds);
}

String FormatTimeSpan(TimeSpan time, const ILocalization& localization, const LocalizedStringId& text) {
    const std::pair<char, int32_t> parts[] = {
        {'d', time.Days()}, {'h', time.Hours()}, {'m', time.Minutes()}, {'s', time.Seconds()}};
    const String pattern = localization.GetString(text);
    std::string filled;
    std::string_view rest = pattern;
    while (!rest.empty()) {
        const bool isLong = rest.size() > 3 && rest[1] == rest[2];
        const size_t end = isLong ? 3 : 2;
        const auto* const part =
            std::ranges::find(parts, rest.size() > end ? rest[1] : 0, &std::pair<char, int32_t>::first);
        if (rest[0] == '{' && part != std::end(parts) && rest[end] == '}') {
            FormatArgument(part->second).AppendTo(filled, isLong ? "D2" : "", ',');
            rest.remove_prefix(end + 1);
        } else {
            filled += rest[0];
            rest.remove_prefix(1);
        }
    }
    return filled;
}

ShortFormat FormatCountToShortFormat(int64_t count, const ILocalization& localization) {
    if (count < 1'000'000) return {Engine::ToText(FormatArgument(count), "N0", ' '), ""};
    static const LocalizedStringId suffixes[] = {
        "LID_COUNT_FORMAT_M", "LID_COUNT_FORMAT_G", "LID_COUNT_FORMAT_T", "LID_COUNT_FORMAT_P", "LID_COUNT_FORMAT_E"};
    const LocalizedStringId* suffix = suffixes;
    double unit = 1e6;
    for (int64_t remaining = count / 1'000'000; remaining >= 1000; remaining /= 1000) {
        suffix++;
        unit *= 1000;
    }
    return {Format("{0:G4}", count / unit), localization.GetString(*suffix)};
}

Observable<String> FormatTimeLeft(
    const Observable<TimeSpan>& times, std::shared_ptr<const ILocalization> localization) {
    return times.Select(
        [localization = std::move(localization)](TimeSpan time) { return FormatTimeLeftLong(time, *localization); });
}

Observable<String> ToShortNumericValue(
    const Observable<int64_t>& counts, std::shared_ptr<const ILocalization> localization) {
    return counts.Select([localization = std::move(localization)](int64_t count) {
        return FormatCountToShortFormat(count, *localization).ConvertToRichTextStyle();
    });
}

} // namespace Kvd::UI::TextFormatUtils
