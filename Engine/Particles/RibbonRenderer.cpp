#include "Particles/RibbonRenderer.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(RibbonRenderer, BASE(EffectRenderer) FIELDS(width, color, widthCurve, colorGradient))
DESCRIBE(LineRenderer, BASE(RibbonRenderer) FIELDS(positions, useWorldSpace))
DESCRIBE(TrailRenderer, BASE(RibbonRenderer) FIELDS(time, minVertexDistance, emitting))

void RibbonRenderer::AddRibbon(MeshData& data, const Rect& uv, std::span<const Vector3> points) const {
    float length = 0, covered = 0;
    for (size_t i = 1; i < points.size(); i++) length += Distance(points[i - 1], points[i]);
    if (!(length > 0)) return;

    for (size_t i = 0; i < points.size(); i++) {
        const Vector3 before = points[i - (i > 0)], after = points[i + (i + 1 < points.size())];
        covered += Distance(before, points[i]);
        const float t = covered / length;
        const float half = width / 2 * (widthCurve.keys.IsEmpty() ? 1 : widthCurve.Evaluate(t));
        const Color tint = colorGradient.Evaluate(t);
        for (const float side : {0.0f, 1.0f})
            data.vertices.push_back({.position = points[i],
                .uv = uv.Min() + uv.Size() * Vector2{side, t},
                .color = Color{color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a},
                .normal = Normalize(after - before) * (half * (2 * side - 1))});
        if (i == 0) continue;
        const uint32_t first = data.vertices.size() - 4;
        data.AddTriangle(first, first + 2, first + 3);
        data.AddTriangle(first + 3, first + 1, first);
    }
}

void LineRenderer::Build(MeshData& data, const Rect& uv) {
    if (useWorldSpace) return AddRibbon(data, uv, {positions.begin(), positions.end()});
    std::vector<Vector3> points(positions.begin(), positions.end());
    for (Vector3& point : points) point = Object().transform.LocalToWorld().TransformPoint(point);
    AddRibbon(data, uv, points);
}

void TrailRenderer::Clear() {
    _points.clear();
    _times.clear();
}

void TrailRenderer::OnDisable() {
    RibbonRenderer::OnDisable();
    Clear();
}

void TrailRenderer::LateUpdate() {
    const double now = Application::Get().GetTime().scaled;
    while (!_times.empty() && now - _times.back() > time) {
        _points.pop_back();
        _times.pop_back();
    }
    if (!emitting) return;
    // The first point follows the object until it is far enough from the second.
    if (_points.size() < 2 || Distance(_points[0], _points[1]) >= minVertexDistance) {
        _points.emplace(_points.begin());
        _times.emplace(_times.begin());
    }
    _points[0] = Object().transform.position();
    _times[0] = now;
}

void TrailRenderer::Build(MeshData& data, const Rect& uv) { AddRibbon(data, uv, _points); }

} // namespace Engine
