#include "Types/Rect.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Rect, FIELDS(x, y, width, height))

Rect Rect::Around(std::span<const Vector3> points) {
    if (points.empty()) return {};
    Vector2 min = {points[0].x, points[0].y}, max = min;
    for (const Vector3& point : points) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return FromCorners(min, max);
}

Rect Rect::Intersect(const Rect& other) const {
    const Vector2 min = {std::max(x, other.x), std::max(y, other.y)};
    return {min.x, min.y, std::max(std::min(XMax(), other.XMax()) - min.x, 0.0f),
        std::max(std::min(YMax(), other.YMax()) - min.y, 0.0f)};
}

} // namespace Engine
