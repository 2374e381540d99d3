/*
 * Describes the configuration's fields by name, checks that a configuration is complete, and
 * extracts the equipment that is worn.
 */
#include "DamageCheck/DPSCheckingConfig.h"

#include "Records/Abilities.h"
#include "Records/Bots.h"
#include "Records/Equipment.h"
#include "Records/Weapons.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay {
DESCRIBE(GameplayCoeffs, FIELDS(enemiesHealthMultiplier, enemiesAttackMultiplier))
} // namespace Kvd::Features::Gameplay

namespace Kvd::Features::DPSChecking {

DESCRIBE(EquipmentItemInfo, FIELDS(item, fusionLevel, upgradeLevel))
DESCRIBE(DPSCheckingConfig, FIELDS(hero, weapon, overrideAttackTotal, attackTotal, heroLevel, bot, elementalShield,
                                heroTalent, playerTalent, heroEvolution, equipmentItems, elementalDamageTag,
                                regionPower, giveAbilitiesAtStartNumber, abilityLevels, gameplayCoeffs))

void DPSCheckingConfig::Validate() const {
    // The shield and both talents may be missing, so they are not checked.
    if (!hero || !weapon || !heroLevel || !heroEvolution || !bot || !elementalDamageTag)
        throw InvalidDataException("It needs a hero with a level and an evolution, a weapon, a bot and an element.");
    // Empty slots still take an entry, because the window addresses the slots by index.
    if (equipmentItems.Count() != EquipmentSlotCount || abilityLevels.Count() != AbilitySlotCount)
        throw InvalidDataException("It needs six equipment slots and ten ability slots.");
}

// Positions in the result are not slot numbers: items in slots 0 and 3 come out as entries 0 and
// 1.
List<EquipmentItemInfo> DPSCheckingConfig::GetEquipmentItemInfos() const {
    List<EquipmentItemInfo> worn;
    for (const EquipmentItemInfo& info : equipmentItems)
        if (info.item) worn.Add(info);
    return worn;
}

} // namespace Kvd::Features::DPSChecking
