#include "Mvvm/ValueConverter.h"
#include "Records/GameConfig.h"
#include "Screens/TextFormatUtils.h"
#include "Text/Parse.h"

namespace Kvd::Mvvm {

// What a record of the static data says; white without one.
struct ColorRefToColorConverter final : SourceToTargetConverter<Ref<ColorRef>, Color> {
    Color defaultColor{1, 1, 1, 1};

protected:
    Color From(const Ref<ColorRef>& record, const BindingContext&) override {
        return record ? Parse<Color>(record->codeHex) : defaultColor;
    }
};
DESCRIBE(ColorRefToColorConverter, BASE(ValueConverter) FIELDS(defaultColor))

// How much time is left, in the player's language.
struct TimeSpanToTimerStringConverter final : ValueConverter {
    Any Convert(const Any& value, const BindingContext& context) override {
        if (IsNothing(value)) return String("");
        return TextFormatUtils::FormatTimeLeftLong(
            std::max(Mvvm::Convert<TimeSpan>(value), TimeSpan()), *context.Get<ILocalization>());
    }
};
DESCRIBE(TimeSpanToTimerStringConverter, BASE(ValueConverter))

} // namespace Kvd::Mvvm
