#pragma once
#include "Core/Contexts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// The path of a shot: a ray, a ball with a radius, or an upright capsule with a height as well.
struct ShotSweep {
    Vector3 origin, target;
    float radius = 0, height = 0;
    GameEntity caster; // never hit; its Enemy flag decides which characters are allies
    bool ignoreAllies = false, ignoreEnemies = false;
    EntityId ignoredCharacterId;
    int32_t layers = Common::LayerConsts::WeaponShootMask;
};

// Returns the nearest hit that stops the shot. It passes the body parts of the dead and of those whom it ignores, but
// nothing on other layers. What a ball or capsule overlaps at its origin is hit at distance 0.
RaycastHit WeaponShootCast(const GameContext& game, const ShotSweep& sweep);

} // namespace Gameplay
