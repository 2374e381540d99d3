#pragma once
#include "Core/Forward.h"

namespace Gameplay {

// What one shot carries from the trigger to the damage. Shots that follow from it have copies.
struct WeaponShotData {
    std::shared_ptr<WeaponConfiguration> weaponConfig;
    EntityId invokerId;
    float bulletPathDistance = 0; // flown so far
    float baseDamageCoef = 1;     // factor
    bool isSecondaryShot = false; // follows from another one
    Ray shootRay;
    bool isProjectile = false;
    Vector3 aimPosition, aimDirection;
    int32_t ammoToConsume = 0;
    float shieldCoef = 0;          // factor on a shield
    float critChanceCoef = 0;      // 0 to 1
    float critDamageCoef = 0;      // share that is added
    int32_t penetrationsLeft = -1; // below 0 before they were counted
    int32_t bulletGroupIndex = 0;
    // By target, the group that hit it first: no other one hurts it. All bullets of a shot share them.
    std::shared_ptr<Map<EntityId, int32_t>> bulletGroupHits = std::make_shared<Map<EntityId, int32_t>>();
};

} // namespace Gameplay
