#include "Screens/Equipment/BadgesModel.h"

namespace Kvd::Fyr::Meta::Model {

bool LevelUpBadgesModel::IsAnyLevelUpReady() const {
    return std::ranges::any_of(_common.equippedEquipment(),
        [this](const BadgesModel::SlotContent& slot) { return slot.second && IsLevelUpReady(*slot.second); });
}

static Set<EquipmentId> FindRecommendedEquipment(const EquipmentRules& rules, const BadgesModel& common) {
    Set<EquipmentId> recommended;
    for (const auto& [slot, worn] : common.equippedEquipment()) {
        const int32_t score = worn ? rules.GetGearScoreWith(*worn) : -1;
        for (const EquipmentId id : common.allEquipment())
            if (id != worn && rules.IsSlotForEquipment(slot, id) && rules.GetGearScoreWith(id) > score)
                recommended.Add(id);
    }
    return recommended;
}

EquipBadgesModel::EquipBadgesModel(const std::shared_ptr<EquipmentModel>& equipment, const BadgesModel& common)
    : _rules(equipment->rules),
      _isRecommendedToEquipCache([this, &common] { return FindRecommendedEquipment(_rules, common); }, equipment) {}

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
