#pragma once
#include "Types/Fixed.h"
#include "Types/Vector.h"

namespace Kvd::EngineFree {

// A vector for rules that must come out the same on every machine.
struct FVector2 {
    Fixed x, y;

    static const FVector2 zero, one, up, down, left, right;

    constexpr FVector2() = default;
    constexpr FVector2(Fixed x, Fixed y) : x(x), y(y) {}
    explicit FVector2(Vector2 vector) : x(vector.x), y(vector.y) {}
    explicit FVector2(Vector3 vector) : x(vector.x), y(vector.y) {}
    Vector2 ToVector2() const { return {x.ToFloat(), y.ToFloat()}; }
    Vector3 ToVector3() const { return {x.ToFloat(), y.ToFloat(), 0}; }

    Fixed sqrMagnitude() const { return x * x + y * y; }
    Fixed magnitude() const { return sqrMagnitude().SquareRoot(); }
    // The vector with length 1, or zero when it is too short to have a direction.
    FVector2 normalized() const {
        const Fixed length = magnitude();
        return length > Fixed(double{1e-5f}) ? *this / length : FVector2();
    }

    friend constexpr bool operator==(FVector2, FVector2) = default;
    friend constexpr FVector2 operator+(FVector2 a, FVector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr FVector2 operator-(FVector2 a, FVector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr FVector2 operator*(FVector2 a, Fixed scale) { return {a.x * scale, a.y * scale}; }
    friend constexpr FVector2 operator*(Fixed scale, FVector2 a) { return a * scale; }
    friend constexpr FVector2 operator/(FVector2 a, Fixed divisor) { return {a.x / divisor, a.y / divisor}; }
};

constexpr inline FVector2 FVector2::zero, FVector2::one{1, 1}, FVector2::up{0, 1}, FVector2::down{0, -1},
    FVector2::left{-1, 0}, FVector2::right{1, 0};

constexpr Fixed Dot(FVector2 a, FVector2 b) { return a.x * b.x + a.y * b.y; }
inline Fixed Distance(FVector2 a, FVector2 b) { return (a - b).magnitude(); }
inline Fixed DistanceSquared(FVector2 a, FVector2 b) { return (a - b).sqrMagnitude(); }
constexpr FVector2 Min(FVector2 a, FVector2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
constexpr FVector2 Max(FVector2 a, FVector2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
// Goes from a, at 0, to b, at 1; t is clamped to that range.
constexpr FVector2 Lerp(FVector2 a, FVector2 b, Fixed t) { return a + (b - a) * std::clamp<Fixed>(t, 0, 1); }

} // namespace Kvd::EngineFree

using Kvd::EngineFree::FVector2;
