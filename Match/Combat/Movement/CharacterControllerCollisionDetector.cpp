#include "Combat/Movement/CharacterControllerCollisionDetector.h"

#include "Physics/Casts.h"
#include "Physics/Penetration.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(CharacterControllerCollisionDetector, BASE(Component) FIELDS(_collisionLayers))

HitLocation CharacterControllerCollisionDetector::ComputeHitLocation(Vector3 normal) {
    constexpr float belowLimit = 0.01f;
    return normal.y > belowLimit    ? HitLocation::Below
           : normal.y < -belowLimit ? HitLocation::Above
                                    : HitLocation::Sides;
}

void CharacterControllerCollisionDetector::ResolveCollisions() {
    const auto* controller = Object().GetComponent<CharacterController>();
    if (!controller) return;
    const Vector3 feet = Object().transform.position();
    const float radius = controller->radius(), height = std::max(controller->height(), 2 * radius);
    const Physics::Capsule capsule{
        feet + Vector3{0, radius, 0}, feet + Vector3{0, height - radius, 0}, radius + 2 * controller->skinWidth};
    Physics::Overlap(capsule, _collisionLayers, _overlaps);
    _overlaps.resize(std::min(_overlaps.size(), MaxCollisionCount));

    std::vector<ControllerCollisionResult> results; // collected first: a subscriber may move things
    for (Collider* other : _overlaps) {
        if (other->Object().GetComponentInParents<CharacterControllerCollisionDetector>() == this) continue;
        const auto push = Physics::Penetration(capsule, other->Shape());
        if (!push) continue;
        const HitLocation location = ComputeHitLocation(push->direction);
        const Vector3 nearest = location == HitLocation::Above   ? capsule.to
                                : location == HitLocation::Below ? capsule.from
                                                                 : (capsule.from + capsule.to) / 2;
        results.push_back({location, other->ClosestPoint(nearest), push->direction, other});
    }
    for (const ControllerCollisionResult& result : results) OnCollided.OnNext(result);
}

} // namespace Gameplay
