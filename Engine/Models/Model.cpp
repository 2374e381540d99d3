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

// Darkens creases towards blue, but not what a blend shape may bring out of them.
void BakeOcclusion(std::vector<PaintedShape>& shapes, float modelSize) {
    const Occluders occluders(shapes);
    ParallelFor(shapes.size(), 4, [&](int32_t first, int32_t end) {
        for (PaintedShape& painted : std::span(shapes).subspan(first, end - first))
            for (size_t i = 0; !painted.paint.glows && painted.piece->blends.empty() && i < painted.colors.size();
                i++) {
                const Vector3 normal = painted.shape.normals[i],
                              from = painted.shape.points[i] + normal * (modelSize * 0.004f);
                const float openness = occluders.Openness(from, normal, modelSize * 0.1f, Occluders::Faces::Front);
                painted.colors[i] = painted.colors[i] * Blend({0.5f, 0.48f, 0.62f}, {1, 1, 1}, openness);
            }
    });
}

// How far a blend shape moves each point of a piece.
struct Moves {
    std::string blendShape;
    std::vector<Vector3> offsets;
};

std::vector<Moves> FindMoves(const PaintedShape& painted) {
    std::vector<Moves> found;
    for (const ModelData::Blend& blend : painted.piece->blends) {
        Moves& moves = found.emplace_back(Moves{std::string(blend.name.View()), {}});
        const Shape target = MakeShape(*blend.line, {}).Transformed(blend.place);
        for (size_t i = 0; i < target.points.size(); i++)
            moves.offsets.push_back(target.points[i] - painted.shape.points[i]);
    }
    return found;
}

void AddMoves(MeshSkin& skin, size_t vertex, const std::vector<Moves>& blends, size_t point) {
    for (const Moves& moves : blends) {
        std::vector<Vector3>& offsets = skin.blendShapes[moves.blendShape];
        offsets.resize(vertex + 1);
        offsets[vertex] = moves.offsets[point];
    }
}

void SetBlendShapes(Mesh& mesh, const ModelData& model, MeshSkin skin) {
    for (const String& name : model.blendShapes)
        skin.blendShapes[std::string(name.View())].resize(mesh.Data().vertices.size());
    mesh.Skin(std::move(skin));
}

std::unique_ptr<Model::Meshes> BuildMeshes(const Model& model, int32_t detail, const Palette& palette) {
    std::vector<PaintedShape> shapes;
    AddPaintedShapes(shapes, model.data, {}, palette, {detail});
    BakeOcclusion(shapes, Length(model.data.bounds.size()));

    MeshData body, ink;
    MeshSkin bodySkin, inkSkin;
    for (const PaintedShape& painted : shapes) {
        const std::vector<Moves> blends = detail == 0 ? FindMoves(painted) : std::vector<Moves>();
        const auto finishAt = [&](Vector3 point) {
            return Vector2{painted.paint.gloss, float(model.data.BoneAt(*painted.piece, point))};
        };
        AppendShape(body, painted.shape, [&](uint32_t i) {
            const Vector3 point = painted.shape.points[i];
            AddMoves(bodySkin, body.vertices.size(), blends, i);
            return Vertex{point, finishAt(point), ToVertexColor(painted.colors[i], painted.paint.glows),
                painted.shape.normals[i]};
        });
        if (!painted.hasInk) continue;
        const Shape hull = painted.shape.Welded();
        AppendShape(ink, hull, [&](uint32_t i) {
            if (!blends.empty()) {
                const auto same = std::ranges::min_element(
                    painted.shape.points, {}, [&](Vector3 point) { return Distance(point, hull.points[i]); });
                AddMoves(inkSkin, ink.vertices.size(), blends, same - painted.shape.points.begin());
            }
            return Vertex{hull.points[i], finishAt(hull.points[i]), {}, hull.normals[i]};
        });
    }
    std::unique_ptr<Model::Meshes> meshes(new Model::Meshes{Mesh(model.name), Mesh(model.name + " ink"), {}});
    meshes->boxes.resize(std::max<size_t>(model.data.bones.size(), 1), Aabb::Empty());
    for (const Vertex& vertex : body.vertices) meshes->boxes.at(size_t(vertex.uv.y)).Add(vertex.position);
    meshes->body.Swap(body);
    meshes->ink.Swap(ink);
    if (detail == 0 && !model.data.blendShapes.empty()) {
        SetBlendShapes(meshes->body, model.data, std::move(bodySkin));
        SetBlendShapes(meshes->ink, model.data, std::move(inkSkin));
    }
    return meshes;
}

ModelData ReadModel(const String& path) {
    const BlockLibrary& library = BlockLibrary::Models();
    const List<String> names = path.Split("+");
    return ModelData::Read(library, library.Get("model", names[0]), std::span(names).subspan(1));
}

} // namespace

Model::Model(const String& name) : name(name), data(ReadModel(name)) {}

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
