#pragma once
#include "Screens/Equipment/EquipmentInstanceDetailsWindow.h"
#include "Screens/Equipment/EquipmentRefViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

class EquipmentRefDetailsWindowViewModel;

class SelectableEquipmentRefViewModel final {
public:
    SelectableEquipmentRefViewModel(
        EquipmentRefDetailsWindowViewModel& window, std::shared_ptr<EquipmentRefViewModel> item)
        : item(std::move(item)), _window(window) {}

    bool isSelected() const;
    void Select() const;

    const std::shared_ptr<EquipmentRefViewModel> item;

private:
    EquipmentRefDetailsWindowViewModel& _window;
};
DESCRIBED(SelectableEquipmentRefViewModel)

// Equipment that the player does not own yet. He can page through several pieces.
class EquipmentRefDetailsWindowViewModel final : public EquipmentWindow {
public:
    // Throws without any reward.
    EquipmentRefDetailsWindowViewModel(const List<Ref<EquipmentInventoryRef>>& rewards,
        std::shared_ptr<EquipmentRefViewModelFactory> makeItem, std::shared_ptr<BarItemsProvider> makeBarItems);

    int32_t version() const override { return _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    std::shared_ptr<SelectableEquipmentRefViewModel> selectedItem() const { return _selectedItem; }
    bool isSingleItem() const { return items.Count() == 1; }
    void OnItemSelect(const SelectableEquipmentRefViewModel& entry);

    List<std::shared_ptr<SelectableEquipmentRefViewModel>> items;

private:
    std::shared_ptr<SelectableEquipmentRefViewModel> _selectedItem;
    int32_t _version = 0;
};
DESCRIBED(EquipmentRefDetailsWindowViewModel)

} // namespace Kvd::Features::Equipment::Presentation
