#include "Models/Occluders.h"

namespace Engine::Modelling {

Occluders::Occluders(std::span<const PaintedShape> shapes) {
    for (const auto& painted : shapes) {
        const auto& [points, normals, indices] = painted.shape;
        for (size_t i = 0; painted.castsShadow && i < indices.size(); i += 3)
            _triangles.push_back({points[indices[i]], points[indices[i + 1]], points[indices[i + 2]]});
    }
    if (!_triangles.empty()) Split(0, _triangles.size());
}

void Occluders::Split(int32_t first, int32_t end) {
    constexpr int32_t leafSize = 4;
    const auto centerOf = [](const Triangle& triangle) { return triangle[0] + triangle[1] + triangle[2]; };
    Aabb bounds = Aabb::Empty(), centers = Aabb::Empty();
    for (int32_t i = first; i < end; i++) {
        for (const Vector3 corner : _triangles[i]) bounds.Add(corner);
        centers.Add(centerOf(_triangles[i]));
    }
    const bool isLeaf = end - first <= leafSize;
    const size_t own = _nodes.size();
    _nodes.push_back({bounds, first, isLeaf ? end : first});
    if (!isLeaf) {
        const Vector3 size = centers.size();
        const auto axis = size.x > std::max(size.y, size.z) ? &Vector3::x : size.y > size.z ? &Vector3::y : &Vector3::z;
        const int32_t middle = (first + end) / 2;
        std::nth_element(_triangles.begin() + first, _triangles.begin() + middle, _triangles.begin() + end,
            [&](const Triangle& a, const Triangle& b) { return centerOf(a).*axis < centerOf(b).*axis; });
        Split(first, middle);
        Split(middle, end);
    }
    _nodes[own].next = _nodes.size();
}

bool Occluders::Hits(Vector3 from, Vector3 direction, float reach, Faces faces) const {
    const auto invert = [](float number) { return 1 / (std::abs(number) < 1e-9f ? 1e-9f : number); };
    const Vector3 inverse = {invert(direction.x), invert(direction.y), invert(direction.z)};
    for (size_t i = 0; i < _nodes.size();) {
        const Node& node = _nodes[i];
        const Vector3 a = (node.bounds.min - from) * inverse, b = (node.bounds.max - from) * inverse;
        const float entry =
            std::max(std::max(std::min(a.x, b.x), std::min(a.y, b.y)), std::max(std::min(a.z, b.z), 0.0f));
        const float exit =
            std::min(std::min(std::max(a.x, b.x), std::max(a.y, b.y)), std::min(std::max(a.z, b.z), reach));
        i = entry > exit ? node.next : i + 1;
        for (int32_t k = node.first; entry <= exit && k < node.end; k++) {
            // Moeller and Trumbore's test; the determinant is positive for a front face.
            const Triangle& triangle = _triangles[k];
            const Vector3 e = triangle[1] - triangle[0], f = triangle[2] - triangle[0], s = from - triangle[0];
            const Vector3 p = Cross(direction, f), q = Cross(s, e);
            const float determinant = Dot(e, p);
            if (determinant == 0 || (determinant < 0 && faces == Faces::Front)) continue;
            const Vector3 hit = Vector3{Dot(s, p), Dot(direction, q), Dot(f, q)} * (1 / determinant);
            if (hit.x >= 0 && hit.y >= 0 && hit.x + hit.y <= 1 && hit.z > 0 && hit.z < reach) return true;
        }
    }
    return false;
}

float Occluders::Openness(Vector3 from, Vector3 normal, float reach, Faces faces) const {
    constexpr int32_t rayCount = 20;
    static const auto directions = [] { // a spiral by the golden angle, denser around the normal
        std::array<Vector3, rayCount> result;
        for (int32_t i = 0; i < rayCount; i++) {
            const float radius = std::sqrt((i + 0.5f) / rayCount), angle = i * 2.39996f;
            result[i] = {radius * std::cos(angle), radius * std::sin(angle), std::sqrt(1 - radius * radius)};
        }
        return result;
    }();
    const Vector3 u = Perpendicular(normal), v = Cross(normal, u);
    return float(std::ranges::count_if(directions, [&](Vector3 local) {
        return !Hits(from, u * local.x + v * local.y + normal * local.z, reach, faces);
    })) / rayCount;
}

} // namespace Engine::Modelling
