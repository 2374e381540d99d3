#include "Types/Rect.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Rect, FIELDS(x, y, width, height))

Rect Rect::Around(std::span<const Vector3> points) {
    if (points.empty()) return {};
    Vector2 min = {points[0].x, points[0].y}, max = min;
    for (const Vector3& point : points) {
        min = Engine::Min(min, {point.x, point.y});
        max = Engine::Max(max, {point.x, point.y});
    }
    return FromCorners(min, max);
}

Rect Rect::Intersect(const Rect& other) const {
    const Vector2 min = Engine::Max(Min(), other.Min());
    return FromCorners(min, Engine::Max(min, Engine::Min(Max(), other.Max())));
}

} // namespace Engine
