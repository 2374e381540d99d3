#include "Screens/Equipment/EquipmentRefDetailsWindowViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(SelectableEquipmentRefViewModel, PROPERTIES(item, isSelected) ACTIONS(Select) IMMUTABLE(item))
DESCRIBE(EquipmentRefDetailsWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(items, selectedItem, isSingleItem)
        ACTIONS(Close) IMMUTABLE(items, isSingleItem))

bool SelectableEquipmentRefViewModel::isSelected() const { return _window.selectedItem().get() == this; }
void SelectableEquipmentRefViewModel::Select() const { _window.OnItemSelect(*this); }

EquipmentRefDetailsWindowViewModel::EquipmentRefDetailsWindowViewModel(const List<Ref<EquipmentInventoryRef>>& rewards,
    std::shared_ptr<EquipmentRefViewModelFactory> makeItem, std::shared_ptr<BarItemsProvider> makeBarItems)
    : EquipmentWindow(*makeBarItems) {
    for (const Ref<EquipmentInventoryRef> reward : rewards)
        items.Add(std::make_shared<SelectableEquipmentRefViewModel>(*this, (*makeItem)(reward)));
    OnItemSelect(*items[0]);
}

void EquipmentRefDetailsWindowViewModel::OnItemSelect(const SelectableEquipmentRefViewModel& entry) {
    if (entry.isSelected()) return;
    _selectedItem = *std::ranges::find(items, &entry, [](const auto& each) { return each.get(); });
    ShowPartsOf(entry.item->itemRef());
    _version++;
}

} // namespace Kvd::Features::Equipment::Presentation
