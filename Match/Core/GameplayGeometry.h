#pragma once
#include "Scene/Transform.h"
#include "Types/Quaternion.h"
#include "Types/Ray.h"

// Geometry that several parts of the match share.
namespace Gameplay {

constexpr float RadiansPerDegree = 3.14159265f / 180;

constexpr bool IsInLayerMask(int32_t layer, int32_t mask) { return static_cast<uint32_t>(mask) >> (layer & 31) & 1; }

inline Vector3 ForwardOf(const Transform& transform) { return transform.rotation() * Vector3{0, 0, 1}; }
inline Vector3 RightOf(const Transform& transform) { return transform.rotation() * Vector3{1, 0, 0}; }

// Turns a vector towards another by at most this many radians, and keeps its length.
Vector3 TurnTowards(Vector3 from, Vector3 to, float maxRadians);
// Interpolates direction and length. With a zero vector it interpolates linearly.
Vector3 SlerpVector(Vector3 from, Vector3 to, float t);

// Limits the pitch of a rotation, in degrees. The result is not normalized.
Quaternion ClampRotationAroundXAxis(Quaternion rotation, float minX, float maxX);

// Returns where two lines meet; nothing when they are parallel or skew.
std::optional<Vector3> LineLineIntersection(const Ray& first, const Ray& second);
// Returns the first point at which the segment crosses the circle, or nothing.
std::optional<Vector2> FindClosestIntersection(Vector2 center, float radius, Vector2 lineStart, Vector2 lineEnd);

} // namespace Gameplay
