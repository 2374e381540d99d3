#include "Mathematics/MathUtil.h"

#include "Text/Format.h"
#include "Types/Exception.h"
#include "Types/Numbers.h"
#include "Types/Random.h"

namespace Utils::MathUtil {

namespace {

constexpr float DegreesPerRadian = 57.29578f, RadiansPerDegree = 0.017453292f;
constexpr float TooShort = 9.99999944e-11f; // a vector's squared length when it has no direction

float SquareLength(Vector3 vector) { return Dot(vector, vector); }

// From 0 to 180.
float AngleBetween(Vector3 a, Vector3 b) {
    const float lengths = std::sqrt(SquareLength(a) * SquareLength(b));
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * DegreesPerRadian;
}

template<class Apply> Vector3 EachOf(Vector3 vector, Apply apply) {
    return {apply(vector.x), apply(vector.y), apply(vector.z)};
}

} // namespace

float WrapDegrees(float angle) {
    const float half = angle >= 0 ? 180 : -180;
    return std::fmod(angle + half, 360.0f) - half;
}

Vector3 WrapDegreesEuler(Vector3 euler) { return EachOf(euler, WrapDegrees); }

Vector3 ConvertTo_180to180(Vector3 angles) {
    return EachOf(angles, [](float angle) {
        const float rest = std::fmod(angle, 360.0f);
        return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
    });
}

float Heading(VectorXZ direction) {
    return direction == VectorXZ::zero ? 0 : std::atan2(direction.x, direction.z) * DegreesPerRadian;
}

float Heading(const Quaternion& rotation) {
    const float angle = rotation.EulerAngles().y;
    return angle >= 180 ? angle - 360 : angle;
}

VectorXZ HeadingToVectorXZ(float heading) {
    return {std::sin(heading * RadiansPerDegree), std::cos(heading * RadiansPerDegree)};
}

float Pitch(Vector3 direction) {
    if (SquareLength(direction) < TooShort) return 0;
    return std::asin(std::clamp(direction.y / Length(direction), -1.0f, 1.0f)) * DegreesPerRadian;
}

float Roll(Vector3 forward, Vector3 rolledUp) {
    const Vector3 expectedUp = Cross(Cross(forward, {0, 1, 0}), forward);
    const float angle = AngleBetween(rolledUp, expectedUp);
    return Dot(forward, Cross(rolledUp, expectedUp)) < 0 ? -angle : angle;
}

float Angle(const Quaternion& rotation) {
    return 2 * std::acos(std::clamp(rotation.w, -1.0f, 1.0f)) * DegreesPerRadian;
}

float Angle(Vector3 from, Vector3 to, Vector3 up) {
    if (SquareLength(to) < TooShort) return 0;
    const float angle = AngleBetween(from, to);
    return Dot(Cross(from, to), up) < 0 ? -angle : angle;
}

Quaternion GetRotFromGyroQuat(const Quaternion& gyro, Vector3& forward, Vector3& up) {
    // The device counts its axes in another order, and from the other side.
    const Vector3 x = gyro * Vector3{1, 0, 0}, z = gyro * Vector3{0, 0, 1};
    forward = {z.x, -z.z, z.y};
    up = {-x.x, x.z, -x.y};
    return Quaternion::LookRotation(forward, up);
}

Vector3 SmoothTo(Vector3 current, Vector3 destination, float smoothSpeed, float dt, float leastSpeed) {
    const Vector3 offset = destination - current;
    const float length = Length(offset), part = smoothSpeed * dt;
    if (part >= 1 || length <= dt * leastSpeed) return destination;
    const Vector3 step = offset * part + offset / length * leastSpeed * dt;
    return SquareLength(step) >= length * length ? destination : current + step;
}

float SmoothTo(float current, float destination, float smoothSpeed, float dt, float leastSpeed) {
    return SmoothTo(Vector3{current}, Vector3{destination}, smoothSpeed, dt, leastSpeed).x;
}

float SmoothToDegrees(float current, float destination, float smoothSpeed, float dt, float leastSpeed) {
    const float end = current + RotationDir(current, destination);
    const float next = SmoothTo(current, end, smoothSpeed, dt, leastSpeed);
    return next == end ? destination : next;
}

float ClampScale(float number, float c1, float c2, float s1, float s2) {
    if (c1 == c2) return s2;
    return s1 + (s2 - s1) * (std::clamp(number, std::min(c1, c2), std::max(c1, c2)) - c1) / (c2 - c1);
}

int32_t ClampScaleInt(float number, float c1, float c2, int32_t s1, int32_t s2) {
    const int32_t scaled = ToIntegerLimited<int32_t>(ClampScale(number, c1, c2, s1, s2 + 1.0f));
    return std::max(std::min(scaled, s2), s1);
}

float GetProgressPercentage(int32_t progress, int32_t target) {
    return progress < 1 || target < 1 ? 0 : 1.0f * std::min(progress, target) / target;
}

int32_t RandomChoice(std::span<const float> weights) {
    if (weights.empty()) throw ArgumentOutOfRangeException("weights");
    float remaining = Random::Range(0.0f, std::accumulate(weights.begin(), weights.end(), 0.0f));
    const int32_t last = weights.size() - 1;
    for (int32_t i = 0; i < last; i++) {
        remaining -= weights[i];
        if (remaining <= 0) return i;
    }
    return last;
}

Vector3 Clamp(Vector3 value, Vector3 min, Vector3 max) {
    auto clamp = [](float own, float least, float greatest) { return std::max(std::min(own, greatest), least); };
    return {clamp(value.x, min.x, max.x), clamp(value.y, min.y, max.y), clamp(value.z, min.z, max.z)};
}

bool Overlap(const Rect& first, const Rect& second) {
    return second.y <= first.YMax() && second.x <= first.XMax() && first.x < second.XMax() && first.y < second.YMax();
}

bool IsInScrollView(Rect part, const Rect& scrollView, const Rect& scrollPosition, Vector2 scroll) {
    part.x += scrollPosition.x - scroll.x - scrollView.x;
    part.y += scrollPosition.y - scroll.y - scrollView.y;
    return Overlap(part, scrollPosition);
}

Vector3 ClosestPointOnRay(Vector3 position, const Ray& ray, float& distance) {
    distance = Dot(position - ray.origin, ray.direction) / SquareLength(ray.direction);
    return ray.origin + ray.direction * distance;
}

Vector3 ClosestPointOnLineSegment(Vector3 position, Vector3 start, Vector3 end) {
    if (start == end) return start;
    float along = 0;
    const Vector3 closest = ClosestPointOnRay(position, {start, end - start}, along);
    return along <= 0 ? start : along >= 1 ? end : closest;
}

bool IsValid(const Quaternion& rotation) {
    const auto [x, y, z, w] = rotation;
    const bool isNumber = !std::isnan(x) && !std::isnan(y) && !std::isnan(z) && !std::isnan(w);
    return isNumber && (x != 0 || y != 0 || z != 0 || w != 0);
}

String ToString(Vector3 vector) { return Format("({0}, {1}, {2})", vector.x, vector.y, vector.z); }
String ToString(const Quaternion& rotation) {
    return Format("({0}, {1}, {2}, {3})", rotation.x, rotation.y, rotation.z, rotation.w);
}
String ToString(VectorXZ vector) { return Format("({0:F1}, {1:F1})", vector.x, vector.z); }
String ToString(Vector3 center, Vector3 extents, bool asMinMax) {
    const char* const pattern =
        asMinMax ? "(min:{0}, {1}, {2} max:{3}, {4}, {5})" : "(center:{0}, {1}, {2} extents:{3}, {4}, {5})";
    const Vector3 a = asMinMax ? center - extents : center, b = asMinMax ? center + extents : extents;
    return Format(pattern, a.x, a.y, a.z, b.x, b.y, b.z);
}

} // namespace Utils::MathUtil
