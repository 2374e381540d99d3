#include "Shell/Tooltips/ModifiersDescriptionData.h"

#include "Mvvm/ValueConverter.h"
#include "RecordHelpers/ModifiersHelper.h"

namespace Kvd::Settings::Presentation {

DESCRIBE(ModifiersDescriptionData, FIELDS(lidDescription) PROPERTIES(value))

String ModifiersDescriptionData::GenerateDescription(const ILocalization& localization) const {
    const String text = localization.GetStringSafe(lidDescription);
    return modifierRefs ? Common::ModifiersHelper::GenerateDescription(text, *modifierRefs) : text;
}

class ModifiersDescriptionConverter final : public Mvvm::SourceToTargetConverter<ModifiersDescriptionData, String> {
    String From(const ModifiersDescriptionData& data, const Mvvm::BindingContext& context) override {
        return data.GenerateDescription(*context.Get<ILocalization>());
    }
};
DESCRIBE(ModifiersDescriptionConverter, BASE(Mvvm::ValueConverter))

} // namespace Kvd::Settings::Presentation
