#include "Screens/Equipment/OutfitViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(IEquipmentSlotViewModel, BASE(Mvvm::IVersioned) PROPERTIES(slotRef, defaultRarityGroupRef, equippedItem,
                                      isBadgeVisible, isHighlighted) IMMUTABLE(slotRef, defaultRarityGroupRef))
DESCRIBE(IOutfitViewModel,
    PROPERTIES(slot1, slot2, slot3, slot4, slot5, slot6, summary, roundedHealthTotal, roundedAttackTotal))
DESCRIBE(EquipmentSlotViewModel, BASE(IEquipmentSlotViewModel))
DESCRIBE(OutfitViewModel, INTERFACES(IOutfitViewModel, Mvvm::IVersioned) PROPERTIES(hero))

EquipmentSlotViewModel::EquipmentSlotViewModel(Ref<EquipmentSlotRef> slot, std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<BadgesModel> badges, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<EquipmentItemViewModelFactory> makeItem)
    : IEquipmentSlotViewModel(slot, *equipment->rules.GetConfigRef()), _equipment(std::move(equipment)),
      _badges(std::move(badges)), _uiModel(std::move(uiModel)),
      _item([this, id = _equipment->rules.GetEquipmentSlotId(slot)] { return _equipment->rules.GetSlotContent(id); },
          [makeItem = std::move(makeItem)](std::optional<EquipmentId> id) { return id ? (*makeItem)(*id) : nullptr; },
          _equipment) {}

bool EquipmentSlotViewModel::isBadgeVisible() const {
    return _item.value() && _badges->levelUpBadgesModel.IsLevelUpReady(_item.value()->equipmentId);
}

OutfitViewModel::OutfitViewModel(std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<HeroesModel> heroes,
    std::shared_ptr<EquipmentSlotViewModelFactory> makeSlot, std::shared_ptr<HeroViewModelFactory> makeHero)
    : _equipment(std::move(equipment)), _hero([heroes] { return heroes->rules.GetEquippedHero(); }, *makeHero, heroes) {
    const EquipmentConfigRef& config = *_equipment->rules.GetConfigRef();
    slot1 = (*makeSlot)(config.slot1);
    slot2 = (*makeSlot)(config.slot2);
    slot3 = (*makeSlot)(config.slot3);
    slot4 = (*makeSlot)(config.slot4);
    slot5 = (*makeSlot)(config.slot5);
    slot6 = (*makeSlot)(config.slot6);
}

} // namespace Kvd::Features::Equipment::Presentation
