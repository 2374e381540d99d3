#include "Types/Rotations.h"

#include <numbers>

namespace Engine {

namespace {

constexpr float DegreesInRadian = 180 / std::numbers::pi_v<float>;

float DotOf(const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

// The normalized weighted sum, with `b` on the same side as `a`.
Quaternion WeightedSum(const Quaternion& a, float ofA, const Quaternion& b, float ofB) {
    if (DotOf(a, b) < 0) ofB = -ofB;
    const Quaternion sum{a.x * ofA + b.x * ofB, a.y * ofA + b.y * ofB, a.z * ofA + b.z * ofB, a.w * ofA + b.w * ofB};
    const float length = std::sqrt(DotOf(sum, sum));
    return length > 1e-6f ? Quaternion{sum.x / length, sum.y / length, sum.z / length, sum.w / length} : a;
}

} // namespace

float AngleBetween(const Quaternion& a, const Quaternion& b) {
    const float cosine = std::abs(DotOf(a, b));
    return cosine > 0.999999f ? 0 : 2 * std::acos(cosine) * DegreesInRadian;
}

float AngleBetween(Vector3 a, Vector3 b) {
    const float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * DegreesInRadian;
}

Quaternion FromToRotation(Vector3 from, Vector3 to) {
    const float angle = AngleBetween(from, to);
    Vector3 axis = Normalize(Cross(Normalize(from), Normalize(to)));
    if (axis == Vector3() && angle < 90) return {};
    if (axis == Vector3())
        axis = Normalize(Cross(from, std::abs(from.x) > std::abs(from.y) ? Vector3{0, 1, 0} : Vector3{1, 0, 0}));
    return Quaternion::AngleAxis(angle, axis);
}

Quaternion Nlerp(const Quaternion& from, const Quaternion& to, float t) { return WeightedSum(from, 1 - t, to, t); }

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t) {
    const float half = AngleBetween(from, to) / DegreesInRadian / 2;
    if (half < 0.01f) return Nlerp(from, to, t);
    return WeightedSum(from, std::sin((1 - t) * half), to, std::sin(t * half));
}

} // namespace Engine
