#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::Equipment::Rules {

struct EquipmentItemState {
    Ref<EquipmentItemRef> itemRef;
    int32_t upgradeLevelIndex = 0;
    int32_t fusionLevelIndex = 0;
};

} // namespace Kvd::Features::Equipment::Rules

namespace Kvd::Features::Equipment::State {

struct EquipmentSlotState {
    Ref<EquipmentSlotRef> slotRef;
    std::optional<EquipmentId> equipmentId; // what is worn there
};

} // namespace Kvd::Features::Equipment::State

namespace Kvd::Features::Equipment::Rules {

struct EquipmentCommonState {
    float cheatHealthTotal = 0;
    float cheatAttackTotal = 0;
    bool isSetBonusesDeactivated = false;
    bool hideHeroModelMask = false;
    int32_t fusionCount = 0;
    int32_t upgradeCount = 0;
    int32_t checkEquipmentDialogShowCounter = 0;
};

} // namespace Kvd::Features::Equipment::Rules
