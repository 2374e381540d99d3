#pragma once
#include "Types/Vector.h"

namespace Utils {

// A place or direction on the ground.
struct VectorXZ {
    float x = 0, z = 0;

    static const VectorXZ zero, forward, back, left, right, max, infinity;

    constexpr VectorXZ() = default;
    constexpr VectorXZ(float x, float z) : x(x), z(z) {}
    constexpr VectorXZ(Vector3 vector) : x(vector.x), z(vector.z) {}
    constexpr Vector3 ToVector3(float y = 0) const { return {x, y, z}; }

    float sqrMagnitude() const { return x * x + z * z; }
    float magnitude() const { return std::sqrt(sqrMagnitude()); }
    // The vector with length 1, or zero when it is too short to have a direction.
    VectorXZ normalized() const {
        const float length = magnitude();
        return length > 1e-5f ? *this / length : VectorXZ();
    }

    // Nearly the same.
    friend bool operator==(VectorXZ a, VectorXZ b) { return (a - b).sqrMagnitude() < 9.99999944e-11f; }
    friend constexpr VectorXZ operator+(VectorXZ a, VectorXZ b) { return {a.x + b.x, a.z + b.z}; }
    friend constexpr VectorXZ operator-(VectorXZ a, VectorXZ b) { return {a.x - b.x, a.z - b.z}; }
    friend constexpr VectorXZ operator-(VectorXZ a) { return {-a.x, -a.z}; }
    friend constexpr VectorXZ operator*(VectorXZ a, float scale) { return {a.x * scale, a.z * scale}; }
    friend constexpr VectorXZ operator*(float scale, VectorXZ a) { return a * scale; }
    friend constexpr VectorXZ operator/(VectorXZ a, float divisor) { return {a.x / divisor, a.z / divisor}; }
    // Moves a point over the ground; its height stays.
    friend constexpr Vector3 operator+(Vector3 a, VectorXZ b) { return a + b.ToVector3(); }
    friend constexpr Vector3 operator-(Vector3 a, VectorXZ b) { return a - b.ToVector3(); }
    VectorXZ& operator+=(VectorXZ other) { return *this = *this + other; }
};

constexpr inline float LargestFloat = std::numeric_limits<float>::max(),
                       InfiniteFloat = std::numeric_limits<float>::infinity();
constexpr inline VectorXZ VectorXZ::zero, VectorXZ::forward{0, 1}, VectorXZ::back{0, -1}, VectorXZ::left{-1, 0},
    VectorXZ::right{1, 0}, VectorXZ::max{LargestFloat, LargestFloat}, VectorXZ::infinity{InfiniteFloat, InfiniteFloat};

constexpr float Dot(VectorXZ a, VectorXZ b) { return a.x * b.x + a.z * b.z; }
// Positive when b lies to the right of a.
constexpr float Cross(VectorXZ a, VectorXZ b) { return a.z * b.x - a.x * b.z; }
// The part of the vector that goes along the other one; zero when that is zero.
constexpr VectorXZ Project(VectorXZ vector, VectorXZ onNormal) {
    const float square = Dot(onNormal, onNormal);
    return square > 0 ? onNormal * Dot(vector, onNormal) / square : VectorXZ();
}

} // namespace Utils

using Utils::VectorXZ;
