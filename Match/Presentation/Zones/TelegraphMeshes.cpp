#include "Presentation/Zones/TelegraphMeshes.h"

#include "Core/GameplayGeometry.h"

namespace Kvd::Features::Gameplay::Telegraphing::Presentation {

namespace {

// Adds two vertices for each step from 0 to `steps`, and joins them to a band; u runs along it and v across.
template<class F> void AddStrip(MeshData& data, int32_t steps, F edgesAt) {
    for (int32_t step = 0; step <= steps; step++) {
        const float u = float(step) / steps;
        const auto [first, second] = edgesAt(u);
        data.vertices.push_back({first, {u, 0}});
        data.vertices.push_back({second, {u, 1}});
        if (step == 0) continue;
        const uint32_t start = data.vertices.size() - 4;
        data.AddTriangle(start, start + 1, start + 2);
        data.AddTriangle(start + 1, start + 3, start + 2);
    }
}

Vector3 AtHeight(Vector2 point, float y) { return {point.x, y, point.y}; }

template<class F> void AddWall(MeshData& data, int32_t steps, TelegraphHeights heights, F pointAt) {
    AddStrip(data, steps,
        [&](float u) { return std::pair(AtHeight(pointAt(u), heights.yMin), AtHeight(pointAt(u), heights.yMax)); });
}

void AddStraightWall(MeshData& data, Vector2 from, Vector2 to, TelegraphHeights heights) {
    AddWall(data, 1, heights, [&](float u) { return from + (to - from) * u; });
}

Vector2 DirectionAt(float degrees) {
    return {std::cos(degrees * ::Gameplay::RadiansPerDegree), std::sin(degrees * ::Gameplay::RadiansPerDegree)};
}

} // namespace

void BuildCircleMesh(Mesh& mesh, float radius, int32_t sectors, bool useFlat, TelegraphHeights heights) {
    sectors = std::max(sectors, 3);
    MeshData data;
    AddWall(data, sectors, heights, [&](float u) { return DirectionAt(u * 360) * radius; });
    if (!useFlat) return mesh.Swap(data);

    const uint32_t flatStart = data.indices.size(), centre = data.vertices.size();
    data.vertices.push_back({{0, heights.yFlat, 0}, {0.5f, 0.5f}});
    for (int32_t i = 0; i < sectors; i++) {
        const Vector2 direction = DirectionAt(i * 360.0f / sectors);
        data.vertices.push_back({AtHeight(direction * radius, heights.yFlat), (direction + Vector2{1, 1}) / 2});
        data.AddTriangle(centre, centre + 1 + (i + 1) % sectors, centre + 1 + i);
    }
    mesh.Swap(data, {0, flatStart});
}

void BuildSectorMesh(
    Mesh& mesh, float minRadius, float maxRadius, float angle, int32_t sectors, TelegraphHeights heights) {
    sectors = std::max(sectors, 1);
    const auto arc = [&](float u) { return DirectionAt(90 + angle / 2 - angle * u); };
    MeshData data;
    for (const float radius : {minRadius, maxRadius})
        AddWall(data, sectors, heights, [&](float u) { return arc(u) * radius; });
    for (const float end : {0.0f, 1.0f}) AddStraightWall(data, arc(end) * minRadius, arc(end) * maxRadius, heights);
    const uint32_t flatStart = data.indices.size();
    AddStrip(data, sectors, [&](float u) {
        return std::pair(AtHeight(arc(u) * minRadius, heights.yFlat), AtHeight(arc(u) * maxRadius, heights.yFlat));
    });
    mesh.Swap(data, {0, flatStart});
}

void BuildRectMesh(Mesh& mesh, float width, float length, TelegraphHeights heights) {
    const Vector2 corners[] = {{-width / 2, 0}, {width / 2, 0}, {width / 2, length}, {-width / 2, length}};
    MeshData data;
    for (int32_t i = 0; i < 4; i++) AddStraightWall(data, corners[i], corners[(i + 1) % 4], heights);
    const uint32_t flatStart = data.indices.size();
    AddStrip(data, 1, [&](float u) {
        return std::pair(
            Vector3{(u - 0.5f) * width, heights.yFlat, 0}, Vector3{(u - 0.5f) * width, heights.yFlat, length});
    });
    mesh.Swap(data, {0, flatStart});
}

} // namespace Kvd::Features::Gameplay::Telegraphing::Presentation
