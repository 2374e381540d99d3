#pragma once
#include "Records/Currencies.h"
#include "Screens/Equipment/EquipmentItemViewModel.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Equipment::Presentation {

// A window of equipment, which shows the parts that upgrade the item on the top bar.
class EquipmentWindow : public Ibo::UI::RootDialog<>,
                        public Mvvm::IVersioned,
                        public Ibo::UI::Root::IAdditionalInventoryBarItemsSource {
public:
    using BarItems = Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel;
    using BarItemsProvider = Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider;

    std::shared_ptr<BarItems> additionalInventoryBarItems() const final { return _barItems; }

protected:
    explicit EquipmentWindow(const BarItemsProvider& makeBarItems) : _barItems(makeBarItems()) {}

    void ShowPartsOf(Ref<EquipmentItemRef> item) const {
        _barItems->Clear();
        _barItems->Add(item->category->partsRef);
    }

private:
    const std::shared_ptr<BarItems> _barItems;
};

// An owned item with its commands. The window closes when the item is put on, taken off or recycled.
class EquipmentInstanceDetailsWindow final : public EquipmentWindow {
public:
    EquipmentInstanceDetailsWindow(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<MetaNavigator> uiModel, std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
        std::shared_ptr<BarItemsProvider> makeBarItems);

    int32_t version() const override { return _equipment->version() + _uiModel->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override;
    void SetClosed() override;

    bool isCloseHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::EquipmentItemCloseButton());
    }

    const std::shared_ptr<EquipmentItemViewModel> item;

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const bool _wasEquipped;
    const int32_t _initialUpgradeLevelIndex, _initialFusionLevelIndex;
    CompositeDisposable _marks;
};
DESCRIBED(EquipmentInstanceDetailsWindow)

// Confirms that an item goes back to its first level, against a refund.
class EquipmentRecycleWindowViewModel final : public EquipmentWindow {
public:
    EquipmentRecycleWindowViewModel(EquipmentId id, std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
        std::shared_ptr<BarItemsProvider> makeBarItems);

    // Stays the same, so that the window keeps showing the refund while it closes.
    int32_t version() const override { return 0; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override {
        return RootDialog::closeRequested() || item->upgradeLevelIndex() < _initialUpgradeLevelIndex;
    }

    void Downgrade();

    const std::shared_ptr<EquipmentItemViewModel> item;

private:
    const int32_t _initialUpgradeLevelIndex;
};
DESCRIBED(EquipmentRecycleWindowViewModel)

} // namespace Kvd::Features::Equipment::Presentation
