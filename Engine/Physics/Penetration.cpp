#include "Physics/Penetration.h"

#include "Physics/BulletTypes.h"

#include <BulletCollision/CollisionShapes/btConvexPointCloudShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

namespace Engine::Physics {

namespace {

std::array<Vector3, 8> CoreCorners(const RoundedBox& box) {
    std::array<Vector3, 8> corners;
    for (size_t i = 0; i < corners.size(); i++) {
        const Vector3 signs = {i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f, i & 4 ? 1.f : -1.f};
        corners[i] = box.center + box.rotation * (box.halfSize * signs);
    }
    return corners;
}

std::vector<btVector3> RelativeTo(Vector3 origin, std::span<const Vector3> points) {
    std::vector<btVector3> relative;
    for (const Vector3 point : points) relative.push_back(ToBullet(point - origin));
    return relative;
}

// The first shape is the hull of the points, pushed out by the radius.
std::optional<Push> HullPenetration(std::span<const Vector3> hull, float radius, const RoundedBox& box) {
    std::vector<btVector3> firstPoints = RelativeTo(box.center, hull);
    std::vector<btVector3> secondPoints = RelativeTo(box.center, CoreCorners(box));
    btConvexPointCloudShape first(firstPoints.data(), static_cast<int>(firstPoints.size()), {1, 1, 1}, false);
    btConvexPointCloudShape second(secondPoints.data(), static_cast<int>(secondPoints.size()), {1, 1, 1}, false);
    const btTransform& identity = btTransform::getIdentity();
    const float radii = radius + box.radius;

    btGjkEpaSolver2::sResults result;
    if (btGjkEpaSolver2::Distance(&first, identity, &second, identity, {1, 0, 0}, result) && result.distance > 1e-4f) {
        if (result.distance >= radii) return {};
        return Push{FromBullet(result.normal), radii - result.distance};
    }
    if (btGjkEpaSolver2::Penetration(&first, identity, &second, identity, {1, 0, 0}, result, false))
        return Push{FromBullet(result.normal), radii - result.distance};
    // The cores just touch, or have no volume.
    if (radii <= 0) return {};
    return Push{{0, 1, 0}, radii};
}

} // namespace

std::optional<Push> Penetration(const Capsule& first, const RoundedBox& second) {
    const Gap gap = second.GapTo(first);
    if (gap.distance > 0) return {};
    if (gap.normal != Vector3()) return Push{gap.normal, -gap.distance};
    return HullPenetration(std::array{first.from, first.to}, first.radius, second);
}

std::optional<Push> Penetration(const RoundedBox& first, const RoundedBox& second) {
    if (const std::optional<Capsule> capsule = first.AsCapsule()) return Penetration(*capsule, second);
    if (const std::optional<Capsule> capsule = second.AsCapsule()) {
        std::optional<Push> push = Penetration(*capsule, first);
        if (push) push->direction = -push->direction;
        return push;
    }
    return HullPenetration(CoreCorners(first), first.radius, second);
}

std::optional<Push> Penetration(std::span<const Vector3> hull, const RoundedBox& second) {
    return hull.empty() ? std::nullopt : HullPenetration(hull, 0, second);
}

} // namespace Engine::Physics
