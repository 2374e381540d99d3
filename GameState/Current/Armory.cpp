#include "Current/Armory.h"

#include "Types/Describe.h"

namespace Kvd::Features::Armory::Rules {

DESCRIBE(
    WeaponSkinState, FIELDS(weaponSkinRef, stateTransitionTask, isUnlocked, equipped, rarityRef) UNIQUE(weaponSkinRef))
DESCRIBE(WeaponPerkState, FIELDS(index, skinId))

} // namespace Kvd::Features::Armory::Rules

namespace Kvd::Features::ArmoryPresets::State {

DESCRIBE(ArmoryPresetState, FIELDS(autoPresetEnabled))

} // namespace Kvd::Features::ArmoryPresets::State
