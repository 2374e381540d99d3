#pragma once
#include "Screens/Equipment/EquipmentStatViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// An equipment slot in the overview of a set. It is active while it holds an item of that set.
struct IEquipmentSetSlotViewModel : Mvvm::IVersioned {
    explicit IEquipmentSetSlotViewModel(Ref<EquipmentSlotRef> slot) : categoryRef(slot->matchedCategory) {}

    virtual bool isActive() const = 0;

    const Ref<EquipmentItemCategoryRef> categoryRef;
};
DESCRIBED(IEquipmentSetSlotViewModel)

struct IEquipmentSetBonusViewModel : Mvvm::IVersioned {
    explicit IEquipmentSetBonusViewModel(Ref<EquipmentSetBonusRef> bonus) : equipmentSetBonusRef(bonus) {}

    virtual bool isSetBonusActive() const = 0;
    ModifiersDescriptionData modifiersDescription() const {
        return {equipmentSetBonusRef->lidDescription, &equipmentSetBonusRef->modifierRefs};
    }
    int32_t totalItemsCount() const { return equipmentSetBonusRef->equipmentSetRef->itemRefs.Count(); }

    const Ref<EquipmentSetBonusRef> equipmentSetBonusRef;
};
DESCRIBED(IEquipmentSetBonusViewModel)

// A set of equipment as the local player or the player of a profile wears it.
struct IEquipmentSetViewModel : Mvvm::IVersioned {
    explicit IEquipmentSetViewModel(Ref<EquipmentSetRef> set) : equipmentSetRef(set) {}

    virtual ViewModels<IEquipmentSetBonusViewModel> bonuses() const = 0;
    virtual ViewModels<IEquipmentSetSlotViewModel> slots() const = 0;
    virtual bool isSetActive() const = 0;
    ViewModels<IEquipmentSetBonusViewModel> activeBonuses() const;
    // The slots for which the set has a piece.
    ViewModels<IEquipmentSetSlotViewModel> pieces() const;
    int32_t activeSlotsCount() const;
    int32_t totalItemsCount() const { return equipmentSetRef->itemRefs.Count(); }

    const Ref<EquipmentSetRef> equipmentSetRef;

private:
    mutable ViewModels<IEquipmentSetBonusViewModel> _activeBonuses;
    mutable ViewModels<IEquipmentSetSlotViewModel> _pieces;
};
DESCRIBED(IEquipmentSetViewModel)

class EquipmentSetSlotViewModel final : public IEquipmentSetSlotViewModel {
public:
    EquipmentSetSlotViewModel(Ref<EquipmentSetRef> set, EquipmentSlotId slot, std::shared_ptr<EquipmentModel> equipment)
        : IEquipmentSetSlotViewModel(equipment->rules.GetEquipmentSlotRef(slot)), _set(set), _slot(slot),
          _equipment(std::move(equipment)) {}

    int32_t version() const override { return _equipment->version(); }
    bool isActive() const override;

private:
    const Ref<EquipmentSetRef> _set;
    const EquipmentSlotId _slot;
    const std::shared_ptr<EquipmentModel> _equipment;
};
DESCRIBED(EquipmentSetSlotViewModel)
using EquipmentSetSlotViewModelFactory =
    ViewModelFactory<EquipmentSetSlotViewModel, Ref<EquipmentSetRef>, EquipmentSlotId>;

class EquipmentSetBonusViewModel final : public IEquipmentSetBonusViewModel {
public:
    EquipmentSetBonusViewModel(Ref<EquipmentSetBonusRef> bonus, std::shared_ptr<EquipmentModel> equipment)
        : IEquipmentSetBonusViewModel(bonus), _equipment(std::move(equipment)) {}

    int32_t version() const override { return _equipment->version(); }
    bool isSetBonusActive() const override { return _equipment->rules.IsSetBonusActive(equipmentSetBonusRef); }

private:
    const std::shared_ptr<EquipmentModel> _equipment;
};
DESCRIBED(EquipmentSetBonusViewModel)
using EquipmentSetBonusViewModelFactory = ViewModelFactory<EquipmentSetBonusViewModel, Ref<EquipmentSetBonusRef>>;

class EquipmentSetViewModel final : public IEquipmentSetViewModel {
public:
    EquipmentSetViewModel(Ref<EquipmentSetRef> set, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<EquipmentSetBonusViewModelFactory> makeBonus,
        std::shared_ptr<EquipmentSetSlotViewModelFactory> makeSlot);

    int32_t version() const override { return _equipment->version(); }
    ViewModels<IEquipmentSetBonusViewModel> bonuses() const override { return _bonuses; }
    // Ordered by category, the highest sorting order first.
    ViewModels<IEquipmentSetSlotViewModel> slots() const override { return _slots; }
    bool isSetActive() const override { return _equipment->rules.IsSetActive(equipmentSetRef); }

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const ViewModels<IEquipmentSetBonusViewModel> _bonuses;
    const ViewModels<IEquipmentSetSlotViewModel> _slots;
};
DESCRIBED(EquipmentSetViewModel)
using EquipmentSetViewModelFactory = ViewModelFactory<EquipmentSetViewModel, Ref<EquipmentSetRef>>;

} // namespace Kvd::Features::Equipment::Presentation
