#include "Physics/Casts.h"

#include "Scene/SceneObject.h"

namespace Engine::Physics {

namespace {

constexpr float Tolerance = 1e-4f;
constexpr int32_t MaxSteps = 64;

bool Counts(const Collider& collider, int32_t layers) {
    return !collider.isTrigger && 1 << collider.Object().layer & layers;
}

// How far the ball moves until it touches the collider; below 0 when it doesn't. The gap to a convex body never shrinks
// faster than it does now, so each step comes nearer and none goes too far.
float FindContact(const Collider& collider, const Ray& ray, float radius, float length) {
    float way = 0;
    for (int32_t i = 0; i < MaxSteps; i++) {
        const auto [distance, normal] = collider.GapTo(ray.origin + ray.direction * way);
        const float gap = distance - radius;
        if (gap < Tolerance) return i > 0 ? way : -1;
        const float approach = -Dot(normal, ray.direction);
        if (approach <= 0) return -1;
        way += gap / approach;
        if (way > length) return -1;
    }
    return -1;
}

} // namespace

RaycastHit Raycast(const Ray& ray, float length, int32_t layers, const Ignored& ignored) {
    return SphereCast(ray, 0, length, layers, ignored);
}

RaycastHit SphereCast(const Ray& ray, float radius, float length, int32_t layers, const Ignored& ignored) {
    RaycastHit hit;
    for (Collider* collider : Collider::All()) {
        if (!Counts(*collider, layers) || (ignored && ignored(*collider))) continue;
        const float way = FindContact(*collider, ray, radius, length);
        if (way < 0) continue;
        length = way;
        hit.collider = collider;
        hit.distance = way;
    }
    if (!hit.collider) return hit;
    const Vector3 center = ray.origin + ray.direction * hit.distance;
    hit.normal = hit.collider->GapTo(center).normal;
    hit.point = center - hit.normal * radius;
    return hit;
}

std::vector<Collider*> OverlapSphere(Vector3 center, float radius, int32_t layers) {
    std::vector<Collider*> found;
    for (Collider* collider : Collider::All())
        if (Counts(*collider, layers) && collider->GapTo(center).distance <= radius) found.push_back(collider);
    return found;
}

} // namespace Engine::Physics
