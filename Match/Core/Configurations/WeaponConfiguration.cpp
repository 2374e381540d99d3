#include "Core/Configurations/WeaponConfiguration.h"

#include "Records/Armory.h"

namespace Gameplay::Weapon {

WeaponConfiguration::WeaponConfiguration(Ref<WeaponRef> weapon, const List<Ref<WeaponPerkRef>>& perks)
    : weaponRef(weapon) {
    if (!weapon->weaponSkinRef) return;
    const auto add = [&](const List<Ref<ModifierRef>>& modifiers, bool isPassive) {
        for (const Ref<ModifierRef> modifier : modifiers) weaponModifiers.Emplace(modifier, isPassive);
    };
    for (const Ref<WeaponPerkRef> perk : perks == nullptr ? weapon->weaponSkinRef->weaponPerkRefs : perks) {
        add(perk->modifiers, false);
        add(perk->passiveModifiers, true);
    }
    add(weapon->additionalActiveModifiers, false);
    add(weapon->additionalPassiveModifiers, true);
}

float WeaponConfiguration::GetValue(WeaponStats stat) const {
    const double* value = weaponRef->baseStatsRef ? weaponRef->baseStatsRef->stats.Find(stat) : nullptr;
    return value ? *value : 0;
}

} // namespace Gameplay::Weapon
