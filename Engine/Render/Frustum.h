#pragma once
#include "Types/Aabb.h"
#include "Types/Matrix.h"

namespace Engine {

// The space that a camera sees. Its tests are conservative: they may accept something just outside a corner.
class Frustum {
public:
    explicit Frustum(const Matrix& viewProjection);

    bool Touches(Vector3 center, float radius) const;
    bool Touches(const Aabb& box) const;

private:
    struct Side {
        Vector3 normal; // unit vector that points inside
        float offset;
    };

    std::array<Side, 6> _sides;
};

} // namespace Engine
