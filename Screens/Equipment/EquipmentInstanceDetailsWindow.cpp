/*
 * Implements two windows around one owned item: its details, and the confirmation to recycle it.
 * Each remembers the item's state at opening and asks to close once the live item has moved away
 * from it, so a change made elsewhere closes the window too.
 */
#include "Screens/Equipment/EquipmentInstanceDetailsWindow.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentInstanceDetailsWindow,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(item, isCloseHighlighted) ACTIONS(Close))
DESCRIBE(EquipmentRecycleWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(item) ACTIONS(Downgrade, Close))

EquipmentInstanceDetailsWindow::EquipmentInstanceDetailsWindow(EquipmentId id,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<EquipmentItemViewModelFactory> makeItem, std::shared_ptr<BarItemsProvider> makeBarItems)
    : EquipmentWindow(*makeBarItems), item((*makeItem)(id)), _equipment(std::move(equipment)),
      _uiModel(std::move(uiModel)), _wasEquipped(item->isEquipped()),
      _initialUpgradeLevelIndex(item->upgradeLevelIndex()), _initialFusionLevelIndex(item->fusionLevelIndex()) {
    ShowPartsOf(item->itemRef());
    // One mark stands for any details window and the other for this item's, so either can be
    // waited for.
    _marks.Add(_uiModel->OnElementVisible(UIElementIdFactory::EquipmentAnyItemDetailsDialog()));
    _marks.Add(_uiModel->OnElementVisible(UIElementIdFactory::EquipmentItemDetailsDialog(id)));
}

bool EquipmentInstanceDetailsWindow::closeRequested() const {
    // Any change of the worn state closes the window, but levels only when they fall below those
    // at opening. Opened at upgrade level index 4, it stays open at 5 and closes at 3.
    return RootDialog::closeRequested() || item->isEquipped() != _wasEquipped ||
           item->upgradeLevelIndex() < _initialUpgradeLevelIndex || item->fusionLevelIndex() < _initialFusionLevelIndex;
}

void EquipmentInstanceDetailsWindow::SetClosed() {
    RootDialog::SetClosed();
    // Released on closing and not on destruction, as others may still hold the window.
    _marks.Dispose();
}

EquipmentRecycleWindowViewModel::EquipmentRecycleWindowViewModel(EquipmentId id,
    std::shared_ptr<EquipmentItemViewModelFactory> makeItem, std::shared_ptr<BarItemsProvider> makeBarItems)
    : EquipmentWindow(*makeBarItems), item((*makeItem)(id)), _initialUpgradeLevelIndex(item->upgradeLevelIndex()) {
    ShowPartsOf(item->itemRef());
}

void EquipmentRecycleWindowViewModel::Downgrade() {
    item->DowngradeLevel();
    // Closes explicitly, because DowngradeLevel does nothing when the item cannot be downgraded,
    // and then no drop in level would close the window.
    Close();
}

} // namespace Kvd::Features::Equipment::Presentation
