#include "Rooms/Level/RoomTheme.h"

#include "Core/GameplayGeometry.h"
#include "Core/Views/LevelVisibility.h"
#include "Models/Scenery.h"
#include "Rooms/Level/JumpPoints.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"
#include "Text/Format.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

using GodRays::Runtime::Presentation::GodRay;
using GodRays::Runtime::Presentation::GodRayLight;

DESCRIBE(RoomWeather,
    FIELDS(props, fogStart, fogDepth, densestFog, fogColor, ambientScale, lampScale, hasCityLight, grading))
DESCRIBE(RoomTheme, BASE(Component) FIELDS(palette, reverb, stepSFX, props, weathers))

namespace {

uint32_t HashOfPlace(const SceneObject& mark) {
    const Vector3 position = mark.transform.position();
    return HashBytes(
        Format("{0} {1} {2}", mark.Parent()->name, std::round(position.x * 7), std::round(position.z * 7)));
}

// Where the moon does not shine, a window lets no shaft of light in.
void AddGodRay(Scenery& window) {
    const std::vector<ModelData::Piece>& beams = window.model->data.beams;
    if (beams.empty()) return;
    SceneObject& object = window.Object().AddChild("GodRay");
    object.transform.localRotation(
        Quaternion::LookRotation(beams[0].place.TransformDirection(beams[0].line->Vector(5))));
    window.windowLight = &object.AddChild("Shaft");
    object.AddComponent<GodRay>().godRayObjects.Add(window.windowLight);
}

} // namespace

void RoomTheme::AddGodRayLight(SceneObject& root) {
    const std::vector<GodRay*> rays = root.GetComponentsInChildren<GodRay>();
    const auto directionOf = [](const GodRay* ray) { return ForwardOf(ray->Object().transform); };
    const auto countAlong = [&](const GodRay* ray) {
        return std::ranges::count_if(
            rays, [&](const GodRay* other) { return Dot(directionOf(ray), directionOf(other)) > 0.9f; });
    };
    const auto most = std::ranges::max_element(rays, {}, countAlong);
    if (most == rays.end()) return;
    SceneObject& light = root.AddChild("GodRayLight");
    light.transform.rotation((*most)->Object().transform.rotation());
    light.AddComponent<GodRayLight>();
}

void RoomTheme::Furnish(SceneObject& root, EnvironmentMode mode) const {
    for (const Scenery* scenery : root.GetComponentsInChildren<Scenery>())
        for (const Handle<SceneObject>& mark : scenery->objects)
            if (mark->Components().empty()) FillMark(*mark, mode);
}

void RoomTheme::FillMark(SceneObject& mark, EnvironmentMode mode) const {
    const List<String> parts = mark.name.Split(".");
    const String& kind = parts[0];
    if (kind == "spawn") {
        auto point = std::make_unique<SpawnPoint>();
        if (parts.Count() > 1) point->_tags = parts[1];
        mark.AddComponent(std::move(point));
    } else if (kind == "jumpFrom" || kind == "jumpTo") {
        mark.AddComponent<JumpPoint>().isEnd = kind == "jumpTo";
    } else if (kind == "weapon") {
        auto point = std::make_unique<WeaponSpawnPoint>();
        if (parts.Count() > 1 && parts[1] == "subscribers") {
            point->_type = DropItemTakeType::Subscription;
            point->_order = 1; // after those for everybody
        }
        mark.AddComponent(std::move(point));
    } else {
        const List<Handle<Model>>* choices = GetWeather(mode).props.Find(kind);
        if (!choices) choices = props.Find(kind);
        if (!choices || choices->IsEmpty())
            throw Exception("The room theme " + palette + " has no props for the mark " + kind);
        const Model& model = *(*choices)[static_cast<int32_t>(HashOfPlace(mark) % choices->Count())];
        Scenery& scenery = Scenery::AddTo(mark, model.name, Common::LayerConsts::MoveShootColliderLayer);
        if (!GetWeather(mode).hasCityLight) AddGodRay(scenery);
        Furnish(mark, mode);
    }
}

Async<> RoomTheme::Light(SceneObject& root, EnvironmentMode mode) const {
    const RoomWeather& weather = GetWeather(mode);
    auto& light = root.AddComponent<RoomLight>();
    light.fogStart = weather.fogStart;
    light.fogDepth = weather.fogDepth;
    light.densestFog = weather.densestFog;
    light.fogColor = weather.fogColor;
    light.ambientScale = weather.ambientScale;
    light.lampScale = weather.lampScale;
    light.grading = weather.grading;
    return BakeRoom(root, palette);
}

void RoomTheme::AddReverb(SceneObject& root, Vector2Int size) const {
    constexpr float tile = 10, height = 7.5f; // in metres
    const float floor = size.x * size.y * tile * tile, walls = 2 * (size.x + size.y) * tile * height;
    // The curtains and pictures of near walls swallow much of it.
    const float openness = 0.35f + 0.65f * std::min({size.x, size.y, 3}) / 3;
    auto zone = std::make_unique<AudioReverbZone>();
    zone->reverb = {reverb.decay * openness, 4 * floor * height / (2 * floor + walls), reverb.brightness,
        reverb.loudness * openness};
    root.AddComponent(std::move(zone));
}

const RoomWeather& RoomTheme::GetWeather(EnvironmentMode mode) const {
    static const RoomWeather plain;
    const RoomWeather* weather = weathers.Find(mode);
    return weather ? *weather : plain;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
