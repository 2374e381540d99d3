#include "Screens/TopBar/TopBarConfigurationService.h"

#include "Records/GameConfig.h"
#include "Screens/BottomBar/BottomBarViewModel.h"
#include "Shell/Dialogs/EmptyDialog.h"

namespace Kvd::TopBar::View {

const TopBarConfiguration& TopBarConfigurationService::GetCurrentConfiguration(const DialogsStack& topBarDialogsStack) {
    _versions.Update([&] {
        _current = {};
        _current.versions.Add(_root);
        const auto window = GetTopDialogFromLowerStacks(*_root, topBarDialogsStack,
            {&TypeOf<Ibo::UI::Root::EmptyDialogViewModel>(),
                &TypeOf<BottomBar::Presentation::BottomBarWindowViewModel>()});
        if (!window) return;
        if (const auto* configuration = _config->topBarCurrenciesMap.Find(window->type.name))
            _current.topBarConfigurationRef = *configuration;
        _current.inventoryBarItemsSource = window->inventoryBarItemsSource;
        if (const auto& source = window->inventoryBarItemsSource)
            _current.versions.Add(source->additionalInventoryBarItems());
        _current.isBackForcedHidden = window->stack.CompareTo(DialogsStack::common) == 0;
    });
    return _current;
}

std::shared_ptr<const IRootDialogData> GetTopDialogFromLowerStacks(
    const IRootViewModel& root, const DialogsStack& topStack, const std::vector<const Type*>& exceptTypes) {
    int32_t top = -1;
    for (int32_t i = 0; i < root.GetDialogsCount(); i++) {
        const auto dialog = root.GetDialogAt(i);
        if (!dialog->isVisible) continue;
        if (dialog->stack.CompareTo(topStack) >= 0) break;
        top = i;
    }
    for (; top >= 0; top--) {
        const auto dialog = root.GetDialogAt(top);
        if (std::ranges::count(exceptTypes, &dialog->type) == 0) return dialog;
    }
    return nullptr;
}

} // namespace Kvd::TopBar::View
