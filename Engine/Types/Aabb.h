#pragma once
#include "Types/Vector.h"

namespace Engine {

// An axis-aligned box.
struct Aabb {
    Vector3 min, max;

    static Aabb Around(Vector3 center, Vector3 extents) { return {center - extents, center + extents}; }
    // Contains nothing until a point is added.
    static Aabb Empty() { return {{1e9f, 1e9f, 1e9f}, {-1e9f, -1e9f, -1e9f}}; }

    bool IsEmpty() const { return min.x > max.x; }
    Vector3 center() const { return (min + max) * 0.5f; }
    Vector3 size() const { return max - min; }
    Vector3 extents() const { return size() * 0.5f; }
    Aabb Expanded(float margin) const { return Around(center(), extents() + Vector3{margin, margin, margin}); }
    // The bits of the index, from 0 to 7, choose the upper x, y and z.
    Vector3 Corner(int32_t index) const {
        return {index & 1 ? max.x : min.x, index & 2 ? max.y : min.y, index & 4 ? max.z : min.z};
    }

    // Grows to contain the point.
    void Add(Vector3 point) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
    }
    void Add(const Aabb& other) {
        if (other.IsEmpty()) return;
        Add(other.min);
        Add(other.max);
    }
};

} // namespace Engine
