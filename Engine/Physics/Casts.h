#pragma once
#include "Physics/Collider.h"
#include "Types/Ray.h"

// What there is in the scenes. A mask has a bit for each layer that counts; triggers never do.
namespace Engine::Physics {

constexpr float Gravity = 9.81f; // units a second, each second

// Colliders that a ray passes through.
using Ignored = std::function<bool(const Collider& collider)>;

// What the ray meets first, at most this far away. It leaves a collider in which it begins.
RaycastHit Raycast(const Ray& ray, float length, int32_t layers, const Ignored& ignored = {});
// The same for a ball that moves along the ray. The distance is that of its way.
RaycastHit SphereCast(const Ray& ray, float radius, float length, int32_t layers, const Ignored& ignored = {});

// All that touch the ball.
std::vector<Collider*> OverlapSphere(Vector3 center, float radius, int32_t layers);

} // namespace Engine::Physics
