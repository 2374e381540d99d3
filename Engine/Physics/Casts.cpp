#include "Physics/Casts.h"

#include "Physics/World.h"

namespace Engine::Physics {

namespace {

bool CanCast(const Capsule& capsule, Vector3 unitDirection, float length) {
    return length > 0 && Dot(unitDirection, unitDirection) > 0 && std::isfinite(Length(capsule.from + capsule.to));
}

void SortBySerial(std::vector<Collider*>& colliders) { std::ranges::sort(colliders, {}, &Collider::serial); }

} // namespace

RaycastHit Raycast(const Ray& ray, float length, int32_t layers, const Ignored& ignored) {
    return SphereCast(ray, 0, length, layers, ignored);
}

RaycastHit SphereCast(const Ray& ray, float radius, float length, int32_t layers, const Ignored& ignored) {
    return CapsuleCast(Capsule::Ball(ray.origin, radius), ray.direction, length, layers, ignored);
}

RaycastHit Linecast(Vector3 from, Vector3 to, int32_t layers, const Ignored& ignored) {
    return Raycast({from, to - from}, Distance(from, to), layers, ignored);
}

RaycastHit CapsuleCast(
    const Capsule& capsule, Vector3 direction, float length, int32_t layers, const Ignored& ignored) {
    direction = Normalize(direction);
    if (!CanCast(capsule, direction, length)) return {};
    Collider* nearest = nullptr;
    Touch best;
    World::Get().ForEachAlong(capsule.Bounds(), direction, length, layers, [&](Collider& collider) {
        const std::optional<Touch> touch = collider.Shape().Cast(capsule, direction, length);
        if (!touch || (nearest && touch->distance == length && nearest->serial() < collider.serial())) return;
        if (ignored && ignored(collider)) return;
        nearest = &collider;
        best = *touch;
        length = best.distance;
    });
    return {nearest, best.point, best.normal, best.distance};
}

void CastAll(const Capsule& capsule, Vector3 direction, float length, int32_t layers, std::vector<RaycastHit>& hits) {
    hits.clear();
    direction = Normalize(direction);
    if (!CanCast(capsule, direction, length)) return;
    World::Get().ForEachAlong(capsule.Bounds(), direction, length, layers, [&](Collider& collider) {
        if (const std::optional<Touch> touch = collider.Shape().Cast(capsule, direction, length))
            return hits.push_back({&collider, touch->point, touch->normal, touch->distance});
        if (capsule.radius <= 0) return;
        if (const Gap gap = collider.Shape().GapTo(capsule); gap.distance < 0)
            hits.push_back({&collider, gap.point, -direction, 0});
    });
    std::ranges::sort(hits, {}, [](const RaycastHit& hit) { return std::pair(hit.distance, hit.collider->serial()); });
}

void RaycastAll(const Ray& ray, float length, int32_t layers, std::vector<RaycastHit>& hits) {
    CastAll(Capsule::Ball(ray.origin, 0), ray.direction, length, layers, hits);
}

void Overlap(const Capsule& capsule, int32_t layers, std::vector<Collider*>& colliders) {
    colliders.clear();
    World::Get().ForEachNear(capsule.Bounds(), layers, [&](Collider& collider) {
        if (collider.Shape().GapTo(capsule).distance <= 0) colliders.push_back(&collider);
    });
    SortBySerial(colliders);
}

void OverlapBounds(const Aabb& bounds, int32_t layers, std::vector<Collider*>& colliders) {
    colliders.clear();
    World::Get().ForEachNear(bounds, layers, [&](Collider& collider) {
        const Aabb& box = collider.Bounds();
        const Vector3 below = bounds.min - box.max, above = box.min - bounds.max;
        if (std::max({below.x, below.y, below.z, above.x, above.y, above.z}) <= 0) colliders.push_back(&collider);
    });
    SortBySerial(colliders);
}

std::vector<Collider*> OverlapSphere(Vector3 center, float radius, int32_t layers) {
    std::vector<Collider*> found;
    Overlap(Capsule::Ball(center, radius), layers, found);
    return found;
}

} // namespace Engine::Physics
