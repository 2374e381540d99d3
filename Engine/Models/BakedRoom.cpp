#include "Models/BakedRoom.h"

#include "Models/Occluders.h"
#include "Tasks/Workers.h"
#include "Types/Numbers.h"

namespace Engine {

using namespace Modelling;

namespace {

constexpr float Gamma = 2.2f, ChunkSide = 10;

Vector3 Raised(Vector3 color, float exponent) {
    return {std::pow(color.x, exponent), std::pow(color.y, exponent), std::pow(color.z, exponent)};
}

// The part of a lamp's light that reaches a surface without shadows. Some wraps around to the far side.
float Falloff(const BakedRoom::Lamp& lamp, Vector3 point, Vector3 normal) {
    const Vector3 toLamp = lamp.position - point;
    if (Dot(toLamp, toLamp) >= lamp.range * lamp.range) return 0;
    const float distance = std::max(Length(toLamp), 1e-3f), fade = 1 - distance / lamp.range;
    return fade * fade * Clamp01(Dot(normal, toLamp) / distance * 0.8f + 0.2f);
}

std::vector<PaintedShape> ShapesOf(
    std::span<const BakedRoom::Source> sources, const Palette& palette, Tessellation tessellation) {
    std::vector<PaintedShape> shapes;
    for (const auto& [model, place, fillsAir] : sources) AddPaintedShapes(shapes, *model, place, palette, tessellation);
    return shapes;
}

class Baker {
public:
    Baker(std::span<const BakedRoom::Source> sources, const Palette& palette, std::span<const BakedRoom::Lamp> lamps,
        float ambientScale)
        : _occluders(ShapesOf(sources, palette, {})), _lamps(lamps),
          _sky(BakedRoom::ToLinear(palette.ColorOf("ambient")) * ambientScale),
          _bounce(BakedRoom::ToLinear(palette.ColorOf("bounce")) * ambientScale) {}

    MeshData Bake(PaintedShape& painted) const {
        RemoveCoveredFaces(painted.shape);
        const Shape& shape = painted.shape;
        const Vector3 center = shape.Bounds().center();
        MeshData mesh;
        AppendShape(mesh, shape, [&](uint32_t i) {
            const Vector3 point = shape.points[i], normal = shape.normals[i];
            // Sampled a little off the surface and its edges, where a neighbour would cover it.
            const Vector3 sample = point + Normalize(center - point) * 0.03f + normal * 0.05f;
            const Vector3 color =
                painted.colors[i] * (painted.paint.glows ? Vector3{1, 1, 1} : LightAt(sample, normal));
            const bool isLevel = std::abs(normal.y) > 0.7f;
            const Vector2 uv = {isLevel || std::abs(normal.z) > 0.7f ? point.x : point.z, isLevel ? point.z : point.y};
            return Vertex{point, uv / painted.paint.patternSize, ToVertexColor(color / 2, painted.paint.glows), normal};
        });
        return mesh;
    }

private:
    // Returns whether a face lies against a floor, a wall or another prop, at its centre and all along its edges.
    bool IsCovered(const std::array<Vector3, 3>& corners) const {
        constexpr int32_t samplesPerEdge = 12;
        const auto& [a, b, c] = corners;
        const Vector3 center = (a + b + c) / 3, normal = Normalize(Cross(b - a, c - a));
        // It looks from within the shape, whose own back must not cover the face: the thinnest slabs have 1 cm.
        const auto isCoveredAt = [&](Vector3 point) {
            return _occluders.Hits(
                Blend(point, center, 0.01f) - normal * 0.005f, normal, 0.035f, Occluders::Faces::Front);
        };
        for (int32_t i = 0; i < 3 * samplesPerEdge; i++)
            if (!isCoveredAt(Blend(corners[i % 3], corners[(i + 1) % 3], float(i / 3) / samplesPerEdge))) return false;
        return isCoveredAt(center);
    }

    void RemoveCoveredFaces(Shape& shape) const {
        std::vector<uint32_t> kept;
        for (auto face = shape.indices.begin(); face != shape.indices.end(); face += 3)
            if (!IsCovered({shape.points[face[0]], shape.points[face[1]], shape.points[face[2]]}))
                kept.insert(kept.end(), face, face + 3);
        shape.indices = std::move(kept);
    }

    Vector3 LampLightAt(Vector3 point, Vector3 normal) const {
        constexpr Vector3 spreads[] = {{1, 1, 1}, {1, -1, -1}, {-1, 1, -1}, {-1, -1, 1}}; // they soften the shadows
        constexpr float lampRadius = 0.2f, fittingRadius = 0.45f;
        Vector3 sum;
        for (const BakedRoom::Lamp& lamp : _lamps) {
            const float falloff = Falloff(lamp, point, normal);
            if (falloff < 0.002f) continue;
            const Vector3 toLamp = lamp.position - point;
            float seen = 0;
            for (const Vector3 spread : spreads) {
                const Vector3 direction = Normalize(toLamp + spread * lampRadius);
                seen += _occluders.Hits(point, direction, Length(toLamp) - fittingRadius, Occluders::Faces::Both)
                            ? 0.02f
                            : 0.25f;
            }
            sum += lamp.color * (falloff * seen);
        }
        return sum;
    }

    // In gamma space.
    Vector3 LightAt(Vector3 point, Vector3 normal) const {
        const float openness = _occluders.Openness(point, normal, 1.3f, Occluders::Faces::Both);
        const Vector3 light = Blend(_bounce, _sky, normal.y * 0.5f + 0.5f) * (0.15f + 0.85f * openness * openness) +
                              LampLightAt(point, normal) * (0.4f + 0.6f * openness);
        // The brightest channel is compressed and the others follow it, so that no hue burns out.
        return Raised(light * (1.6f / (1 + 0.6f * std::max({light.x, light.y, light.z}))), 1 / Gamma);
    }

    const Occluders _occluders;
    const std::span<const BakedRoom::Lamp> _lamps;
    const Vector3 _sky, _bounce;
};

using ChunkMap = std::map<std::array<int32_t, 3>, BakedRoom::Chunk>; // by pattern and square

void BakeIntoChunks(
    const Baker& baker, std::vector<PaintedShape> shapes, ChunkMap& chunks, MeshData BakedRoom::Chunk::* detail) {
    std::vector<MeshData> meshes(shapes.size());
    ParallelFor(shapes.size(), 1, [&](int32_t first, int32_t end) {
        for (int32_t i = first; i < end; i++) meshes[i] = baker.Bake(shapes[i]);
    });
    for (size_t i = 0; i < shapes.size(); i++) {
        if (meshes[i].indices.empty()) continue;
        const Aabb bounds = shapes[i].shape.Bounds();
        const int32_t pattern = shapes[i].paint.pattern;
        // The odd offset keeps borders away from the round numbers on which shapes stand.
        const auto square = [](float coordinate) {
            return ToIntegerLimited<int32_t>(std::floor((coordinate + 1.37f) / ChunkSide));
        };
        BakedRoom::Chunk& chunk = chunks[{pattern, square(bounds.center().x), square(bounds.center().z)}];
        chunk.pattern = pattern;
        chunk.bounds.Add(bounds);
        MeshData& merged = chunk.*detail;
        for (const uint32_t index : meshes[i].indices) merged.indices.push_back(merged.vertices.size() + index);
        merged.vertices.insert(merged.vertices.end(), meshes[i].vertices.begin(), meshes[i].vertices.end());
    }
}

} // namespace

Vector3 BakedRoom::ToLinear(Vector3 color) { return Raised(color, Gamma); }

BakedRoom BakedRoom::Bake(
    std::span<const Source> sources, const Palette& palette, float ambientScale, float lampScale) {
    BakedRoom room;
    for (const auto& [model, place, fillsAir] : sources) {
        for (const ModelData::Piece& piece : model->lights) {
            const float height = piece.place.Column(3).y;
            const bool isOnFloor = height > 0 && height < 1;
            room.lamps.push_back({place.TransformPoint(piece.place.Column(3)),
                ToLinear(palette.ColorOf(piece.lowerPaint)) * piece.line->numbers[4] * lampScale,
                piece.line->numbers[3], isOnFloor ? place.TransformDirection({0, 0, -1}) : Vector3{0, -1, 0}});
        }
        for (const ModelData::Piece& piece : model->halos) room.halos.push_back(Halo::Of(piece, place, palette));
        for (const ModelData::Piece& piece : model->crystals) room.crystals.push_back(Halo::Of(piece, place, palette));
        for (const ModelData::Piece& piece : model->beams)
            room.beams.emplace_back(Beam::Of(piece, place, palette)).fillsAir = fillsAir;
    }
    const Baker baker(sources, palette, room.lamps, ambientScale);
    ChunkMap chunks;
    BakeIntoChunks(baker, ShapesOf(sources, palette, {0, 1}), chunks, &Chunk::near);
    BakeIntoChunks(baker, ShapesOf(sources, palette, {2, 2.5f}), chunks, &Chunk::far);
    for (auto& [key, chunk] : chunks) room.chunks.push_back(std::move(chunk));
    return room;
}

Vector3 BakedRoom::UnshadowedLightAt(Vector3 point, Vector3 normal) const {
    Vector3 sum;
    for (const Lamp& lamp : lamps) sum += lamp.color * Falloff(lamp, point, normal);
    return sum;
}

} // namespace Engine
