#pragma once
#include "Types/Quaternion.h"

namespace Engine {

// A column-major 4 by 4 matrix. a * b applies b first, then a.
struct Matrix {
    std::array<float, 16> values = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    float& At(int row, int column) { return values[column * 4 + row]; }
    float At(int row, int column) const { return values[column * 4 + row]; }
    Vector3 Column(int column) const { return {At(0, column), At(1, column), At(2, column)}; }

    static Matrix Place(Vector3 position, const Quaternion& rotation, Vector3 scale);
    // OpenGL projections for a camera that looks along negative Z: by vertical field of view in degrees, or by size.
    static Matrix Perspective(float fieldOfView, float aspect, float near, float far);
    static Matrix Orthographic(Vector2 size, float near, float far);

    // Transforms points, which are moved, and directions, which are not. The matrix's last row must be 0 0 0 1.
    Vector3 TransformPoint(Vector3 point) const { return TransformDirection(point) + Column(3); }
    Vector3 TransformDirection(Vector3 direction) const {
        return Column(0) * direction.x + Column(1) * direction.y + Column(2) * direction.z;
    }

    // Transforms a point with the perspective divide.
    Vector3 ProjectPoint(Vector3 point) const;

    // Returns zero for a singular matrix.
    Matrix Inverse() const;

    friend bool operator==(const Matrix&, const Matrix&) = default;
    friend Matrix operator*(const Matrix& a, const Matrix& b);
};

} // namespace Engine
