#include "Mvvm/ValueConverter.h"
#include "Render/Material.h"
#include "Text/TimeFormat.h"
#include "Ui/LayoutGroup.h"

// Converters that only views name.
namespace Kvd::Mvvm {

// Not used by the game.
struct BoolToFloatMappingConverter final : FromBoolMappingConverter<float> {};
DESCRIBE(BoolToFloatMappingConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))
// Not used by the game.
struct BoolToMaterialMappingConverter final : FromBoolMappingConverter<Handle<Material>> {};
DESCRIBE(BoolToMaterialMappingConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))
// Not used by the game.
struct BoolToRectOffsetConverter final : FromBoolMappingConverter<std::shared_ptr<RectOffset>> {};
DESCRIBE(BoolToRectOffsetConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))

// Not used by the game.
struct BoolToFloatConverter final : SourceToTargetConverter<bool, float> {
protected:
    float From(const bool& value, const BindingContext&) override { return value; }
};
DESCRIBE(BoolToFloatConverter, BASE(ValueConverter))

// Not used by the game.
struct DateTimeNotNullConverter final : SourceToTargetConverter<std::optional<DateTime>, bool> {
protected:
    bool From(const std::optional<DateTime>& date, const BindingContext&) override { return date.has_value(); }
};
DESCRIBE(DateTimeNotNullConverter, BASE(ValueConverter))

// No time is no text, and one that is over is zero. Not used by the game.
struct TimeSpanToFormatedStringConverter final : SourceToTargetConverter<std::optional<TimeSpan>, String> {
    String format = "mm\\:ss";

protected:
    String From(const std::optional<TimeSpan>& span, const BindingContext&) override {
        std::string text;
        if (span) AppendTime(text, std::max(*span, TimeSpan()), format);
        return text;
    }
};
DESCRIBE(TimeSpanToFormatedStringConverter, BASE(ValueConverter) FIELDS(format))

// Is the value this one? Or, inverted, is it not? Not used by the game.
template<class T> struct ValueMatchToBoolConverter : SourceToTargetConverter<T, bool> {
    int32_t sourceValue = 0;
    bool invert = false;

protected:
    bool From(const T& value, const BindingContext&) override { return (value == sourceValue) != invert; }
};
// Not used by the game.
struct IntValueMatchToBoolConverter final : ValueMatchToBoolConverter<int32_t> {};
DESCRIBE(IntValueMatchToBoolConverter, BASE(ValueConverter) FIELDS(sourceValue, invert))
// Not used by the game.
struct LongValueMatchToBoolConverter final : ValueMatchToBoolConverter<int64_t> {};
DESCRIBE(LongValueMatchToBoolConverter, BASE(ValueConverter) FIELDS(sourceValue, invert))

// Is it this value of its enumeration?
struct ObjectIsEnumValueConverter final : SourceToTargetConverter<String, bool> {
    String value;

protected:
    bool From(const String& name, const BindingContext&) override { return name == value; }
};
DESCRIBE(ObjectIsEnumValueConverter, BASE(ValueConverter) FIELDS(value))

// Is it an object of this class or interface? Not used by the game.
struct ObjectTypeMatchToBoolConverter final : ValueConverter {
    String sourceType;
    bool invert = false;

    Any Convert(const Any& value, const BindingContext&) override {
        const Type* wanted = FindType(sourceType);
        return (wanted && !IsNothing(value) && BindingSource(value).type().Is(*wanted)) != invert;
    }
};
DESCRIBE(ObjectTypeMatchToBoolConverter, BASE(ValueConverter) FIELDS(sourceType, invert))

struct StringNullOrEmptyConverter final : SourceToTargetConverter<String, bool> {
    bool useIsNullOrWhiteSpace = false, invert = false;

protected:
    bool From(const String& text, const BindingContext&) override {
        return (useIsNullOrWhiteSpace ? text.Trim() : text).IsNullOrEmpty() != invert;
    }
};
DESCRIBE(StringNullOrEmptyConverter, BASE(ValueConverter) FIELDS(useIsNullOrWhiteSpace, invert))

} // namespace Kvd::Mvvm
