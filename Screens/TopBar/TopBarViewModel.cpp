#include "Screens/TopBar/TopBarViewModel.h"

#include "Rules/MetaRegistration.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::TopBar::View {

DESCRIBE(TopBarViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryBarViewModel, isBackVisible) ACTIONS(OnBack)
                              IMMUTABLE(inventoryBarViewModel))
DESCRIBE(TopBarWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(topBarViewModel) IMMUTABLE(topBarViewModel))

static const MetaRegistration topBarRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<TopBarConfigurationService>();
    scope.BindFactory<InventoryBarItemViewModelFactory, InventoryBarItemViewModel>();
    scope.BindFactory<TopBarViewModelFactory, TopBarViewModel>();
    BindWindow<ShowTopBarWindow, TopBarWindowViewModel>(scope);
});

bool TopBarViewModel::isBackVisible() const {
    const TopBarConfiguration& configuration = _configurations->GetCurrentConfiguration(_stack);
    const Ref<TopBarConfigurationRef> record = configuration.topBarConfigurationRef;
    return record && record->isVisibleBackButton && !configuration.isBackForcedHidden;
}

} // namespace Kvd::TopBar::View
