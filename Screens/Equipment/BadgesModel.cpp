/*
 * Works out which equipment deserves a badge, on top of cached lists of all items and of each
 * slot's content. The level-up check and the recommendations read those lists back through the
 * BadgesModel that owns them, while the other answers go straight to the rules.
 */
#include "Screens/Equipment/BadgesModel.h"

namespace Kvd::Fyr::Meta::Model {

bool LevelUpBadgesModel::IsAnyLevelUpReady() const {
    // An empty slot carries no id, so it is skipped before the optional is read. With nothing worn
    // the result is false.
    return std::ranges::any_of(_common.equippedEquipment(),
        [this](const BadgesModel::SlotContent& slot) { return slot.second && IsLevelUpReady(*slot.second); });
}

static Set<EquipmentId> FindRecommendedEquipment(const EquipmentModel& equipment, const BadgesModel& common) {
    Set<EquipmentId> recommended;
    // Tries each item against each slot, empty ones included. An item that suits two slots still
    // enters the set once.
    for (const auto& [slot, worn] : common.equippedEquipment())
        for (const EquipmentId id : common.allEquipment())
            if (equipment.IsRecommended(id, slot)) recommended.Add(id);
    return recommended;
}

EquipBadgesModel::EquipBadgesModel(const std::shared_ptr<EquipmentModel>& equipment, const BadgesModel& common)
    : _rules(equipment->rules), _isRecommendedToEquipCache([&equipment = *equipment, &common] {
          return FindRecommendedEquipment(equipment, common);
      }, equipment) {}

// The sub-models are declared before the caches and so are built first. They may keep the
// reference to this object, but their constructors must not read its lists.
BadgesModel::BadgesModel(std::shared_ptr<EquipmentModel> equipment)
    : fusionBadgesModel(equipment->rules), levelUpBadgesModel(equipment->rules, *this),
      equipBadgesModel(equipment, *this),
      _allEquipmentCache([equipment] { return equipment->rules.GetAll(); }, equipment), _equippedCache([equipment] {
          List<SlotContent> slots;
          for (const EquipmentSlotId slot : equipment->rules.GetEquipmentSlots())
              slots.Emplace(slot, equipment->rules.GetSlotContent(slot));
          return slots;
      }, equipment) {}

} // namespace Kvd::Fyr::Meta::Model
