#include "Types/Matrix.h"

#include <numbers>

namespace Engine {

namespace {

void SetColumn(Matrix& matrix, int column, Vector3 vector) {
    matrix.At(0, column) = vector.x;
    matrix.At(1, column) = vector.y;
    matrix.At(2, column) = vector.z;
}

} // namespace

Matrix Matrix::Place(Vector3 position, const Quaternion& rotation, Vector3 scale) {
    const auto [x, y, z, w] = rotation;
    const float xx = 2 * x * x, yy = 2 * y * y, zz = 2 * z * z, xy = 2 * x * y, xz = 2 * x * z, yz = 2 * y * z;
    const float wx = 2 * w * x, wy = 2 * w * y, wz = 2 * w * z;
    Matrix matrix;
    SetColumn(matrix, 0, Vector3{1 - yy - zz, xy + wz, xz - wy} * scale.x);
    SetColumn(matrix, 1, Vector3{xy - wz, 1 - xx - zz, yz + wx} * scale.y);
    SetColumn(matrix, 2, Vector3{xz + wy, yz - wx, 1 - xx - yy} * scale.z);
    SetColumn(matrix, 3, position);
    return matrix;
}

Matrix Matrix::Perspective(float fieldOfView, float aspect, float near, float far) {
    const float height = 1 / std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    Matrix matrix;
    matrix.At(0, 0) = height / aspect;
    matrix.At(1, 1) = height;
    matrix.At(2, 2) = (near + far) / (near - far);
    matrix.At(2, 3) = 2 * near * far / (near - far);
    matrix.At(3, 2) = -1;
    matrix.At(3, 3) = 0;
    return matrix;
}

Matrix Matrix::Orthographic(Vector2 size, float near, float far) {
    Matrix matrix;
    matrix.At(0, 0) = 2 / size.x;
    matrix.At(1, 1) = 2 / size.y;
    matrix.At(2, 2) = 2 / (near - far);
    matrix.At(2, 3) = (near + far) / (near - far);
    return matrix;
}

Vector3 Matrix::ProjectPoint(Vector3 point) const {
    const float w = At(3, 0) * point.x + At(3, 1) * point.y + At(3, 2) * point.z + At(3, 3);
    return TransformPoint(point) / w;
}

Matrix Matrix::Inverse() const {
    // Cofactors of two by two parts, taken once and used for all sixteen results.
    auto part = [this](int row, int a, int b) { return At(row, a) * At(row + 1, b) - At(row, b) * At(row + 1, a); };
    const float s0 = part(0, 0, 1), s1 = part(0, 0, 2), s2 = part(0, 0, 3), s3 = part(0, 1, 2), s4 = part(0, 1, 3),
                s5 = part(0, 2, 3);
    const float c0 = part(2, 0, 1), c1 = part(2, 0, 2), c2 = part(2, 0, 3), c3 = part(2, 1, 2), c4 = part(2, 1, 3),
                c5 = part(2, 2, 3);
    const float determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
    Matrix inverse;
    if (determinant == 0) {
        inverse.values.fill(0);
        return inverse;
    }
    const float rows[4][4] = {
        {At(1, 1) * c5 - At(1, 2) * c4 + At(1, 3) * c3, -At(0, 1) * c5 + At(0, 2) * c4 - At(0, 3) * c3,
            At(3, 1) * s5 - At(3, 2) * s4 + At(3, 3) * s3, -At(2, 1) * s5 + At(2, 2) * s4 - At(2, 3) * s3},
        {-At(1, 0) * c5 + At(1, 2) * c2 - At(1, 3) * c1, At(0, 0) * c5 - At(0, 2) * c2 + At(0, 3) * c1,
            -At(3, 0) * s5 + At(3, 2) * s2 - At(3, 3) * s1, At(2, 0) * s5 - At(2, 2) * s2 + At(2, 3) * s1},
        {At(1, 0) * c4 - At(1, 1) * c2 + At(1, 3) * c0, -At(0, 0) * c4 + At(0, 1) * c2 - At(0, 3) * c0,
            At(3, 0) * s4 - At(3, 1) * s2 + At(3, 3) * s0, -At(2, 0) * s4 + At(2, 1) * s2 - At(2, 3) * s0},
        {-At(1, 0) * c3 + At(1, 1) * c1 - At(1, 2) * c0, At(0, 0) * c3 - At(0, 1) * c1 + At(0, 2) * c0,
            -At(3, 0) * s3 + At(3, 1) * s1 - At(3, 2) * s0, At(2, 0) * s3 - At(2, 1) * s1 + At(2, 2) * s0},
    };
    for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++) inverse.At(row, column) = rows[row][column] / determinant;
    return inverse;
}

Matrix operator*(const Matrix& a, const Matrix& b) {
    Matrix product;
    for (int column = 0; column < 4; column++)
        for (int row = 0; row < 4; row++) {
            float sum = 0;
            for (int i = 0; i < 4; i++) sum += a.At(row, i) * b.At(i, column);
            product.At(row, column) = sum;
        }
    return product;
}

} // namespace Engine
