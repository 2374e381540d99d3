#include "Models/Occluders.h"

namespace Engine::Modelling {

namespace {

// Splits triangles at the median of their centres, along the axis on which these lie farthest apart.
template<class T> std::array<std::span<T>, 2> Halve(std::span<T> triangles) {
    const auto centerOf = [](const T& triangle) { return triangle[0] + triangle[1] + triangle[2]; };
    Aabb centers = Aabb::Empty();
    for (const T& triangle : triangles) centers.Add(centerOf(triangle));
    const Vector3 size = centers.size();
    const auto axis = size.x > std::max(size.y, size.z) ? &Vector3::x : size.y > size.z ? &Vector3::y : &Vector3::z;
    const size_t middle = triangles.size() / 2;
    std::nth_element(triangles.begin(), triangles.begin() + middle, triangles.end(),
        [&](const T& a, const T& b) { return centerOf(a).*axis < centerOf(b).*axis; });
    return {triangles.first(middle), triangles.subspan(middle)};
}

template<class V> void Set(V& vectors, int32_t lane, Vector3 vector) {
    vectors.x[lane] = vector.x;
    vectors.y[lane] = vector.y;
    vectors.z[lane] = vector.z;
}

template<class V> V Crossed(const V& a, const V& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
template<class V> auto Dotted(const V& a, const V& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

} // namespace

Occluders::Occluders(std::span<const PaintedShape> shapes) {
    std::vector<Triangle> triangles;
    for (const auto& painted : shapes) {
        const auto& [points, normals, indices] = painted.shape;
        for (size_t i = 0; painted.castsShadow && i < indices.size(); i += 3)
            triangles.push_back({points[indices[i]], points[indices[i + 1]], points[indices[i + 2]]});
    }
    AddNode(triangles);
}

int32_t Occluders::AddNode(std::span<Triangle> triangles) {
    const int32_t node = _nodes.size();
    _nodes.emplace_back();
    const auto [lower, upper] = Halve(triangles);
    const auto [first, second] = Halve(lower);
    const auto [third, fourth] = Halve(upper);
    for (int32_t i = 0; const std::span<Triangle> part : {first, second, third, fourth}) {
        Aabb bounds = Aabb::Empty();
        for (const Triangle& triangle : part)
            for (const Vector3 corner : triangle) bounds.Add(corner);
        const int32_t child = part.size() <= 4 ? ~AddLeaf(part) : AddNode(part);
        Set(_nodes[node].min, i, bounds.min);
        Set(_nodes[node].max, i, bounds.max);
        _nodes[node].children[i++] = child;
    }
    return node;
}

int32_t Occluders::AddLeaf(std::span<const Triangle> triangles) {
    Leaf leaf{}; // a triangle without edges is never hit
    for (int32_t i = 0; const auto& [a, b, c] : triangles) {
        Set(leaf.corner, i, a);
        Set(leaf.e, i, b - a);
        Set(leaf.f, i++, c - a);
    }
    _leaves.push_back(leaf);
    return _leaves.size() - 1;
}

// Moeller and Trumbore's test; the determinant is positive for a front face.
bool Occluders::HitsLeaf(
    const Leaf& leaf, const FourVectors& from, const FourVectors& direction, float reach, Faces faces) {
    const FourVectors s{from.x - leaf.corner.x, from.y - leaf.corner.y, from.z - leaf.corner.z};
    const FourVectors p = Crossed(direction, leaf.f), q = Crossed(s, leaf.e);
    const Four determinant = Dotted(leaf.e, p), inverse = 1 / determinant;
    const Four u = Dotted(s, p) * inverse, v = Dotted(direction, q) * inverse, distance = Dotted(leaf.f, q) * inverse;
    const auto isFacing = faces == Faces::Front ? determinant > 0 : determinant != 0;
    return __builtin_reduce_or(isFacing & (u >= 0) & (v >= 0) & (u + v <= 1) & (distance > 0) & (distance < reach));
}

bool Occluders::Hits(Vector3 from, Vector3 direction, float reach, Faces faces) const {
    const auto invert = [](float number) { return 1 / (std::abs(number) < 1e-9f ? 1e-9f : number); };
    const Vector3 inverse = {invert(direction.x), invert(direction.y), invert(direction.z)};
    const FourVectors start{from.x, from.y, from.z}, directions{direction.x, direction.y, direction.z};
    std::array<int32_t, 64> waiting{0}; // more than three times the depth
    for (int32_t count = 1; count > 0;) {
        const int32_t next = waiting[--count];
        if (next < 0) {
            if (HitsLeaf(_leaves[~next], start, directions, reach, faces)) return true;
            continue;
        }
        const Node& node = _nodes[next];
        Four entry = 0, exit = reach;
        const auto clip = [&](const Four& min, const Four& max, float origin, float inverse) {
            const Four a = (min - origin) * inverse, b = (max - origin) * inverse;
            entry = __builtin_elementwise_max(entry, __builtin_elementwise_min(a, b));
            exit = __builtin_elementwise_min(exit, __builtin_elementwise_max(a, b));
        };
        clip(node.min.x, node.max.x, from.x, inverse.x);
        clip(node.min.y, node.max.y, from.y, inverse.y);
        clip(node.min.z, node.max.z, from.z, inverse.z);
        const auto isTouched = entry <= exit;
        for (int32_t i = 0; i < 4; i++)
            if (isTouched[i]) waiting[count++] = node.children[i];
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
