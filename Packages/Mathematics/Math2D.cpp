#include "Mathematics/Math2D.h"

namespace Kvd::Utils {

namespace {

bool IsZero(float number) { return std::abs(number) < 8 * std::numeric_limits<float>::denorm_min(); }

} // namespace

Matrix2x2 Matrix2x2::inverse() const {
    if (IsZero(determinant())) throw Exception("check for determinant before taking the inverse");
    return Matrix2x2{{bottom.y, -top.y}, {-bottom.x, top.x}} * (1 / determinant());
}

int32_t Math2D::SegmentTest(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float& t, float& tau) {
    const Matrix2x2 directions = {b - a, c - d};
    if (IsZero(directions.determinant())) return -1;
    const Vector2 met = (c - a) * directions.inverse();
    t = met.x;
    tau = met.y;
    return t >= 0 && t <= 1 && tau >= 0 && tau <= 1;
}

bool Math2D::PolygonTest(const List<Vector2>& polygon, Vector2 a, Vector2 b) {
    std::optional<Vector2> entered;
    for (int32_t i = 0; i + 1 < polygon.Count(); i++) {
        float t = 0, tau = 0;
        if (SegmentTest(a, b, polygon[i], polygon[i + 1], t, tau) < 0 || tau < 0 || tau >= 1) continue;
        const Vector2 met = a + (b - a) * std::clamp(t, 0.0f, 1.0f);
        if (entered) return !IsZero(Distance(*entered, met));
        entered = met;
    }
    return false;
}

} // namespace Kvd::Utils
