/*
 * Makes mutators bindable: it registers their factory and supplies the converter that turns a
 * mutator record into finished text. The view model exposes only the raw text id, so views that
 * need the parameters filled in must go through the converter.
 */
#include "Screens/Challenge/MutatorRefViewModel.h"

#include "Localization/Localization.h"
#include "Mvvm/ValueConverter.h"
#include "RecordHelpers/ModifiersHelper.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Challenge::Presentation {

DESCRIBE(
    MutatorRefViewModel, BASE(Mvvm::IVersioned) PROPERTIES(mutatorRef, description) IMMUTABLE(mutatorRef, description))

static const MetaScopeEntry mutatorRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { BindFactories<MutatorRefViewModelFactory>(scope); });

// Returns a mutator's description in the player's language, with the parameters of its modifiers.
class MutatorRefToDescriptionConverter final : public Mvvm::SourceToTargetConverter<Ref<MutatorRef>, String> {
    String From(const Ref<MutatorRef>& mutator, const Mvvm::BindingContext& context) override {
        // The localized template is fetched first, then the modifiers supply the values for its
        // placeholders.
        return ::Common::ModifiersHelper::GenerateDescription(
            context.Get<ILocalization>()->GetStringSafe(mutator->lidDescription), mutator->modifiers);
    }
};
DESCRIBE(MutatorRefToDescriptionConverter, BASE(Mvvm::ValueConverter))

} // namespace Kvd::Challenge::Presentation
