#pragma once
#include "Physics/Collider.h"
#include "Types/Ray.h"

// Queries over the enabled colliders of all scenes, for the main thread. `layers` has a bit for each layer that counts;
// triggers never count. Changes of transforms, layers and sizes show at once. A length may be infinite; a zero
// direction, or a length of 0 or less, hits nothing.
namespace Engine::Physics {

constexpr float Gravity = 9.81f; // metres per second squared

// Returns true for colliders that a cast passes through. It must not move or query colliders.
using Ignored = std::function<bool(const Collider& collider)>;

// Return the nearest hit, whose distance is how far they went. They skip colliders that they overlap at the start.
RaycastHit Raycast(const Ray& ray, float length, int32_t layers, const Ignored& ignored = {});
RaycastHit SphereCast(const Ray& ray, float radius, float length, int32_t layers, const Ignored& ignored = {});
RaycastHit CapsuleCast(
    const Capsule& capsule, Vector3 direction, float length, int32_t layers, const Ignored& ignored = {});
RaycastHit Linecast(Vector3 from, Vector3 to, int32_t layers, const Ignored& ignored = {});

// Replaces `hits` with all hits, nearest first. A capsule with a radius reports the colliders that it overlaps at the
// start, at distance 0, with their closest point and the reverse direction as the normal; a ray skips them.
void CastAll(const Capsule& capsule, Vector3 direction, float length, int32_t layers, std::vector<RaycastHit>& hits);
void RaycastAll(const Ray& ray, float length, int32_t layers, std::vector<RaycastHit>& hits);

// Replace `colliders` with all that touch the capsule, or whose bounds touch the box, in serial order.
void Overlap(const Capsule& capsule, int32_t layers, std::vector<Collider*>& colliders);
void OverlapBounds(const Aabb& bounds, int32_t layers, std::vector<Collider*>& colliders);
std::vector<Collider*> OverlapSphere(Vector3 center, float radius, int32_t layers);

} // namespace Engine::Physics
