#include "Models/ModelScene.h"

#include "Models/RoomLight.h"
#include "Models/Scenery.h"
#include "Scene/Application.h"

namespace Engine {

namespace {

constexpr StatementForm SceneHeading[] = {{"scene", 1, 0, 0, "eye turn fov"}};
constexpr StatementForm SceneForms[] = {{"room", 2}, {"actor", 2, 3, 3, "turn scale time row flash dissolve"},
    {"held", 2, 3, 3, "turn scale time"}, {"flash", 1, 5, 5}};

void AddActors(SceneObject& parent, const Statement& line) {
    for (int32_t i = 0; i < line.Number("row", 1); i++) {
        Figure& figure =
            AddActor(parent, line.names[0], line.names[1], line.Number("time", 0) + i * line.Number("time", 0, 1));
        figure.flash = line.Number("flash", 0);
        figure.dissolve = line.Number("dissolve", 0);
        Transform& transform = figure.Object().transform;
        transform.localPosition(line.Vector(0) + line.Vector("row", 0, 1) * i);
        transform.localEulerAngles(line.Vector("turn", 0));
        transform.localScale(line.Vector("scale", line.Number("scale", 1)));
    }
}

void AddFlash(SceneObject& parent, const Statement& line) {
    Light& light = parent.AddChild("Flash").AddComponent<Light>();
    const Vector3 color = Palette::Default().ColorOf(line.names[0]);
    light.Object().transform.localPosition(line.Vector(0));
    light.color = {color.x, color.y, color.z};
    light.range = line.numbers[3];
    light.intensity = line.numbers[4];
}

} // namespace

Figure& AddActor(SceneObject& parent, const String& modelName, const String& clipName, float time) {
    Figure& figure = Figure::AddTo(parent.AddChild(modelName), modelName);
    if (clipName == nullptr) return figure;
    auto& animation = figure.Object().AddComponent<Animation>();
    animation.clip = &Application::Get().GetAssets().Get<AnimationClip>("Clips/" + clipName);
    animation.Play();
    animation.time = time * animation.clip->length;
    animation.Sample();
    return figure;
}

Camera& BuildModelScene(SceneObject& root, const String& name) {
    const Block& block = BlockLibrary::Models().Get("scene", name);
    const Statement heading(block.heading, SceneHeading);
    Camera& camera = root.AddChild("Camera").AddComponent<Camera>();
    camera.Object().transform.localPosition(heading.Vector("eye", 0));
    camera.Object().transform.localEulerAngles(heading.Vector("turn", 0));
    camera.fieldOfView = heading.Number("fov", 60);
    camera.nearClipPlane = 0.05f;
    camera.farClipPlane = 200;

    for (const SourceLine& source : block.lines) {
        const Statement line(source, SceneForms);
        if (line.verb == "room") {
            RoomLight& light = Scenery::AddTo(root.AddChild("Room"), line.names[0]).Object().AddComponent<RoomLight>();
            light.palette = &Application::Get().GetAssets().Get<Palette>(line.names[1]);
            light.bakesOnStart = true;
        } else if (line.verb == "flash") {
            AddFlash(root, line);
        } else {
            AddActors(line.verb == "held" ? camera.Object() : root, line);
        }
    }
    return camera;
}

} // namespace Engine
