#include "Models/Shape.h"

namespace Engine::Modelling {

Vector3 Perpendicular(Vector3 direction) {
    return Normalize(Cross(std::abs(direction.x) < 0.9f ? Vector3{1, 0, 0} : Vector3{0, 1, 0}, direction));
}

uint32_t Shape::AddPoint(Vector3 point, Vector3 normal) {
    points.push_back(point);
    normals.push_back(normal);
    return points.size() - 1;
}

void Shape::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
    const Vector3 face = Cross(points[b] - points[a], points[c] - points[a]);
    if (Length(face) < 1e-9f) return;
    if (Dot(face, normals[a] + normals[b] + normals[c]) < 0) std::swap(b, c);
    indices.insert(indices.end(), {a, b, c});
}

void Shape::AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    AddTriangle(a, b, c);
    AddTriangle(a, c, d);
}

Aabb Shape::Bounds() const {
    Aabb bounds = Aabb::Empty();
    for (const Vector3 point : points) bounds.Add(point);
    return bounds;
}

// Normalize gives up on vectors as short as the cross products of tiny faces.
static Vector3 ToUnitLength(Vector3 vector) { return vector / std::max(Length(vector), 1e-18f); }

Shape Shape::Transformed(const Matrix& matrix) const {
    const Vector3 x = matrix.Column(0), y = matrix.Column(1), z = matrix.Column(2);
    const float sign = Dot(Cross(x, y), z) < 0 ? -1 : 1;
    Shape result;
    for (size_t i = 0; i < points.size(); i++) {
        const Vector3 normal = Cross(y, z) * normals[i].x + Cross(z, x) * normals[i].y + Cross(x, y) * normals[i].z;
        result.AddPoint(matrix.TransformPoint(points[i]), ToUnitLength(normal * sign));
    }
    for (size_t i = 0; i < indices.size(); i += 3) result.AddTriangle(indices[i], indices[i + 1], indices[i + 2]);
    return result;
}

Shape Shape::Faceted() const {
    Shape result;
    for (size_t i = 0; i < indices.size(); i += 3) {
        const Vector3 a = points[indices[i]], b = points[indices[i + 1]], c = points[indices[i + 2]];
        const Vector3 normal = ToUnitLength(Cross(b - a, c - a));
        for (const Vector3 point : {a, b, c}) result.indices.push_back(result.AddPoint(point, normal));
    }
    return result;
}

Shape Shape::Welded() const {
    Shape result;
    std::vector<uint32_t> welded;
    for (size_t i = 0; i < points.size(); i++) {
        const auto same = std::ranges::find_if(
            result.points, [&](Vector3 point) { return Dot(point - points[i], point - points[i]) < 1e-8f; });
        welded.push_back(same == result.points.end() ? result.AddPoint(points[i], {}) : same - result.points.begin());
        result.normals[welded.back()] += normals[i];
    }
    for (Vector3& normal : result.normals) normal = Normalize(normal);
    for (const uint32_t index : indices) result.indices.push_back(welded[index]);
    return result;
}

} // namespace Engine::Modelling
