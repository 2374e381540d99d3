#pragma once
#include "Core/Configurations/WeaponShotData.h"
#include "Core/EventsContext.h"
#include "Mathematics/RandomHelper.h"

namespace Gameplay {

// Fires a copy of the shot from where it aims, up to so many degrees beside it. Projectiles after the first (index 0)
// start above and below it.
void PerformSpreadedShoot(IRandomHelper& random, EventsContext& events, const WeaponShotData& shot, int32_t shotIndex,
    float spreadAngle, int32_t ammoToConsume);

} // namespace Gameplay
