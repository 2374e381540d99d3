#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"

#include "Rules/MetaRegistration.h"

namespace Kvd::Gameplay::Damage::Presentation {

DESCRIBE(VisualDamageTagRefViewModel, BASE(Mvvm::IVersioned) PROPERTIES(name, description, isHighlighted)
                                          VOLATILE(isHighlighted) FIELDS(visualDamageTagRef))

bool VisualDamageTagRefViewModel::isHighlighted() const {
    return _uiModel->IsElementHighlighted(UIElementIdFactory::VisualDamageTag());
}

static const MetaRegistration damageTagRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<VisualDamageTagRefViewModelFactory, VisualDamageTagRefViewModel>();
});

} // namespace Kvd::Gameplay::Damage::Presentation
