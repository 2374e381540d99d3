#pragma once
#include "Types/Vector.h"

namespace Engine {

// A rotation. a * b turns by b first, then by a. A positive turn about Y takes forward towards right.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    // Turns about Z, then X, then Y, in degrees.
    static Quaternion Euler(Vector3 degrees);
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    // Takes Z to the direction and Y as near as it can to up; no rotation for a zero direction.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});

    // The angles that Euler makes this rotation from, in degrees from 0 to below 360.
    Vector3 EulerAngles() const;

    // Valid for unit quaternions.
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }

    friend bool operator==(const Quaternion&, const Quaternion&) = default;
    friend constexpr Quaternion operator*(const Quaternion& a, const Quaternion& b) {
        return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
    }
    friend constexpr Vector3 operator*(const Quaternion& rotation, Vector3 vector) {
        const Vector3 axis = {rotation.x, rotation.y, rotation.z};
        const Vector3 twice = Cross(axis, vector) * 2;
        return vector + twice * rotation.w + Cross(axis, twice);
    }
};
DESCRIBED(Quaternion)

} // namespace Engine
