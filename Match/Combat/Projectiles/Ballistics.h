#pragma once
#include "Combat/Projectiles/LaunchData.h"
#include "Core/Contexts.h"

namespace Utils {
class IRandomHelper;
}

// Where to aim so that a projectile meets its target. Speeds are in metres per second.
namespace Gameplay {

// Returns true when the level blocks the arc. A radius of 0 tests it with rays.
bool CheckPathForCollision(const BallisticLaunchData& path, float sphereCastRadius);

// Returns where a straight shot from `start` meets the moving target's point at `heightOffset`; nothing when it cannot
// catch up. The flight time is off by a random share of up to `timeSpread` either way.
std::optional<Vector3> PredictPosition(::Utils::IRandomHelper& random, GameEntity target, Vector3 heightOffset,
    Vector3 start, float speed, float timeSpread);

// Returns the flattest launch velocity of this speed with which a falling body meets a target that moves at a constant
// velocity; nothing when the target is out of reach.
std::optional<Vector3> SolveBallisticLaunch(Vector3 toTarget, Vector3 targetVelocity, float speed);

// Returns the point at which a ray enters a sphere, or leaves it when it starts inside, with the outward normal.
std::optional<Ray> RayIntersectsSphere(const Ray& ray, Vector3 center, float radius);

} // namespace Gameplay
