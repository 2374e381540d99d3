#include "Models/Figure.h"

#include "Models/GlowBatch.h"
#include "Models/ModelMaterials.h"
#include "Models/ModelObjects.h"
#include "Models/RoomLight.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Figure, BASE(Renderer) FIELDS(model, palette, material, solidLayer, hasInk, inkColor, drawnLayer, outlineColor,
                     hasShadow) FIELDS(blendShapeWeights, flash, flashColor, tint, dissolve, dissolveColor, objects))

// Ranks the visible figures by their size on screen, which decides their detail.
class Figure::Batch final : public RenderBatch {
public:
    struct Entry {
        Figure* figure;
        Vector3 center;
        float smallness; // distance by radius
        bool isLarge;    // it hides much of the room, which is drawn after it
    };
    std::vector<Entry> entries;

    void Finish(CullingResults& results) override {
        const RenderQuality& quality = RenderQuality::Current();
        std::ranges::stable_sort(entries, {}, &Entry::smallness);
        for (int32_t rank = 0; const auto& [figure, center, smallness, isLarge] : entries) {
            const int32_t detail = (rank >= quality.nearFigures) + (rank >= quality.middleFigures);
            figure->AddItems(results, detail,
                figure->hasInk && (rank < quality.inkedFigures || figure->drawnLayer >= 0), center, isLarge);
            figure->AddGlows(results, center);
            rank += smallness > 1.5f; // hands and weapons, which the camera nearly touches, don't count
        }
    }
};

Figure& Figure::AddTo(SceneObject& object, const String& modelName) {
    Figure& figure = object.AddComponent<Figure>();
    figure.model = &Application::Get().GetAssets().Get<Model>(modelName);
    figure.BuildChildren();
    return figure;
}

void Figure::Awake() {
    if (objects.IsEmpty()) BuildChildren();
}

void Figure::BuildChildren() {
    if (model) Modelling::BuildModelObjects(Object(), model->data, true, solidLayer, objects);
}

void Figure::Wear(const String& look) {
    model = &Application::Get().GetAssets().Get<Model>(model->name.Split("+")[0] + "+" + look);
}

SceneObject* Figure::Find(std::string_view name) const {
    for (const Handle<SceneObject>& object : objects)
        if (object && object->name == name) return object.Get();
    return nullptr;
}

Matrix Figure::BoneToWorld(int32_t bone) const {
    const SceneObject* object = bone < objects.Count() ? objects[bone].Get() : nullptr;
    if (!object) return Object().transform.LocalToWorld();
    Matrix matrix = object->transform.LocalToWorld();
    const bool isHidden = !object->IsActive() && Object().IsActive();
    if (isHidden) std::fill_n(matrix.values.begin(), 12, 0.0f);
    const Vector3 origin = matrix.TransformPoint(-model->data.bones[bone].position);
    std::ranges::copy(std::array{origin.x, origin.y, origin.z}, &matrix.At(0, 3));
    return matrix;
}

const Palette& Figure::PaletteInUse() const {
    if (palette) return *palette;
    const RoomLight* room = RoomLight::Current();
    return room ? room->PaletteInUse() : Palette::Default();
}

void Figure::Submit(CullingResults& results) {
    constexpr float reachOfLimbs = 1.4f; // beyond the bounds of the rest pose
    if (!model || dissolve >= 1) return;
    const ModelData& data = model->data;
    // The first bone after the root carries the body, also when a ragdoll has left its object behind.
    const Vector3 center = BoneToWorld(data.bones.size() > 1).TransformPoint(data.bounds.center());
    const float radius = Length(Object().transform.LocalToWorld().TransformDirection(data.bounds.extents()));
    if (!(radius > 0) || !results.frustum.Touches(center, radius * reachOfLimbs + 0.3f)) return;
    if (results.options.hasOnlyCasters)
        AddCaster(results, center, radius * reachOfLimbs);
    else
        // By a place that does not move as it breathes: in a quiet scene, another order would be another picture.
        results.Batch<Batch>().entries.push_back({this, center, Distance(center, results.Eye()) / radius,
            Distance(Object().transform.position(), results.Eye()) < 4.5f * radius});
}

int32_t Figure::Layer() const { return drawnLayer < 0 ? Object().layer() : drawnLayer; }

void Figure::SetShape() {
    static const String bonesName = "bones", dissolveName = "dissolve";
    std::vector<Matrix> bones(model->data.bones.size());
    for (size_t i = 0; i < bones.size(); i++) bones[i] = BoneToWorld(i);
    values.Set(bonesName, std::move(bones));
    values.Set(dissolveName, Vector4{dissolveColor.r, dissolveColor.g, dissolveColor.b, dissolve});
}

bool Figure::SetBlendShapes(const Mesh& mesh) {
    static const String weightsName = "blendShapeWeights";
    std::array<float, ModelData::MostBlendShapes> weights{};
    size_t shape = 0;
    for (const auto& [name, offsets] : mesh.Skin().blendShapes) {
        const float* percent = blendShapeWeights.Find(std::string_view(name));
        weights[shape++] = percent ? *percent / 100 : 0;
    }
    if (std::ranges::count(weights, 0) == std::ssize(weights)) return false;
    values.Set(weightsName, Vector4{weights[0], weights[1], weights[2], weights[3]});
    return true;
}

void Figure::SetShaderValues(Vector3 center, bool isHeld) {
    static const String keyName = "keyLight", flashName = "flash", tintName = "tint", inkName = "inkWidth",
                        inkColorName = "inkColor", outlineColorName = "outlineColor";
    const RoomLight* room = RoomLight::Current();
    const Vector3 key = room ? room->KeyLightAt(center) : Vector3{1.12f, 1.07f, 1};
    values.Set(keyName, Vector4{key.x, key.y, key.z, room ? 1.0f : 0.0f});
    values.Set(flashName, Vector4{flashColor.r, flashColor.g, flashColor.b, flash});
    values.Set(tintName, Vector4{tint.r, tint.g, tint.b, tint.a});
    values.Set(inkColorName, Vector4{inkColor.r, inkColor.g, inkColor.b, 1});
    values.Set(outlineColorName, Vector4{outlineColor.r, outlineColor.g, outlineColor.b, 1});
    values.Set(inkName, isHeld ? 0.0075f : 0.0052f);
}

Material& Figure::MaterialInUse() const {
    ModelMaterials& shared = ModelMaterials::Get();
    return material ? *material : dissolve > 0 ? shared.dissolvingFigure : shared.figure;
}

void Figure::AddCaster(CullingResults& results, Vector3 center, float radius) {
    constexpr int32_t detail = 1; // the edges of shadows are soft
    SetShape();
    results.Add({.mesh = &model->GetMeshes(detail, PaletteInUse()).body,
        .material = &MaterialInUse(),
        .values = &values,
        .layer = Layer(),
        .center = center,
        .radius = radius});
}

// Much of what Submit lets pass is just outside of the view, as the limbs might have reached into it.
bool Figure::IsInView(const CullingResults& results, const Model::Meshes& meshes) const {
    const auto& bones = std::get<std::vector<Matrix>>(*values.Find("bones"));
    Aabb box = Aabb::Empty();
    for (size_t i = 0; i < bones.size(); i++)
        for (int32_t corner = 0; corner < 8 && !meshes.boxes[i].IsEmpty(); corner++)
            box.Add(bones[i].TransformPoint(meshes.boxes[i].Corner(corner)));
    const float ink = 0.02f * Distance(box.center(), results.Eye());
    return results.frustum.Touches(box.Expanded(ink));
}

void Figure::AddItems(CullingResults& results, int32_t detail, bool isInked, Vector3 center, bool isFirst) {
    const float distance = results.DistanceTo(center);
    Model::Meshes& meshes = model->GetMeshes(detail, PaletteInUse());
    SetShape();
    // Outside of the view, a figure can still throw a shadow into it. What the hero holds has a projection of its own.
    const bool canBeLeftOut = !material && blendShapeWeights.IsEmpty() && !RenderQuality::Current().hasShadowMap &&
                              Distance(center, results.Eye()) > 1.2f;
    if (canBeLeftOut && !IsInView(results, meshes)) return;
    SetShaderValues(center, distance < 1);
    ModelMaterials& shared = ModelMaterials::Get();
    const bool isPlain = &MaterialInUse() == &shared.figure, isBlended = isPlain && SetBlendShapes(meshes.body);
    Material* body = isBlended ? &shared.blendedFigure : &MaterialInUse();
    Material* ink = isBlended ? &shared.blendedInk : &shared.ink;
    results.Add({.mesh = &meshes.body,
        .material = body,
        .values = &values,
        .layer = Layer(),
        .sortingOrder = sortingOrder,
        .distance = distance,
        .isFirst = isFirst});
    if (isInked && isPlain) results.Add({&meshes.ink, ink, {}, 0, &values, Layer(), sortingOrder, distance});
}

void Figure::AddGlows(CullingResults& results, Vector3 center) const {
    const ModelData& data = model->data;
    GlowBatch& glows = results.Batch<GlowBatch>();
    const float presence = 1 - std::max(dissolve, 0.0f);
    for (const ModelData::Piece& piece : data.halos) {
        Halo halo = Halo::Of(piece, BoneToWorld(piece.bone), PaletteInUse());
        halo.color *= presence;
        glows.AddHalo(results, Object().layer(), halo);
    }
    if (!hasShadow || data.bones.size() < 2 || Distance(center, results.Eye()) < 1) return;

    const Transform& transform = Object().transform;
    const RoomLight* room = RoomLight::Current();
    const float floor = (room ? room->FloorBelow(center) : std::nullopt).value_or(transform.position().y);
    const float radius = Length(transform.LocalToWorld().Column(0)) * data.bounds.size().x * 0.4f + 0.25f;
    const float height = std::max(transform.position().y - floor, 0.0f);
    const float darkness = results.options.hasRoomLights ? 0.45f : 0.55f; // the lamps add shadows of their own
    glows.AddShadow(Object().layer(), {center.x, floor, center.z}, radius, darkness * presence / (1 + height * 0.3f));
}

} // namespace Engine
