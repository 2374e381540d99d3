#include "Models/GlowBatch.h"

#include "Models/ModelMaterials.h"
#include "Models/PaintedShape.h"
#include "Types/Numbers.h"

#include <numbers>

namespace Engine {

Halo Halo::Of(const ModelData::Piece& piece, const Matrix& modelToWorld, const Palette& palette) {
    const std::vector<float>& numbers = piece.line->numbers;
    return {modelToWorld.TransformPoint(piece.place.Column(3)), palette.ColorOf(piece.lowerPaint) * numbers[4],
        numbers[3] * Length(modelToWorld.TransformDirection(piece.place.Column(1)))};
}

Beam Beam::Of(const ModelData::Piece& piece, const Matrix& modelToWorld, const Palette& palette) {
    const Matrix toWorld = modelToWorld * piece.place;
    const Statement& line = *piece.line;
    return {toWorld.Column(3), toWorld.TransformDirection(line.Vector(5)), toWorld.Column(0) * (line.numbers[3] / 2),
        line.numbers[4], palette.ColorOf(piece.lowerPaint), line.numbers.size() > 8 ? line.numbers[8] : 1,
        line.Has("volume")};
}

// The corners of an octagon whose sides touch a circle of this radius.
static std::array<Vector2, 8> OctagonAround(float radius) {
    const float side = radius * (std::numbers::sqrt2_v<float> - 1);
    return {{{-side, -radius}, {side, -radius}, {radius, -side}, {radius, side}, {side, radius}, {-side, radius},
        {-radius, side}, {-radius, -side}}};
}

void GlowBatch::AddQuad(int32_t layer, Cell cell, Vector3 center, Vector3 u, Vector3 v, Vector3 color, float opacity) {
    // A round picture has an octagon: what lies beyond its edge would cost as much as what is seen.
    static constexpr std::array<Vector2, 4> square = {{{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}};
    static const std::array glow = OctagonAround(0.92f), disc = OctagonAround(0.97f);
    const std::span<const Vector2> corners = cell == Cell::Glow   ? std::span<const Vector2>(glow)
                                             : cell == Cell::Disc ? std::span<const Vector2>(disc)
                                                                  : std::span<const Vector2>(square);
    MeshData& data = _layers[layer].data;
    const uint32_t first = data.vertices.size();
    const Color32 paint = Modelling::ToVertexColor(color, opacity);
    for (const Vector2 corner : corners)
        data.vertices.push_back({center + u * corner.x + v * corner.y,
            {(int32_t(cell) + corner.x / 2 + 0.5f) / int32_t(Cell::Count), corner.y / 2 + 0.5f}, paint});
    for (uint32_t i = 2; i < corners.size(); i++) data.AddTriangle(first, first + i - 1, first + i);
}

void GlowBatch::AddHalo(const CullingResults& view, int32_t layer, const Halo& halo) {
    if (!view.frustum.Touches(halo.position, halo.radius)) return;
    // It stands in front of its lamp, or the lamp would cut it.
    const float advance = std::min(halo.radius * 0.6f, 0.5f);
    const Vector3 toEye = view.Eye() - halo.position, center = halo.position + Normalize(toEye) * advance;
    // Close to the eye it would cover the whole picture and wash it out, so it fades there. In its own radii:
    constexpr float nearest = 0.5f, fullFrom = 2;
    const float strength = Clamp01(((Length(toEye) - advance) / halo.radius - nearest) / (fullFrom - nearest));
    if (strength > 0)
        AddQuad(layer, Cell::Glow, center, view.cameraToWorld.Column(0) * halo.radius,
            view.cameraToWorld.Column(1) * halo.radius, halo.color * strength);
}

void GlowBatch::AddReflection(const CullingResults& view, int32_t layer, const Halo& halo, float floor) {
    constexpr float nearest = 3.5f, farthest = 16;
    const Vector3 eye = view.Eye();
    const float eyeHeight = eye.y - floor, haloHeight = halo.position.y - floor;
    if (eyeHeight <= 0 || haloHeight <= 0) return;
    const Vector3 toCenter = (halo.position - eye) * Vector3{1, 0, 1} * (eyeHeight / (eyeHeight + haloHeight));
    const Vector3 center = {eye.x + toCenter.x, floor + 0.03f, eye.z + toCenter.z};
    const float distance = Length(toCenter),
                strength = Clamp01(distance - nearest + 0.5f) * Clamp01((farthest - distance) / 4);
    if (strength > 0 && view.frustum.Touches(center, distance * 0.3f))
        AddQuad(layer, Cell::Glow, center, toCenter * 0.3f,
            Normalize(Cross(toCenter, {0, 1, 0})) * (halo.radius * 0.22f), halo.color * (0.6f * strength));
}

void GlowBatch::AddBeam(const CullingResults& view, int32_t layer, const Beam& beam) {
    const Vector3 middle = beam.start + beam.axis / 2, end = beam.start + beam.axis;
    if (beam.axis.y >= 0 || !view.frustum.Touches(middle, Length(beam.axis))) return;
    AddQuad(layer, Cell::Panes, end + Vector3{0, 0.03f, 0}, beam.halfWidth,
        beam.axis * Vector3{1, 0, 1} * (beam.height / 2 / -beam.axis.y), beam.color * 0.3f);
    // Seen lengthwise, those of a row of windows would add up to a white glare.
    constexpr float farthest = 15;
    const float strength = Clamp01((farthest - Distance(middle, view.Eye())) / 8);
    if (strength > 0)
        AddQuad(layer, Cell::Shaft, middle, beam.axis / 2,
            Normalize(Cross(beam.axis, end - view.Eye())) * (beam.height / 3), beam.color * (0.22f * strength));
}

void GlowBatch::AddFleck(int32_t layer, Vector3 center, Vector3 along, Vector3 across, Vector3 color) {
    AddQuad(layer, Cell::Disc, center, along, across, color);
}

void GlowBatch::AddSpark(const CullingResults& view, int32_t layer, Vector3 center, Vector3 color) {
    constexpr float length = 0.35f, width = 0.05f;
    const Vector3 right = view.cameraToWorld.Column(0), up = view.cameraToWorld.Column(1);
    AddQuad(layer, Cell::Glow, center, right * length, up * width, color);
    AddQuad(layer, Cell::Glow, center, right * width, up * length, color);
}

void GlowBatch::AddShadow(int32_t layer, Vector3 position, float radius, float opacity) {
    AddQuad(layer, Cell::Disc, position + Vector3{0, 0.04f, 0}, {radius, 0, 0}, {0, 0, radius}, {}, opacity);
}

void GlowBatch::Finish(CullingResults& results) {
    for (auto& [number, layer] : _layers) {
        layer.mesh.Swap(layer.data);
        results.Add({.mesh = &layer.mesh, .material = &ModelMaterials::Get().glows, .layer = number});
    }
}

float GlowBatch::OpacityAt(Cell cell, float x, float y) {
    const auto ramp = [](float from, float to, float value) { return Clamp01((value - from) / (to - from)); };
    const float radius = std::hypot(x, y);
    if (cell == Cell::Glow) return std::pow(Clamp01(1 - radius), 2.0f);
    if (cell == Cell::Disc) return ramp(1, 0.45f, radius);
    if (cell == Cell::Shaft)
        return ramp(1, 0.4f, std::abs(y)) * ramp(1, -1, x) * ramp(-1, -0.9f, x) * (0.8f + 0.2f * std::sin(y * 11));
    const float toBar = std::abs(y * 1.5f - std::floor(y * 1.5f) - 0.5f) * 0.9f;
    return ramp(0.04f, 0.12f, std::min({std::abs(x), 1 - std::abs(x), toBar, 1 - std::abs(y)}));
}

std::unique_ptr<Texture> GlowBatch::MakeAtlas() {
    constexpr int32_t side = 96, width = side * int32_t(Cell::Count);
    const auto across = [](int32_t pixel) { return (pixel % side + 0.5f) / side * 2.1f - 1.05f; }; // with a margin
    std::vector<uint8_t> pixels(width * side);
    for (int32_t i = 0; i < width * side; i++)
        pixels[i] = OpacityAt(Cell(i % width / side), across(i), across(i / width)) * 255;
    auto atlas = std::make_unique<Texture>("Glows", width, side, TextureFormat::Alpha);
    atlas->Write(0, 0, width, side, pixels);
    return atlas;
}

} // namespace Engine
