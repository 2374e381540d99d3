#pragma once
#include "Mvvm/BindingContext.h"
#include "Mvvm/Conversion.h"
#include "Types/Color.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// Turns what a view model has into what a control shows. Views name their converters:
//
//     "converter": { "@type": "StringFormatConverter", "formatString": "{0:N0} left" }
class ValueConverter {
public:
    virtual ~ValueConverter() = default;

    virtual Any Convert(const Any& value, const BindingContext& context) = 0;

    // Does the converter also turn what the player has set into what the view model takes?
    virtual bool canConvertBackward() const { return false; }
    virtual Any ConvertBack(const Any& value, const BindingContext& context);
};
DESCRIBED(ValueConverter)

// One that takes values of one type, and whatever can become one, and makes values of another.
template<class TSource, class TDest> class SourceToTargetConverter : public ValueConverter {
public:
    Any Convert(const Any& value, const BindingContext& context) final {
        return From(Mvvm::Convert<TSource>(value), context);
    }

protected:
    virtual TDest From(const TSource& value, const BindingContext& context) = 0;
};

struct InvertBooleanConverter : ValueConverter {
    Any Convert(const Any& value, const BindingContext&) override { return !Mvvm::Convert<bool>(value); }
    bool canConvertBackward() const override { return true; }
    Any ConvertBack(const Any& value, const BindingContext& context) override { return Convert(value, context); }
};
DESCRIBED(InvertBooleanConverter)

// Converts true and false to one of two values.
template<class TDest> struct FromBoolMappingConverter : SourceToTargetConverter<bool, TDest> {
    TDest valueOnTrue{}, valueOnFalse{};

protected:
    TDest From(const bool& value, const BindingContext&) override { return value ? valueOnTrue : valueOnFalse; }
};
struct BoolToColorMappingConverter : FromBoolMappingConverter<Color> {
    BoolToColorMappingConverter() { valueOnTrue = valueOnFalse = {1, 1, 1, 1}; }
};
DESCRIBED(BoolToColorMappingConverter)
struct BoolToStringMappingConverter : FromBoolMappingConverter<String> {};
DESCRIBED(BoolToStringMappingConverter)

// White when the text is no colour.
struct HtmlStringToColorConverter : SourceToTargetConverter<String, Color> {
protected:
    Color From(const String& text, const BindingContext&) override;
};
DESCRIBED(HtmlStringToColorConverter)

struct ObjectIsNullConverter : ValueConverter {
    Any Convert(const Any& value, const BindingContext&) override { return IsNothing(value); }
};
DESCRIBED(ObjectIsNullConverter)
struct ObjectIsNotNullConverter : ValueConverter {
    Any Convert(const Any& value, const BindingContext&) override { return !IsNothing(value); }
};
DESCRIBED(ObjectIsNotNullConverter)

// Shows the value as {0}. Not used by the game.
struct StringFormatConverter : ValueConverter {
    String formatString;

    Any Convert(const Any& value, const BindingContext& context) override;
};
DESCRIBED(StringFormatConverter)

// Several, one after the other.
struct StackConverter : ValueConverter {
    List<std::unique_ptr<ValueConverter>> converters;

    Any Convert(const Any& value, const BindingContext& context) override;
    bool canConvertBackward() const override;
    Any ConvertBack(const Any& value, const BindingContext& context) override;
};
DESCRIBED(StackConverter)

} // namespace Kvd::Mvvm
