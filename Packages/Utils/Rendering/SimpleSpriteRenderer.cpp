#include "Utils/Rendering/SimpleSpriteRenderer.h"

#include "Types/Describe.h"
#include "Types/Numbers.h"

#include <numbers>

DESCRIBE(SpriteMode, VALUES(Simple, Sliced, Radial360Filled))
DESCRIBE(SimpleSpriteRenderer, BASE(BaseCustomMeshRenderer) PROPERTIES(
                                   sprite, mode, slicedWidth, slicedHeight, fillAmount) FIELDS(_clockwise, _inverse))

int32_t SimpleSpriteRenderer::Cut() const {
    return ToIntegerLimited<int32_t>(RoundToEven((_inverse ? _fillAmount : 1 - _fillAmount) * 360));
}

void SimpleSpriteRenderer::fillAmount(float value) {
    _fillAmount = std::clamp(value, 0.0f, 1.0f);
    if (_mode == SpriteMode::Radial360Filled && Cut() != _cuttedDegrees) SetDirty();
}

void SimpleSpriteRenderer::FillMesh(MeshData& mesh) {
    switch (_mode) {
    case SpriteMode::Simple: return AddSimple(mesh);
    case SpriteMode::Sliced: return AddSliced(mesh);
    case SpriteMode::Radial360Filled: _cuttedDegrees = Cut(); return AddFilled(mesh);
    }
}

void SimpleSpriteRenderer::AddSimple(MeshData& mesh) const {
    if (_sprite) return _sprite->AddTo(mesh, {255, 255, 255});
    for (const Vector2 corner : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
        mesh.vertices.push_back({{corner.x - 0.5f, corner.y - 0.5f, 0}, corner});
    mesh.AddTriangle(0, 1, 2);
    mesh.AddTriangle(2, 3, 0);
}

void SimpleSpriteRenderer::AddSliced(MeshData& mesh) const {
    Vector2 size = {_slicedWidth, _slicedHeight};
    Vector4 border, padding;
    Rect outer, inner;
    if (_sprite) {
        const float unit = 1 / _sprite->pixelsPerUnit;
        const auto inUnits = [unit](const Vector4& pixels) {
            return Vector4{pixels.x * unit, pixels.y * unit, pixels.z * unit, pixels.w * unit};
        };
        size = size * _sprite->rect.Size() * unit;
        border = inUnits(_sprite->border);
        padding = inUnits(_sprite->padding);
        outer = _sprite->OuterUv();
        inner = _sprite->InnerUv();
    }
    // The edges of three columns or rows.
    const auto edges = [](float length, float start, float end, float startBorder, float endBorder) {
        const float half = length / 2;
        return std::array{start - half, start + startBorder - half, half - end - endBorder, half - end};
    };
    const std::array x = edges(size.x, padding.x, padding.z, border.x, border.z);
    const std::array y = edges(size.y, padding.y, padding.w, border.y, border.w);
    const std::array u = {outer.XMin(), inner.XMin(), inner.XMax(), outer.XMax()};
    const std::array v = {outer.YMin(), inner.YMin(), inner.YMax(), outer.YMax()};
    for (int column = 0; column < 3; column++)
        for (int row = 0; row < 3; row++) {
            const uint32_t first = mesh.vertices.size();
            for (const auto& [i, j] :
                {std::pair(column, row), {column, row + 1}, {column + 1, row + 1}, {column + 1, row}})
                mesh.vertices.push_back({{x[i], y[j], 0}, {u[i], v[j]}});
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
}

void SimpleSpriteRenderer::AddFilled(MeshData& mesh) const {
    const float width = _sprite ? _sprite->rect.width / _sprite->pixelsPerUnit : 1, half = width / 2;
    const Rect uv = _sprite ? _sprite->OuterUv() : Rect{0, 0, 1, 1};
    const float side = _clockwise ? half : -half;
    const auto tan = [](int32_t degrees) { return std::tan(degrees * std::numbers::pi_v<float> / 180); };
    for (int32_t quadrant = 0; quadrant < 4; quadrant++) {
        const int32_t cut = _cuttedDegrees - 90 * quadrant;
        if (cut >= 90) continue;
        const uint32_t first = mesh.vertices.size();
        // In the first quarter's own place; it is then turned by whole quarters.
        const auto add = [&](Vector2 point) {
            for (int32_t turns = (_clockwise ? quadrant + 3 : 5 - quadrant) % 4; turns > 0; turns--)
                point = {-point.y, point.x};
            const Vector2 part = {
                std::clamp(point.x / width + 0.5f, 0.0f, 1.0f), std::clamp(point.y / width + 0.5f, 0.0f, 1.0f)};
            mesh.vertices.push_back({{point.x, point.y, 0}, uv.Min() + uv.Size() * part});
        };
        add({0, 0});
        add({0, half});
        add({cut > 44 ? side * tan(90 - cut) : side, half});
        mesh.AddTriangle(first, first + 1, first + 2);
        if (cut > 44) continue;
        add({side, cut > 0 ? half * tan(cut) : 0});
        mesh.AddTriangle(first + 2, first + 3, first);
    }
}
