#pragma once
#include "Screens/Equipment/EquipmentItemViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// An entry of a list of owned items.
struct EquipmentListItemViewModel : Mvvm::IVersioned {
    explicit EquipmentListItemViewModel(std::shared_ptr<EquipmentItemViewModel> item) : item(std::move(item)) {}

    int32_t version() const override { return item->version(); }
    LocalizedStringId name() const { return item->name(); }
    LocalizedStringId description() const { return item->description(); }

    const std::shared_ptr<EquipmentItemViewModel> item;
};
DESCRIBED(EquipmentListItemViewModel)

using EquipmentComparison = Mvvm::Comparison<std::shared_ptr<EquipmentListItemViewModel>>;
class SortableEquipmentItemsViewModel;

// One criterion by which the list can be sorted.
class EquipmentComparisonViewModel final {
public:
    EquipmentComparisonViewModel(
        SortableEquipmentItemsViewModel& list, Ref<EquipmentStatTypeRef> statType, EquipmentComparison comparison)
        : statTypeRef(statType), comparison(std::move(comparison)), _list(list) {}

    bool isSelected() const;
    void Select() const;
    void CycleNext() const;

    const Ref<EquipmentStatTypeRef> statTypeRef;
    const EquipmentComparison comparison;

private:
    SortableEquipmentItemsViewModel& _list;
};
DESCRIBED(EquipmentComparisonViewModel)

// A list of items and the criterion that sorts it. An external comparison, if there is one, takes precedence.
class SortableEquipmentItemsViewModel final : public Mvvm::IVersioned {
public:
    SortableEquipmentItemsViewModel(ViewModels<EquipmentListItemViewModel> items,
        EquipmentComparison externalComparison, std::shared_ptr<EquipmentModel> equipment);

    int32_t version() const override { return _version; }
    std::shared_ptr<EquipmentComparisonViewModel> selectedComparison() const { return comparisons[_selectedIndex]; }
    bool isEmpty() const { return items->Count() == 0; }
    void OnComparisonSelect(const EquipmentComparisonViewModel& comparison);
    void CycleComparison() { OnComparisonSelect(*comparisons[(_selectedIndex + 1) % comparisons.Count()]); }

    const ViewModels<EquipmentListItemViewModel> items;
    // Ordered by the sorting order of their stat types; the first is selected at the start.
    const List<std::shared_ptr<EquipmentComparisonViewModel>> comparisons;

private:
    const EquipmentComparison _externalComparison;
    int32_t _selectedIndex = -1, _version = 0;
};
DESCRIBED(SortableEquipmentItemsViewModel)
using SortableEquipmentViewModelFactory =
    ViewModelFactory<SortableEquipmentItemsViewModel, ViewModels<EquipmentListItemViewModel>, EquipmentComparison>;

} // namespace Kvd::Features::Equipment::Presentation
