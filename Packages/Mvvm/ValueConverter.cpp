#include "Mvvm/ValueConverter.h"

#include "Text/AnyText.h"
#include "Text/Parse.h"

namespace Kvd::Mvvm {

Any ValueConverter::ConvertBack(const Any&, const BindingContext&) {
    throw InvalidOperationException("Source to target converter cannot convert values in back direction");
}

Color HtmlStringToColorConverter::From(const String& text, const BindingContext&) {
    return TryParse<Color>(text).value_or(Color{1, 1, 1});
}

Any StringFormatConverter::Convert(const Any& value, const BindingContext&) {
    if (formatString.IsNull()) throw ArgumentNullException("formatString");
    return Format(formatString, ToArgument(value));
}

// A view may have a null among its converters.
static ValueConverter& Checked(const std::unique_ptr<ValueConverter>& converter) {
    if (!converter) ThrowNullReference();
    return *converter;
}

Any StackConverter::Convert(const Any& value, const BindingContext& context) {
    Any converted = value;
    for (const auto& converter : converters) converted = Checked(converter).Convert(converted, context);
    return converted;
}
bool StackConverter::canConvertBackward() const {
    return std::all_of(
        converters.begin(), converters.end(), [](auto& converter) { return Checked(converter).canConvertBackward(); });
}
Any StackConverter::ConvertBack(const Any& value, const BindingContext& context) {
    Any converted = value;
    for (int32_t i = converters.Count() - 1; i >= 0; i--)
        converted = Checked(converters[i]).ConvertBack(converted, context);
    return converted;
}

DESCRIBE(ValueConverter)
DESCRIBE(InvertBooleanConverter, BASE(ValueConverter))
DESCRIBE(BoolToColorMappingConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))
DESCRIBE(BoolToStringMappingConverter, BASE(ValueConverter) FIELDS(valueOnTrue, valueOnFalse))
DESCRIBE(HtmlStringToColorConverter, BASE(ValueConverter))
DESCRIBE(ObjectIsNullConverter, BASE(ValueConverter))
DESCRIBE(ObjectIsNotNullConverter, BASE(ValueConverter))
DESCRIBE(StringFormatConverter, BASE(ValueConverter) FIELDS(formatString))
DESCRIBE(StackConverter, BASE(ValueConverter) FIELDS(converters))

} // namespace Kvd::Mvvm
