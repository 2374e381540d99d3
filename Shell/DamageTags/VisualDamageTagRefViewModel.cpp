#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Gameplay::Damage::Presentation {

DESCRIBE(VisualDamageTagRefViewModel, BASE(Mvvm::IVersioned) PROPERTIES(name, description, isHighlighted)
                                          VOLATILE(isHighlighted) FIELDS(visualDamageTagRef))

bool VisualDamageTagRefViewModel::isHighlighted() const {
    return _uiModel->IsElementHighlighted(UIElementIdFactory::VisualDamageTag());
}

static const MetaScopeEntry damageTagRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<VisualDamageTagRefViewModelFactory, VisualDamageTagRefViewModel>();
});

} // namespace Kvd::Gameplay::Damage::Presentation
