#include "Localization/Localization.h"
#include "Mvvm/ValueConverter.h"
#include "RecordHelpers/ModifiersHelper.h"
#include "Records/Abilities.h"

namespace Jub::RxMvvm::Converters {

using Portable::Reference::Gameplay::AbilityRef;

// What an ability does on its first level, in the player's language. Not used by the game.
class AbilityRefToDescriptionConverter final : public Kvd::Mvvm::SourceToTargetConverter<Ref<AbilityRef>, String> {
    String From(const Ref<AbilityRef>& ability, const Kvd::Mvvm::BindingContext& context) override {
        const auto& level = *ability->levels[0];
        return Common::ModifiersHelper::GenerateDescription(
            context.Get<ILocalization>()->GetStringSafe(level.description), level.modifiers);
    }
};
DESCRIBE(AbilityRefToDescriptionConverter, BASE(Kvd::Mvvm::ValueConverter))

} // namespace Jub::RxMvvm::Converters
