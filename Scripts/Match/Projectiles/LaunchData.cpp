/*
 * Derives the arc height and flight time of a ballistic launch from its end points.
 */
#include "Match/Projectiles/LaunchData.h"

#include "Records/Weapons.h"

namespace Gameplay::Helpers {

BallisticLaunchData::BallisticLaunchData(
    Vector3 from, Vector3 to, const ProjectileBallisticMovementRef& arc, float speed)
    : launchPos(from), landingPos(to) {
    const float distance = Distance(from, to);
    // With a minimum of 1, a coefficient of 0.5 and a maximum of 4, distance 4 gives 3 and
    // distance 10 gives 4.
    elevation.y = std::min(arc.maxArcHeight, distance * arc.distanceToHeightCoef + arc.minArcHeight);
    if (speed > 0) arrivalTime = distance / speed;
}

} // namespace Gameplay::Helpers
