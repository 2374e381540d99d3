#include "Render/Frustum.h"

namespace Engine {

Frustum::Frustum(const Matrix& viewProjection) {
    for (int32_t i = 0; i < 6; i++) {
        const float sign = i % 2 ? -1 : 1;
        const auto term = [&](int column) {
            return viewProjection.At(3, column) + sign * viewProjection.At(i / 2, column);
        };
        const Vector3 normal = {term(0), term(1), term(2)};
        const float length = std::max(Length(normal), 1e-20f);
        _sides[i] = {normal / length, term(3) / length};
    }
}

bool Frustum::Touches(Vector3 center, float radius) const {
    return std::ranges::all_of(
        _sides, [&](const Side& side) { return Dot(side.normal, center) + side.offset >= -radius; });
}

bool Frustum::Touches(const Aabb& box) const {
    return std::ranges::all_of(_sides, [&](const Side& side) {
        const Vector3 innermost = box.Corner((side.normal.x > 0) | (side.normal.y > 0) << 1 | (side.normal.z > 0) << 2);
        return Dot(side.normal, innermost) + side.offset >= 0;
    });
}

} // namespace Engine
