#include "Core/GameplayGeometry.h"

namespace Gameplay {

static float RadiansBetween(Vector3 from, Vector3 to) { return std::atan2(Length(Cross(from, to)), Dot(from, to)); }

Vector3 TurnTowards(Vector3 from, Vector3 to, float maxRadians) {
    const Vector3 axis = Normalize(Cross(Normalize(from), Normalize(to)));
    const float angle = std::min(RadiansBetween(from, to), maxRadians);
    // Opposite vectors have no plane of their own: turn on the ground.
    return Quaternion::AngleAxis(angle / RadiansPerDegree, axis == Vector3() ? Vector3{0, 1, 0} : axis) * from;
}

Vector3 SlerpVector(Vector3 from, Vector3 to, float t) {
    if (Normalize(from) == Vector3() || Normalize(to) == Vector3()) return from + (to - from) * t;
    return TurnTowards(Normalize(from), to, RadiansBetween(from, to) * t) * std::lerp(Length(from), Length(to), t);
}

Quaternion ClampRotationAroundXAxis(Quaternion rotation, float minX, float maxX) {
    const auto [x, y, z, w] = rotation;
    if (std::abs(w) < 1e-6f) return rotation;
    const float pitch = std::clamp(2 * std::atan(x / w), minX * RadiansPerDegree, maxX * RadiansPerDegree);
    return {std::tan(pitch / 2), y / w, z / w, 1};
}

std::optional<Vector3> LineLineIntersection(const Ray& first, const Ray& second) {
    constexpr float tolerance = 1e-4f;
    const Vector3 between = second.origin - first.origin, normal = Cross(first.direction, second.direction);
    if (std::abs(Dot(between, normal)) >= tolerance || Dot(normal, normal) <= tolerance) return {};
    return first.origin + first.direction * (Dot(Cross(between, second.direction), normal) / Dot(normal, normal));
}

std::optional<Vector2> FindClosestIntersection(Vector2 center, float radius, Vector2 lineStart, Vector2 lineEnd) {
    const Vector2 line = lineEnd - lineStart, offset = lineStart - center;
    const float a = Dot(line, line), b = 2 * Dot(offset, line), c = Dot(offset, offset) - radius * radius;
    const float determinant = b * b - 4 * a * c;
    if (determinant < 0 || a <= std::numeric_limits<float>::denorm_min()) return {};
    for (const float root : {-std::sqrt(determinant), std::sqrt(determinant)})
        if (const float t = (root - b) / (2 * a); t >= 0 && t <= 1) return lineStart + line * t;
    return {};
}

} // namespace Gameplay
