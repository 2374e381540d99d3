#pragma once
#include "Core/Components/Modifiers.h"
#include "Mathematics/RandomHelper.h"

namespace Gameplay {

// Draws whether the buff takes effect with this weapon; each shot without it makes the next one more likely.
bool CalculateWeaponDependentChance(IRandomHelper& random, WeaponDependentBuffDataComponent& buff, EntityId weaponId);

} // namespace Gameplay
