#pragma once
#include "Types/Vector.h"

namespace Engine {

// A rectangle whose sides are parallel to the axes, from its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    // Returns the bounding rectangle of the points.
    static Rect Around(std::span<const Vector3> points);

    float XMin() const { return x; }
    float YMin() const { return y; }
    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
    Vector2 Min() const { return {x, y}; }
    Vector2 Max() const { return {x + width, y + height}; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }

    bool IsEmpty() const { return !(width > 0 && height > 0); }
    // The lower and left edges are included, the others are not.
    bool Contains(Vector2 point) const { return point.x >= x && point.y >= y && point.x < XMax() && point.y < YMax(); }
    bool Overlaps(const Rect& other) const {
        return x < other.XMax() && other.x < XMax() && y < other.YMax() && other.y < YMax();
    }
    // Returns the intersection, which has no size when they don't overlap.
    Rect Intersect(const Rect& other) const;

    friend bool operator==(const Rect&, const Rect&) = default;
};
DESCRIBED(Rect)

} // namespace Engine
