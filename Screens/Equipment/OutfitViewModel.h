#pragma once
#include "Screens/Equipment/EquipmentItemViewModel.h"
#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// Shows one of the six places where a hero wears equipment.
struct IEquipmentSlotViewModel : Mvvm::IVersioned {
    IEquipmentSlotViewModel(Ref<EquipmentSlotRef> slot, const EquipmentConfigRef& config)
        : slotRef(slot), defaultRarityGroupRef(config.defaultRarity) {}

    // Returns nullptr for an empty slot.
    virtual std::shared_ptr<IEquipmentItemViewModel> equippedItem() const = 0;
    virtual bool isBadgeVisible() const { return false; }
    virtual bool isHighlighted() const { return false; }

    const Ref<EquipmentSlotRef> slotRef;
    const Ref<EquipmentRarityGroupRef> defaultRarityGroupRef;
};
DESCRIBED(IEquipmentSlotViewModel)

// A hero with the six slots and the totals, of the local player or of a profile.
struct IOutfitViewModel {
    virtual ~IOutfitViewModel() = default;

    virtual OutfitSummary summary() const = 0;
    // Halves are rounded to the even neighbour.
    int32_t roundedHealthTotal() const { return ToIntegerLimited<int32_t>(RoundToEven(summary().healthTotal)); }
    int32_t roundedAttackTotal() const { return ToIntegerLimited<int32_t>(RoundToEven(summary().attackTotal)); }

    std::shared_ptr<IEquipmentSlotViewModel> slot1, slot2, slot3, slot4, slot5, slot6;
};
DESCRIBED(IOutfitViewModel)

class EquipmentSlotViewModel final : public IEquipmentSlotViewModel {
public:
    EquipmentSlotViewModel(Ref<EquipmentSlotRef> slot, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<BadgesModel> badges, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<EquipmentItemViewModelFactory> makeItem);

    int32_t version() const override { return _equipment->version() + _uiModel->version(); }
    std::shared_ptr<IEquipmentItemViewModel> equippedItem() const override { return _item.value(); }
    // Returns whether the worn item can be upgraded.
    bool isBadgeVisible() const override;
    bool isHighlighted() const override { return _item.value() && _item.value()->isElementHighlighted(); }

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<BadgesModel> _badges;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const CachedChild<EquipmentItemViewModel> _item;
};
DESCRIBED(EquipmentSlotViewModel)
using EquipmentSlotViewModelFactory = ViewModelFactory<EquipmentSlotViewModel, Ref<EquipmentSlotRef>>;

// The outfit of the equipped hero.
class OutfitViewModel final : public IOutfitViewModel, public Mvvm::IVersioned {
public:
    OutfitViewModel(std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroesModel> heroes,
        std::shared_ptr<EquipmentSlotViewModelFactory> makeSlot, std::shared_ptr<HeroViewModelFactory> makeHero);

    int32_t version() const override { return _equipment->version(); }
    std::shared_ptr<HeroViewModel> hero() const { return _hero.value(); }
    OutfitSummary summary() const override { return _equipment->rules.GetOutfitSummary(); }

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const CachedChild<HeroViewModel> _hero;
};
DESCRIBED(OutfitViewModel)
using OutfitViewModelFactory = ViewModelFactory<OutfitViewModel>;

} // namespace Kvd::Features::Equipment::Presentation
