#pragma once
#include "Types/Quaternion.h"

// Interpolation and comparison of rotations. Angles are in degrees.
namespace Engine {

// Returns the angle of the shortest turn from a to b; 0 when they are nearly the same.
float AngleBetween(const Quaternion& a, const Quaternion& b);
// Returns 0 when either has no direction.
float AngleBetween(Vector3 a, Vector3 b);
// Returns the shortest rotation that turns the first direction into the second.
Quaternion FromToRotation(Vector3 from, Vector3 to);

// Interpolates the shorter way, without clamping `t`. Nlerp is cheaper, Slerp turns at a steady rate.
Quaternion Nlerp(const Quaternion& from, const Quaternion& to, float t);
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);

} // namespace Engine
