#pragma once
#include "Core/Forward.h"

namespace Gameplay {

// The data of one shot, from firing to damage. Secondary shots have copies.
struct WeaponShotData {
    std::shared_ptr<WeaponConfiguration> weaponConfig;
    EntityId invokerId;
    float bulletPathDistance = 0; // flown so far
    float baseDamageCoef = 1;     // multiplies the damage
    bool isSecondaryShot = false; // caused by another shot
    Ray shootRay;
    bool isProjectile = false;
    Vector3 aimPosition, aimDirection;
    int32_t ammoToConsume = 0;
    float shieldCoef = 0;          // multiplies the damage to a shield
    float critChanceCoef = 0;      // 0 to 1
    float critDamageCoef = 0;      // added fraction
    int32_t penetrationsLeft = -1; // negative until first computed
    int32_t bulletGroupIndex = 0;
    // The bullet group that hit each target first; other groups don't hurt that target. Shared by the shot's bullets.
    std::shared_ptr<Map<EntityId, int32_t>> bulletGroupHits = std::make_shared<Map<EntityId, int32_t>>();
};

} // namespace Gameplay
