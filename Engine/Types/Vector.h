#pragma once
#include "Types/Type.h"

namespace Engine {

struct Vector2 {
    float x = 0, y = 0;

    friend bool operator==(const Vector2&, const Vector2&) = default;
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float scale) { return {a.x * scale, a.y * scale}; }
    friend constexpr Vector2 operator*(float scale, Vector2 a) { return a * scale; }
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    Vector2& operator*=(float scale) { return *this = *this * scale; }
};
DESCRIBED(Vector2)

struct Vector2Int {
    int32_t x = 0, y = 0;

    friend bool operator==(const Vector2Int&, const Vector2Int&) = default;
};

// X points right, Y up and Z forward.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    friend bool operator==(const Vector3&, const Vector3&) = default;
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float scale) { return {a.x * scale, a.y * scale, a.z * scale}; }
    friend constexpr Vector3 operator*(float scale, Vector3 a) { return a * scale; }
    friend constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vector3 operator/(Vector3 a, float divisor) {
        return {a.x / divisor, a.y / divisor, a.z / divisor};
    }
    Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    Vector3& operator-=(Vector3 other) { return *this = *this - other; }
    Vector3& operator*=(float scale) { return *this = *this * scale; }
};
DESCRIBED(Vector3)

// Four numbers for shaders.
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    friend bool operator==(const Vector4&, const Vector4&) = default;
};
DESCRIBED(Vector4)

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// The component-wise minimum and maximum.
constexpr Vector2 Min(Vector2 a, Vector2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
constexpr Vector2 Max(Vector2 a, Vector2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

template<class V> float Length(V vector) { return std::sqrt(Dot(vector, vector)); }
template<class V> float Distance(V a, V b) { return Length(a - b); }

// Returns a unit vector, or zero when the vector is too short to have a direction.
template<class V> V Normalize(V vector) {
    const float length = Length(vector);
    return length > 1e-5f ? vector / length : V();
}

} // namespace Engine
