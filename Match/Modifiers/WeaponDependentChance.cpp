#include "Modifiers/WeaponDependentChance.h"

namespace Gameplay {

bool CalculateWeaponDependentChance(IRandomHelper& random, WeaponDependentBuffDataComponent& buff, EntityId weaponId) {
    auto* weapon = buff.weaponData.Find(weaponId);
    // The draw may give 1, which is no reason to fail what is certain.
    if (!weapon || (weapon->currentPerkProcChance < 1 && random.Value() >= weapon->currentPerkProcChance)) return false;
    weapon->currentFailShotsCount = 0;
    return true;
}

} // namespace Gameplay
