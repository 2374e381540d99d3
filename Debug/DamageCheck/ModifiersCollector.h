#pragma once
#include "DamageCheck/DPSCheckingConfig.h"
#include "Equipment/EquipmentRules.h"

namespace Kvd::Features::DPSChecking {

// Gathers the modifiers that a build's level, evolution, talents, sets and items grant. It reads no player's state.
class ModifiersCollector {
public:
    ModifiersCollector(const Equipment::Rules::EquipmentRules& equipmentRules, const DPSCheckingConfig& config);

    Equipment::Rules::ModifiersSummary summaryBuffer; // the permanent changes of attack and health
    List<Ref<ModifierRef>> modifiers;                 // all others

private:
    void AddModifiers(const List<Ref<ModifierRef>>& added);
    template<class Level> void CollectModifiers(const List<Ref<Level>>& levels, Ref<Level> chosen);
    void CollectSetBonuses(const List<EquipmentItemInfo>& items);

    const Equipment::Rules::EquipmentRules& _equipmentRules;
};

} // namespace Kvd::Features::DPSChecking
