#include "DamageCheck/ModifiersCollector.h"

#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Talents.h"

namespace Kvd::Features::DPSChecking {

void ModifiersCollector::AddModifiers(const List<Ref<ModifierRef>>& added) {
    _equipmentRules.AddModifiersTo(added, summaryBuffer, &modifiers);
}

template<class Level> void ModifiersCollector::CollectModifiers(const List<Ref<Level>>& levels, Ref<Level> chosen) {
    for (const Ref<Level> level : levels) {
        for (const auto perk : level->perkRefs) AddModifiers(perk->modifierRefs);
        if (level->sharedPerkRef) AddModifiers(level->sharedPerkRef->modifierRefs);
        if (level == chosen) return;
    }
}

void ModifiersCollector::CollectSetBonuses(const List<EquipmentItemInfo>& items) {
    Set<Ref<EquipmentSetRef>> counted;
    for (const EquipmentItemInfo& info : items) {
        const Ref<EquipmentSetRef> set = info.item->equipmentSetRef;
        if (!set || !counted.Add(set)) continue;
        const auto count = std::ranges::count(items, set, [](const auto& each) { return each.item->equipmentSetRef; });
        for (const Ref<EquipmentSetBonusRef> bonus : set->bonusRefs)
            if (bonus->itemsCount <= count) AddModifiers(bonus->modifierRefs);
    }
}

ModifiersCollector::ModifiersCollector(
    const Equipment::Rules::EquipmentRules& equipmentRules, const DPSCheckingConfig& config)
    : _equipmentRules(equipmentRules) {
    CollectModifiers(config.hero->levelsRefs, config.heroLevel);
    CollectModifiers(config.hero->evolutionRefs, config.heroEvolution);
    for (auto talent = config.heroTalent; talent; talent = talent->parentTalentRef) AddModifiers(talent->modifiers);
    for (auto talent = config.playerTalent; talent; talent = talent->parentTalentRef) AddModifiers(talent->modifiers);
    const List<EquipmentItemInfo> items = config.GetEquipmentItemInfos();
    CollectSetBonuses(items);
    for (const EquipmentItemInfo& info : items)
        for (const auto& [perk, isActive] : _equipmentRules.GetPerks(info.item, info.fusionLevel))
            if (isActive) AddModifiers(perk->modifiers);
}

} // namespace Kvd::Features::DPSChecking
