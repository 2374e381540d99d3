#include "Types/Quaternion.h"

#include "Types/Describe.h"

#include <numbers>

namespace Engine {

namespace {

constexpr float DegreesToRadians = std::numbers::pi_v<float> / 180;

// The rotation whose matrix has these columns.
Quaternion FromAxes(Vector3 x, Vector3 y, Vector3 z) {
    // The largest of the four parts is found first: dividing by it loses nothing.
    if (x.x + y.y + z.z > 0) {
        const float w = std::sqrt(1 + x.x + y.y + z.z) / 2, scale = 0.25f / w;
        return {(y.z - z.y) * scale, (z.x - x.z) * scale, (x.y - y.x) * scale, w};
    }
    if (x.x >= y.y && x.x >= z.z) {
        const float part = std::sqrt(1 + x.x - y.y - z.z) / 2, scale = 0.25f / part;
        return {part, (x.y + y.x) * scale, (x.z + z.x) * scale, (y.z - z.y) * scale};
    }
    if (y.y >= z.z) {
        const float part = std::sqrt(1 + y.y - x.x - z.z) / 2, scale = 0.25f / part;
        return {(x.y + y.x) * scale, part, (y.z + z.y) * scale, (z.x - x.z) * scale};
    }
    const float part = std::sqrt(1 + z.z - x.x - y.y) / 2, scale = 0.25f / part;
    return {(x.z + z.x) * scale, (y.z + z.y) * scale, part, (x.y - y.x) * scale};
}

} // namespace

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    const Vector3 part = Normalize(axis) * std::sin(degrees * DegreesToRadians / 2);
    return {part.x, part.y, part.z, std::cos(degrees * DegreesToRadians / 2)};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = Normalize(forward);
    if (z == Vector3()) return {};
    Vector3 x = Normalize(Cross(up, z));
    if (x == Vector3()) x = Normalize(Cross(std::abs(z.y) < 0.9f ? Vector3{0, 1, 0} : Vector3{0, 0, -1}, z));
    return FromAxes(x, Cross(z, x), z);
}

Vector3 Quaternion::EulerAngles() const {
    const Vector3 forward = *this * Vector3{0, 0, 1}, up = *this * Vector3{0, 1, 0}, right = *this * Vector3{1, 0, 0};
    Vector3 radians = {std::asin(std::clamp(-forward.y, -1.0f, 1.0f))};
    if (std::abs(forward.y) < 0.99999f) {
        radians.y = std::atan2(forward.x, forward.z);
        radians.z = std::atan2(right.y, up.y);
    } else {
        radians.y = std::atan2(-right.z, right.x); // straight up or down, turns about Y and Z are one
    }
    auto degrees = [](float angle) {
        const float turned = angle / DegreesToRadians;
        const float positive = turned < 0 ? turned + 360 : turned;
        return positive < 360 ? positive : 0; // a tiny negative angle rounds up to 360
    };
    return {degrees(radians.x), degrees(radians.y), degrees(radians.z)};
}

DESCRIBE(Quaternion, FIELDS(x, y, z, w))

} // namespace Engine
