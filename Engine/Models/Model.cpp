#include "Models/Model.h"

#include "Models/Occluders.h"
#include "Scene/Assets.h"
#include "Tasks/Workers.h"
#include "Types/Describe.h"

namespace Engine {

using namespace Modelling;

DESCRIBE(Model)
static const AssetKind modelKind{Tag<Model>()};

namespace {

ModelData ReadStandIn() {
    static const BlockLibrary empty;
    static const Block block{{}, SplitLines("Missing", R"(
        limb #FF00FF  -.3 1.3 0 .1  -.1 1.6 0 .1  .3 1.45 0 .1  0 1 0 .1  0 .7 0 .1 glow
        ball #FF00FF  0 .3 0  .25 .25 .25 glow)")};
    return ModelData::Read(empty, block);
}

// Darkens creases towards blue.
void BakeOcclusion(std::vector<PaintedShape>& shapes, float modelSize) {
    const Occluders occluders(shapes);
    ParallelFor(shapes.size(), 4, [&](int32_t first, int32_t end) {
        for (PaintedShape& painted : std::span(shapes).subspan(first, end - first))
            for (size_t i = 0; !painted.paint.glows && i < painted.colors.size(); i++) {
                const Vector3 normal = painted.shape.normals[i],
                              from = painted.shape.points[i] + normal * (modelSize * 0.004f);
                const float openness = occluders.Openness(from, normal, modelSize * 0.1f, Occluders::Faces::Front);
                painted.colors[i] = painted.colors[i] * Blend({0.5f, 0.48f, 0.62f}, {1, 1, 1}, openness);
            }
    });
}

std::unique_ptr<Model::Meshes> BuildMeshes(const Model& model, int32_t detail, const Palette& palette) {
    std::vector<PaintedShape> shapes;
    AddPaintedShapes(shapes, model.data, {}, palette, {detail});
    BakeOcclusion(shapes, Length(model.data.bounds.size()));

    MeshData body, ink;
    for (const PaintedShape& painted : shapes) {
        const auto finishAt = [&](Vector3 point) {
            return Vector2{painted.paint.gloss, float(model.data.BoneAt(*painted.piece, point))};
        };
        AppendShape(body, painted.shape, [&](uint32_t i) {
            const Vector3 point = painted.shape.points[i];
            return Vertex{point, finishAt(point), ToVertexColor(painted.colors[i], painted.paint.glows),
                painted.shape.normals[i]};
        });
        if (!painted.hasInk) continue;
        const Shape hull = painted.shape.Welded();
        AppendShape(ink, hull,
            [&](uint32_t i) { return Vertex{hull.points[i], finishAt(hull.points[i]), {}, hull.normals[i]}; });
    }
    std::unique_ptr<Model::Meshes> meshes(new Model::Meshes{Mesh(model.name), Mesh(model.name + " ink")});
    meshes->body.Swap(body);
    meshes->ink.Swap(ink);
    return meshes;
}

} // namespace

Model::Model(const String& name)
    : name(name), data(ModelData::Read(BlockLibrary::Models(), BlockLibrary::Models().Get("model", name))) {}

Model::Model() : name("Missing"), data(ReadStandIn()) {}

bool Model::LooksSame(const Palette& a, const Palette& b) const {
    return std::ranges::all_of(data.shapes, [&](const ModelData::Piece& piece) {
        return a.ColorOf(piece.lowerPaint) == b.ColorOf(piece.lowerPaint) &&
               a.ColorOf(piece.upperPaint) == b.ColorOf(piece.upperPaint);
    });
}

Model::Meshes& Model::GetMeshes(int32_t detail, const Palette& palette) const {
    if (!_meshes.Contains(&palette)) {
        std::shared_ptr<Details> details; // most models name no colour of a region, and share their meshes
        for (const auto& [other, built] : _meshes)
            if (LooksSame(*other, palette)) details = built;
        _meshes.Add(&palette, details ? details : std::make_shared<Details>());
    }
    std::unique_ptr<Meshes>& meshes = _meshes.Get(&palette)->at(detail);
    if (!meshes) meshes = BuildMeshes(*this, detail, palette);
    return *meshes;
}

} // namespace Engine
