#pragma once
#include "Types/List.h"
#include "Types/Vector.h"

namespace Kvd::Utils {

// Two rows of two numbers.
struct Matrix2x2 {
    Vector2 top, bottom;

    float determinant() const { return top.x * bottom.y - top.y * bottom.x; }
    // An error when the determinant is zero.
    Matrix2x2 inverse() const;

    friend constexpr Matrix2x2 operator*(const Matrix2x2& matrix, float scale) {
        return {matrix.top * scale, matrix.bottom * scale};
    }
    friend constexpr Vector2 operator*(Vector2 row, const Matrix2x2& matrix) {
        return matrix.top * row.x + matrix.bottom * row.y;
    }
};

namespace Math2D {

// Where two straight lines meet, as parts of the ways from a to b (t) and from c to d (tau): 1 when that is on both of
// these ways, 0 when not, and -1 when the lines never meet.
int32_t SegmentTest(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float& t, float& tau);

// Whether the segment from a to b goes through the polygon, and not only through a corner. No side leads from its last
// point to the first.
bool PolygonTest(const List<Vector2>& polygon, Vector2 a, Vector2 b);

} // namespace Math2D

} // namespace Kvd::Utils
