#include "Screens/Equipment/EquipmentSetViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(IEquipmentSetSlotViewModel, BASE(Mvvm::IVersioned) PROPERTIES(categoryRef, isActive) IMMUTABLE(categoryRef))
DESCRIBE(IEquipmentSetBonusViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(equipmentSetBonusRef, modifiersDescription, totalItemsCount, isSetBonusActive)
        IMMUTABLE(equipmentSetBonusRef, modifiersDescription))
DESCRIBE(IEquipmentSetViewModel, BASE(Mvvm::IVersioned) PROPERTIES(equipmentSetRef, bonuses, activeBonuses, slots,
                                     pieces, activeSlotsCount, totalItemsCount, isSetActive) IMMUTABLE(equipmentSetRef))
DESCRIBE(EquipmentSetSlotViewModel, BASE(IEquipmentSetSlotViewModel))
DESCRIBE(EquipmentSetBonusViewModel, BASE(IEquipmentSetBonusViewModel))
DESCRIBE(EquipmentSetViewModel, BASE(IEquipmentSetViewModel))

ViewModels<IEquipmentSetBonusViewModel> IEquipmentSetViewModel::activeBonuses() const {
    if (!_activeBonuses)
        _activeBonuses = Mvvm::ToFiltered(bonuses(), [](const auto& bonus) { return bonus->isSetBonusActive(); });
    return _activeBonuses;
}

ViewModels<IEquipmentSetSlotViewModel> IEquipmentSetViewModel::pieces() const {
    if (!_pieces)
        _pieces = Mvvm::ToFiltered(slots(), [set = equipmentSetRef](const auto& slot) {
            return std::ranges::any_of(
                set->itemRefs, [&](const auto& item) { return item->category == slot->categoryRef; });
        });
    return _pieces;
}

int32_t IEquipmentSetViewModel::activeSlotsCount() const {
    return std::ranges::count_if(*slots(), &IEquipmentSetSlotViewModel::isActive);
}

bool EquipmentSetSlotViewModel::isActive() const {
    const std::optional<EquipmentId> worn = _equipment->rules.GetSlotContent(_slot);
    return worn && _equipment->rules.GetItemRef(*worn)->equipmentSetRef == _set;
}

EquipmentSetViewModel::EquipmentSetViewModel(Ref<EquipmentSetRef> set, std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<EquipmentSetBonusViewModelFactory> makeBonus,
    std::shared_ptr<EquipmentSetSlotViewModelFactory> makeSlot)
    : IEquipmentSetViewModel(set), _equipment(std::move(equipment)),
      _bonuses(MakeViewModels<IEquipmentSetBonusViewModel>(
          [set]() -> auto& { return EquipmentRules::GetBonuses(set); }, *makeBonus, _equipment)),
      _slots(MakeViewModels<IEquipmentSetSlotViewModel>([this] { return _equipment->rules.GetEquipmentSlots(); },
          std::bind_front(*makeSlot, set), Mvvm::Versioned::immutable)) {
    _slots->sortingComparison(Mvvm::ComparisonBuilder<std::shared_ptr<IEquipmentSetSlotViewModel>>()
            .Descending([](const auto& slot) {
        return slot->categoryRef->sortingOrder;
    }).Build());
}

} // namespace Kvd::Features::Equipment::Presentation
