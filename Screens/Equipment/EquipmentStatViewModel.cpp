#include "Screens/Equipment/EquipmentStatViewModel.h"

namespace Kvd::Features::Equipment::Rules {
DESCRIBE(EquipmentStat, FIELDS(typeRef, itemRef, fusionLevelIndex, upgradeLevelIndex))
DESCRIBE(EquipmentPerk, FIELDS(perkRef, isActive))
} // namespace Kvd::Features::Equipment::Rules

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentStatViewModel, PROPERTIES(equipmentStat, statValue) IMMUTABLE(equipmentStat, statValue))
DESCRIBE(EquipmentPerkViewModel,
    PROPERTIES(equipmentPerk, modifiersDescription) IMMUTABLE(equipmentPerk, modifiersDescription))
DESCRIBE(EquipmentRarityGroupRefViewModel,
    PROPERTIES(equipmentRarityGroupRef, description) IMMUTABLE(equipmentRarityGroupRef, description))

} // namespace Kvd::Features::Equipment::Presentation
