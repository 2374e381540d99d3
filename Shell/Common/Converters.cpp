#include "Mvvm/ValueConverter.h"
#include "Records/GameConfig.h"
#include "Rules/TimeContext.h"
#include "Shell/Common/TextFormatUtils.h"
#include "Text/Format.h"
#include "Text/Parse.h"
#include "Text/TimeFormat.h"

// Converters that only the game's views name. What they need is around the view.
namespace Kvd::Mvvm {

template<class T> static std::shared_ptr<T> Require(const BindingContext& context) {
    if (auto service = context.Get<T>()) return service;
    throw InvalidOperationException("There are no texts or there is no clock around the view.");
}

// The text with this id; when there is none, the id itself. Not used by the game.
template<class TId> struct LocalizingConverter : SourceToTargetConverter<TId, String> {
protected:
    String From(const TId& id, const BindingContext& context) override {
        return Require<ILocalization>(context)->GetStringSafe(id);
    }
};
// Not used by the game.
struct LidToLocalizedStringConverter final : LocalizingConverter<LocalizedStringId> {};
DESCRIBE(LidToLocalizedStringConverter, BASE(ValueConverter))
// Not used by the game.
struct StringLidConverter final : LocalizingConverter<String> {};
DESCRIBE(StringLidConverter, BASE(ValueConverter))

// A length of time, or the time until a date. No time is no text, and one that is over is zero.
struct TimeSpanToTimerStringConverter final : SourceToTargetConverter<std::optional<TimeSpan>, String> {
protected:
    String From(const std::optional<TimeSpan>& left, const BindingContext& context) override {
        if (!left) return "";
        return TextFormatUtils::FormatTimeLeftLong(std::max(*left, TimeSpan()), *Require<ILocalization>(context));
    }
};
DESCRIBE(TimeSpanToTimerStringConverter, BASE(ValueConverter))
// Not used by the game.
struct DateTimeToTimerStringConverter : SourceToTargetConverter<std::optional<DateTime>, String> {
protected:
    String From(const std::optional<DateTime>& date, const BindingContext& context) override {
        if (!date) return "";
        const TimeSpan left = *date - Require<ITimeContext>(context)->utcTime();
        return TextFormatUtils::FormatTimeLeftLong(std::max(left, TimeSpan()), *Require<ILocalization>(context));
    }
};
DESCRIBE(DateTimeToTimerStringConverter, BASE(ValueConverter))
// Not used by the game.
struct NullableDateTimeToTimerStringConverter final : DateTimeToTimerStringConverter {};
DESCRIBE(NullableDateTimeToTimerStringConverter, BASE(ValueConverter))

// A date as the player's language writes it: the text with this id is its picture. Not used by the game.
struct DateTimeToLocalizedFormatStringConverter final : SourceToTargetConverter<DateTime, String> {
    LocalizedStringId formatLid;
    String fallbackFormat;

protected:
    String From(const DateTime& date, const BindingContext& context) override {
        const String format = Require<ILocalization>(context)->GetStringSafe(formatLid);
        std::string text;
        AppendTime(text, date, format.Trim().IsNullOrEmpty() ? fallbackFormat : format);
        return text;
    }
};
DESCRIBE(DateTimeToLocalizedFormatStringConverter, BASE(ValueConverter) FIELDS(formatLid, fallbackFormat))

struct ColorRefToColorConverter final : SourceToTargetConverter<Ref<ColorRef>, Color> {
    Color defaultColor{1, 1, 1}; // without a record

protected:
    Color From(const Ref<ColorRef>& record, const BindingContext&) override {
        if (!record) return defaultColor;
        if (const auto color = TryParse<Color>(record->codeHex)) return *color;
        throw InvalidDataException(Format(
            "Failed to parse color codeHex '{0}' of {1} '{2}'", record->codeHex, TypeOf(*record).name, record->id));
    }
};
DESCRIBE(ColorRefToColorConverter, BASE(ValueConverter) FIELDS(defaultColor))

} // namespace Kvd::Mvvm
