#include "Screens/Store/StoreProductViewModel.h"

#include "Rules/MetaRegistration.h"

namespace Kvd::Store::Presentation {

DESCRIBE(StoreProductViewModel, BASE(Mvvm::IVersioned) PROPERTIES(canBuy) ACTIONS(Buy))

static const MetaRegistration storeProductRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<StoreProductViewModelFactory, StoreProductViewModel>();
});

} // namespace Kvd::Store::Presentation
