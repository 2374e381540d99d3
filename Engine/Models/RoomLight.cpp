#include "Models/RoomLight.h"

#include "Models/ModelMaterials.h"
#include "Models/Scenery.h"
#include "Physics/Casts.h"
#include "Render/RenderDevice.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Tasks/Workers.h"
#include "Types/Describe.h"

#include <future>

namespace Engine {

DESCRIBE(RoomLight, BASE(Renderer) FIELDS(palette, bakesOnStart, fogStart, fogDepth, densestFog, fogColor, ambientScale,
                        lampScale, grading))
DESCRIBE(RoomGrading, FIELDS(exposure, contrast, saturation, filter, fog, shine, rain))

namespace {

struct BakingAhead {
    BakedRoom::Source source;
    std::future<BakedRoom> room;
    Async<> baking;
};

std::vector<RoomLight*> activeRooms;
std::optional<BakingAhead> ahead;

} // namespace

RoomLight* RoomLight::Current() { return activeRooms.empty() ? nullptr : activeRooms.back(); }

void RoomLight::OnEnable() {
    Renderer::OnEnable();
    activeRooms.push_back(this);
}

void RoomLight::OnDisable() {
    Renderer::OnDisable();
    std::erase(activeRooms, this);
}

void RoomLight::Start() {
    if (bakesOnStart) BakeNow();
}

std::vector<BakedRoom::Source> RoomLight::CollectSources() {
    std::vector<BakedRoom::Source> sources;
    for (const Scenery* scenery : Object().GetComponentsInChildren<Scenery>()) {
        if (!scenery->model || !scenery->enabled()) continue;
        sources.push_back({&scenery->model->data, scenery->Object().transform.LocalToWorld(),
            !scenery->windowLight || scenery->windowLight->IsActive()});
        for (const Handle<SceneObject>& object : scenery->objects)
            if (object && object->GetComponent<Collider>()) _solidLayers |= 1 << object->layer();
    }
    return sources;
}

Async<> RoomLight::Bake() {
    if (!RenderDevice::IsAnyOpen()) co_return;
    // Models and palettes are assets, which outlive all workers.
    auto bake = [sources = CollectSources(), &colors = PaletteInUse(), ambient = ambientScale, lamps = lampScale] {
        return BakedRoom::Bake(sources, colors, ambient, lamps);
    };
    Show(co_await Workers::Run(std::move(bake)));
}

void RoomLight::BakeNow() {
    if (!RenderDevice::IsAnyOpen()) return;
    const std::vector<BakedRoom::Source> sources = CollectSources();
    const bool isUsual = &PaletteInUse() == &Palette::Default() && ambientScale == 1 && lampScale == 1;
    if (ahead && isUsual && sources.size() == 1 && sources[0] == ahead->source)
        Show(std::exchange(ahead, std::nullopt)->room.get());
    else
        Show(BakedRoom::Bake(sources, PaletteInUse(), ambientScale, lampScale));
}

Async<> RoomLight::BakeAhead(const String& modelName) {
    const BakedRoom::Source source{&Application::Get().GetAssets().Get<Model>(modelName).data, Matrix()};
    if (ahead && ahead->source == source) return ahead->baking;
    std::packaged_task<BakedRoom()> bake(
        [source, &colors = Palette::Default()] { return BakedRoom::Bake({&source, 1}, colors); });
    std::future<BakedRoom> room = bake.get_future();
    ahead = {source, std::move(room), Workers::Run(std::move(bake))};
    return ahead->baking;
}

void RoomLight::Show(BakedRoom room) {
    _room = std::move(room);
    _chunks.clear();
    const std::optional<Paint> floor = PaletteInUse().Find("floor");
    for (BakedRoom::Chunk& baked : _room.chunks) {
        Chunk& chunk = *_chunks.emplace_back(std::make_unique<Chunk>());
        chunk.near.Swap(baked.near);
        chunk.far.Swap(baked.far);
        if (baked.pattern < 0) continue;
        chunk.values.Set("picture", Handle(&PaletteInUse().PatternTexture(baked.pattern)));
        chunk.values.Set("polish", float(floor && baked.pattern == floor->pattern));
    }
    _lamps.Show(Object(), _room);
    _crystals.Show(_room.crystals);
}

Vector3 RoomLight::KeyLightAt(Vector3 point) const {
    const Vector3 light = _room.UnshadowedLightAt(point, {0, 1, 0}) + Vector3{0.7f, 0.7f, 0.7f};
    const Vector3 hue = light / std::max({light.x, light.y, light.z});
    return Vector3{std::pow(hue.x, 0.22f), std::pow(hue.y, 0.22f), std::pow(hue.z, 0.22f)} * 1.12f;
}

std::optional<float> RoomLight::FloorBelow(Vector3 point) const {
    const auto hit = Physics::Raycast({point, {0, -1, 0}}, 30, _solidLayers);
    return hit.collider ? std::optional(hit.point.y) : std::nullopt;
}

void RoomLight::Submit(CullingResults& results) {
    static const String fogColorName = "fogColor", fogRangeName = "fogRange";
    const Vector3 eye = results.Eye(),
                  fog = fogColor.a > 0 ? Vector3{fogColor.r, fogColor.g, fogColor.b} : PaletteInUse().ColorOf("fog");
    results.globals.Set(fogColorName, Vector4{fog.x, fog.y, fog.z, densestFog});
    results.globals.Set(fogRangeName, Vector4{fogStart, 1 / std::max(fogDepth, 0.01f)});

    const int32_t layer = Object().layer();
    ModelMaterials& shared = ModelMaterials::Get();
    for (size_t i = 0; i < _chunks.size(); i++) {
        const BakedRoom::Chunk& baked = _room.chunks[i];
        if (!results.frustum.Touches(baked.bounds)) continue;
        const float distance = Distance(baked.bounds.center(), eye);
        const bool isNear =
            distance - Length(baked.bounds.extents()) / 2 < RenderQuality::Current().nearSceneryDistance;
        // Props come before the patterned floors and walls that they hide.
        results.Add({isNear ? &_chunks[i]->near : &_chunks[i]->far,
            baked.pattern < 0 ? &shared.scenery : &shared.patternedScenery, {}, 0, &_chunks[i]->values, layer,
            baked.pattern + 1, distance, true, baked.bounds.center(), Length(baked.bounds.extents())});
    }
    if (results.options.hasOnlyCasters) return;

    GlowBatch& glows = results.Batch<GlowBatch>();
    const float floor = Object().transform.position().y;
    const bool hasVolumes = results.options.hasRoomLights;
    if (hasVolumes) {
        SubmitLamps(results);
        _crystals.Add(glows, results, layer, _solidLayers);
    }
    for (const Beam& beam : _room.beams)
        if (!beam.needsVolume && !(hasVolumes && beam.fillsAir)) glows.AddBeam(results, layer, beam);
    for (const Halo& halo : _room.halos) {
        glows.AddHalo(results, layer, halo);
        if (!hasVolumes) glows.AddReflection(results, layer, halo, floor); // else the floor mirrors the lamp itself
    }
}

void RoomLight::SubmitLamps(CullingResults& results) const {
    static const String ambientName = "roomAmbient", timeName = "roomTime", gradingName = "roomGrading",
                        filterName = "roomFilter", floorName = "roomFloor", fogName = "roomFog",
                        shineName = "roomShine", rainName = "roomRain";
    const Vector3 ambient = BakedRoom::ToLinear(PaletteInUse().ColorOf("ambient")) * ambientScale;
    results.globals.Set(ambientName, Vector4{ambient.x, ambient.y, ambient.z});
    results.globals.Set(floorName, Object().transform.position().y);
    // After days a float would be too coarse. What drifts and sways has then done so a whole number of times.
    results.globals.Set(timeName, float(std::fmod(Application::Get().GetTime().scaled, 6800 * std::numbers::pi)));
    results.globals.Set(gradingName,
        Vector4{std::exp2(grading.exposure), 1 + grading.contrast * 0.01f, 1 + grading.saturation * 0.01f});
    results.globals.Set(filterName, Vector4{grading.filter.r, grading.filter.g, grading.filter.b});
    results.globals.Set(fogName, grading.fog);
    results.globals.Set(shineName, grading.shine);
    results.globals.Set(rainName, grading.rain);
    _lamps.AddBeams(results, Object().layer());
    if (grading.fog > 0) _lamps.AddFog(results, Object().layer(), Object().transform.position().y);
}

Async<> BakeRoom(SceneObject& root, const String& paletteName) {
    RoomLight* light = root.GetComponent<RoomLight>();
    if (!light) light = &root.AddComponent<RoomLight>();
    light->palette = &Application::Get().GetAssets().Get<Palette>(paletteName);
    return light->Bake();
}

} // namespace Engine
