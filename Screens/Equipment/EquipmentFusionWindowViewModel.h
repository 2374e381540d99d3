#pragma once
#include "Screens/Equipment/EquipmentFusionSuccessWindows.h"
#include "Screens/Equipment/EquipmentSlotHelpers.h"
#include "Screens/Equipment/SortableEquipmentItemsViewModel.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Features::Equipment::Presentation {

class EquipmentFusionWindowViewModel;

// An entry of the fusion window's list.
class EquipmentFusionItemViewModel final : public EquipmentListItemViewModel,
                                           public std::enable_shared_from_this<EquipmentFusionItemViewModel> {
public:
    EquipmentFusionItemViewModel(std::shared_ptr<EquipmentItemViewModel> item, EquipmentFusionWindowViewModel& window,
        std::shared_ptr<BadgesModel> badges);

    int32_t version() const override;
    bool isSelected() const;
    bool canSelect() const { return _canSelect.value(); }
    // Returns whether the item could be the main item of a fusion now.
    bool isRecommendedToFuse() const { return canSelect() && !isSelected() && _isFusionAvailable.value(); }
    void Select();

private:
    EquipmentFusionWindowViewModel& _window;
    // Cached, because sorting asks for them many times.
    const Mvvm::ValueQuery<bool> _canSelect, _isFusionAvailable;
};
DESCRIBED(EquipmentFusionItemViewModel)

// A place for one component of the fusion.
struct EquipmentFusionSlotViewModel final {
    explicit EquipmentFusionSlotViewModel(EquipmentSlotData expected) : expectedData(std::move(expected)) {}

    std::shared_ptr<EquipmentFusionItemViewModel> item; // nullptr while the slot is empty
    const EquipmentSlotData expectedData;
    Disposable readyMark; // tells the tutorial which item the slot holds
};
DESCRIBED(EquipmentFusionSlotViewModel)

// The player picks a main item and then a component for each of its slots, or fuses all that he can at one press.
class EquipmentFusionWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned, public IDisposable {
public:
    using Entry = EquipmentFusionItemViewModel;

    EquipmentFusionWindowViewModel(std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<BadgesModel> badges,
        std::shared_ptr<MetaNavigator> uiModel, std::shared_ptr<SortableEquipmentViewModelFactory> makeSortable,
        std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
        std::shared_ptr<ShowSingleFusionSuccessWindow> showSingleSuccess,
        std::shared_ptr<ShowMultipleFusionSuccessWindow> showMultipleSuccess,
        std::shared_ptr<ShowLocalizedTextHint> showHint);

    int32_t version() const override { return _equipment->version() + _uiModel->version() + _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    void Dispose() override;

    // All owned items; those that can be picked next come first.
    const std::shared_ptr<SortableEquipmentItemsViewModel> sortableEquipment;
    std::shared_ptr<Entry> mainItem() const { return _mainItem; }
    const ViewModels<EquipmentFusionSlotViewModel> componentSlots;
    // What the fusion of the main item would bring.
    std::shared_ptr<EquipmentPerkViewModel> unlockedPerk() const { return _unlockedPerk.value(); }
    const std::shared_ptr<Mvvm::ViewModelCollection<EquipmentChangedStat>> changedStats;

    bool IsItemSelected(const Entry& entry) const { return _mainItem.get() == &entry || FindSlotWith(entry); }
    bool CanSelectItem(const Entry& entry) const;
    // Picks the entry, or puts it back if it is picked.
    void OnItemSelect(std::shared_ptr<Entry> entry);

    bool canCommitFusion() const;
    void CommitFusion();
    bool canRunAutoFusion() const { return _equipment->rules.CanRunAutoFusion(); }
    void RunAutoFusion();

    bool isFuseButtonHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::CommitFusionButton());
    }
    bool isAnyItemHighlighted() const { return GetHighlightedItemIndex() >= 0 || isFuseButtonHighlighted(); }
    // Returns the highlighted entry, else the top of the list once a main item is picked, else -1.
    int32_t scrollIndex() const { return std::max(GetHighlightedItemIndex(), _mainItem ? 0 : -1); }

private:
    int32_t GetFusionItemWeight(const Entry& entry) const;
    int32_t GetHighlightedItemIndex() const;
    EquipmentFusionSlotViewModel* FindSlotWith(const Entry& entry) const;
    EquipmentFusionSlotViewModel* FindEmptySlotFor(const Entry& entry) const;
    // Ids of the items in the filled slots.
    List<EquipmentId> GetComponentIds() const;
    void SetMainItem(std::shared_ptr<Entry> entry);

    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<ShowSingleFusionSuccessWindow> _showSingleSuccess;
    const std::shared_ptr<ShowMultipleFusionSuccessWindow> _showMultipleSuccess;
    const std::shared_ptr<ShowLocalizedTextHint> _showHint;
    const CachedChild<EquipmentPerkViewModel> _unlockedPerk;
    std::shared_ptr<Entry> _mainItem;
    List<std::shared_ptr<EquipmentFusionSlotViewModel>> _slots;
    Disposable _screenMark, _mainSlotMark;
    int32_t _version = 0;
};
DESCRIBED(EquipmentFusionWindowViewModel)

} // namespace Kvd::Features::Equipment::Presentation
