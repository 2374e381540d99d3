#include "Combat/Projectiles/LaunchData.h"

#include "Records/Weapons.h"

namespace Gameplay::Helpers {

BallisticLaunchData::BallisticLaunchData(
    Vector3 from, Vector3 to, const ProjectileBallisticMovementRef& arc, float speed)
    : BallisticLaunchData(from, to, arc.minArcHeight, arc.maxArcHeight, arc.distanceToHeightCoef, speed) {}

BallisticLaunchData::BallisticLaunchData(
    Vector3 from, Vector3 to, float minArcHeight, float maxArcHeight, float distanceToHeightCoef, float speed)
    : launchPos(from), landingPos(to) {
    const float distance = Distance(from, to);
    elevation.y = std::min(maxArcHeight, distance * distanceToHeightCoef + minArcHeight);
    if (speed > 0) arrivalTime = distance / speed;
}

Vector3 BallisticLaunchData::PositionAt(float time) const {
    if (arrivalTime <= 0) return landingPos;
    const float progress = time / arrivalTime;
    return launchPos + (landingPos - launchPos) * progress +
           elevation * (1 - 4 * (progress - 0.5f) * (progress - 0.5f));
}

} // namespace Gameplay::Helpers
