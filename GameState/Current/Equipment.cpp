#include "Current/Equipment.h"

#include "Types/Describe.h"

namespace Kvd::Features::Equipment::Rules {

DESCRIBE(EquipmentItemState, FIELDS(itemRef, upgradeLevelIndex, fusionLevelIndex))

} // namespace Kvd::Features::Equipment::Rules

namespace Kvd::Features::Equipment::State {

DESCRIBE(EquipmentSlotState, FIELDS(slotRef, equipmentId) UNIQUE(slotRef))

} // namespace Kvd::Features::Equipment::State

namespace Kvd::Features::Equipment::Rules {

DESCRIBE(EquipmentCommonState, FIELDS(cheatHealthTotal, cheatAttackTotal, isSetBonusesDeactivated, hideHeroModelMask,
                                   fusionCount, upgradeCount, checkEquipmentDialogShowCounter))

} // namespace Kvd::Features::Equipment::Rules
