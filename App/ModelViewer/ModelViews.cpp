#include "ModelViewer/ModelViews.h"

#include "Models/ModelScene.h"
#include "Models/RoomLight.h"
#include "Models/Scenery.h"
#include "Render/RenderQuality.h"
#include "Scene/Instantiate.h"

namespace Roomfall {

namespace {

template<class T> T& AssetAt(const String& path) { return Application::Get().GetAssets().Get<T>(path); }

void PrintFigures(const Model& model, const Palette& palette) {
    const Vector3 size = model.data.bounds.size();
    printf("%s: %.2f x %.2f x %.2f m; triangles + ink:", model.name.CString(), size.x, size.y, size.z);
    for (int32_t detail = 0; detail < Modelling::DetailCount; detail++) {
        const Model::Meshes& meshes = model.GetMeshes(detail, palette);
        printf(" %zu+%zu", meshes.body.Data().indices.size() / 3, meshes.ink.Data().indices.size() / 3);
    }
    puts("");
}

// Returns the bounds of a figure as it is posed.
Aabb PosedBounds(const Figure& figure) {
    Aabb bounds = Aabb::Empty();
    for (const Vertex& vertex : figure.model->GetMeshes(0, *figure.palette).body.Data().vertices)
        bounds.Add(figure.BoneToWorld(vertex.uv.y).TransformPoint(vertex.position));
    return bounds;
}

// Places the figures in rows of equal cells, and returns the bounds of all.
Aabb ArrangeInRows(const std::vector<Figure*>& figures, int32_t columns) {
    Aabb cell = Aabb::Empty(), all = Aabb::Empty();
    for (const Figure* figure : figures) cell.Add(PosedBounds(*figure));
    for (int32_t i = 0; const Figure* figure : figures) {
        figure->Object().transform.localPosition(
            cell.size() * Vector3{float(i % columns), -float(i / columns)} * 1.04f);
        all.Add(PosedBounds(*figure));
        i++;
    }
    return all;
}

Aabb AddFigures(SceneObject& root, const ModelViewOptions& options, const Palette& palette) {
    std::vector<Figure*> figures;
    const auto add = [&](const String& model, const String& clip, float time, float turn) {
        Figure& figure = *figures.emplace_back(&AddActor(root, model, clip, time));
        figure.palette = const_cast<Palette*>(&palette);
        if (!options.eye) figure.Object().transform.localEulerAngles({0, 180 - turn, 0});
    };
    for (const String& model : options.models) PrintFigures(AssetAt<Model>(model), palette);
    for (const String& clip : options.clips) {
        const int32_t steps = std::max(options.frames - !AssetAt<AnimationClip>("Clips/" + clip).loops, 1);
        for (int32_t i = 0; i < options.frames; i++)
            add(options.models[0], clip, float(i) / steps, options.turn.value_or(65));
    }
    if (!figures.empty()) return ArrangeInRows(figures, options.frames);

    if (options.models.Count() == 1 && !options.turn && !options.eye)
        for (const float turn : {0, 35, 90, 160}) add(options.models[0], nullptr, 0, turn);
    else
        for (const String& model : options.models) add(model, nullptr, 0, options.turn.value_or(25));
    const Vector3 size = figures[0]->model->data.bounds.size();
    const float wideness = std::max(size.x, size.z) / std::max(size.y, 0.01f);
    const int32_t rows = std::max<int32_t>(std::lround(std::sqrt(figures.size() * wideness / 1.8f)), 1);
    return ArrangeInRows(figures, (figures.size() + rows - 1) / rows);
}

Aabb AddRoom(SceneObject& root, const ModelViewOptions& options, Palette& palette) {
    SceneObject& room = root.AddChild("Room");
    Aabb all = Aabb::Empty();
    for (const String& name : options.models) {
        const Scenery& scenery = Scenery::AddTo(room.AddChild(name), name);
        const Aabb& bounds = scenery.model->data.bounds;
        const Vector3 offset = {all.IsEmpty() ? 0 : all.max.x - bounds.min.x + 0.3f};
        scenery.Object().transform.localPosition(offset);
        all.Add(Aabb{bounds.min + offset, bounds.max + offset});
    }
    RoomLight& light = room.AddComponent<RoomLight>();
    light.palette = &palette;
    if (!options.eye) light.densestFog = 0;
    light.BakeNow();
    return all;
}

void FitCamera(Camera& camera, const Aabb& bounds, Vector3 angles) {
    constexpr float slope = 0.1f; // of the picture's upper edge: a long lens
    const Quaternion rotation = Quaternion::Euler(angles);
    float distance = 0;
    for (int32_t i = 0; i < 8; i++) {
        const Vector3 seen = rotation.Inverse() * (bounds.Corner(i) - bounds.center());
        distance =
            std::max(distance, std::max(std::abs(seen.x) / camera.Aspect(), std::abs(seen.y)) * 1.04f / slope - seen.z);
    }
    camera.fieldOfView = std::atan(slope) * float(360 / M_PI);
    camera.nearClipPlane = distance / 4;
    camera.farClipPlane = distance * 4 + 1;
    camera.Object().transform.localRotation(rotation);
    camera.Object().transform.localPosition(bounds.center() - rotation * Vector3{0, 0, distance});
}

} // namespace

void BuildModelView(SceneObject& root, const ModelViewOptions& options) {
    QualityLevels::SetLevel(options.quality);
    if (options.extra != nullptr) Instantiate(Application::Get().GetTemplates().Get(options.extra), &root);
    Camera& camera =
        options.isScene ? BuildModelScene(root, options.models[0]) : root.AddChild("Camera").AddComponent<Camera>();
    if (!options.isScene) {
        constexpr int32_t all = 1000;
        RenderQuality& quality = RenderQuality::Current();
        quality.nearFigures = options.detail < 1 ? all : 0;
        quality.middleFigures = options.detail < 2 ? all : 0;
        quality.inkedFigures = all;
        if (!options.eye) quality.nearSceneryDistance = options.detail < 1 ? 1e6f : 0;

        Palette& palette = AssetAt<Palette>(options.palette);
        const Aabb bounds = options.isRoom ? AddRoom(root, options, palette) : AddFigures(root, options, palette);
        const Vector3 fog = palette.ColorOf("fog");
        camera.backgroundColor = {fog.x, fog.y, fog.z};
        FitCamera(camera, bounds, options.isRoom ? Vector3{20, options.turn.value_or(20)} : Vector3{6});
    }
    if (!options.eye) return;
    camera.Object().transform.localPosition(*options.eye);
    camera.Object().transform.localEulerAngles(options.look);
    camera.fieldOfView = options.fieldOfView;
    camera.nearClipPlane = 0.03f;
    camera.farClipPlane = 200;
}

} // namespace Roomfall
