#include "Models/RoomLamps.h"

#include "Render/Light.h"
#include "Scene/Application.h"

namespace Engine {

// A box around a beam, as RoomLamps::Volume describes it. It also holds the panes, a little before the beam.
static Mesh& BeamBox() {
    static Mesh box("Beam");
    if (box.Version() > 0) return box;
    MeshData data;
    for (int32_t i = 0; i < 8; i++)
        data.vertices.push_back({{i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f, i & 4 ? 1.f : -0.05f}});
    constexpr std::array<uint32_t, 4> sides[] = {
        {0, 2, 3, 1}, {4, 5, 7, 6}, {0, 4, 6, 2}, {1, 3, 7, 5}, {0, 1, 5, 4}, {2, 6, 7, 3}};
    for (const auto& [a, b, c, d] : sides) {
        data.AddTriangle(a, b, c);
        data.AddTriangle(a, c, d);
    }
    box.Swap(data);
    return box;
}

Light& RoomLamps::AddLight(SceneObject& room, Vector3 position, Vector3 direction, Vector3 color) {
    SceneObject& object = room.AddChild("Lamp");
    object.layer(room.layer());
    object.transform.position(position);
    object.transform.rotation(Quaternion::LookRotation(direction, {0, 1, 0}));
    auto light = std::make_unique<Light>(); // complete before it is enabled
    light->type = LightType::Spot;
    light->isBaked = true;
    light->shadows = LightShadows::Soft;
    light->intensity = std::max({color.x, color.y, color.z, 1e-3f});
    light->color = {color.x / light->intensity, color.y / light->intensity, color.z / light->intensity};
    Light& added = *light;
    object.AddComponent(std::move(light));
    _lights.push_back(&object);
    return added;
}

void RoomLamps::Show(SceneObject& room, const BakedRoom& baked) {
    constexpr float coneOfLamps = 150; // degrees; it takes one shadow map, where all around would take six
    for (const Handle<SceneObject>& light : _lights)
        if (light) light->Destroy();
    _lights.clear();
    _beams.clear();
    _glows.clear();
    for (const auto& [position, color, size] : baked.halos) {
        const float radius = std::clamp(size * 2.2f, 1.5f, 5.0f);
        _glows.push_back(
            {Matrix::Place(position - Vector3{0, 0, radius}, {}, {radius, radius, 2 * radius}), position, radius,
                {{"lampPosition", Vector4{position.x, position.y, position.z, radius}},
                    {"lampColor", Vector4{color.x, color.y, color.z}}}});
    }
    for (const BakedRoom::Lamp& lamp : baked.lamps) {
        Light& light = AddLight(room, lamp.position, lamp.direction, lamp.color);
        light.range = lamp.range;
        light.spotAngle = coneOfLamps;
        light.shadowNearPlane = 0.3f;
    }
    for (const Beam& beam : baked.beams) {
        if (!beam.fillsAir) continue;
        // The light comes from outside, so that its rays are nearly parallel.
        constexpr float outside = 2, beyondTheFloor = 1.25f; // lengths of the beam
        const float length = Length(beam.axis);
        const Vector3 source = beam.start - beam.axis * outside, axis = beam.axis * beyondTheFloor;
        Light& light = AddLight(room, source, beam.axis, beam.color);
        light.range = length * (outside + beyondTheFloor);
        light.spotAngle = std::atan(beam.height * 0.85f / (length * outside)) * float(360 / M_PI);
        light.shadowNearPlane = length * outside;

        Matrix toWorld;
        // Not mirrored, or its far sides would count as near ones, and a camera within the light wouldn't see it.
        const Vector3 axes[] = {-beam.halfWidth, {0, beam.height / 2, 0}, axis, beam.start};
        for (int32_t column = 0; column < 4; column++)
            std::ranges::copy(std::array{axes[column].x, axes[column].y, axes[column].z}, &toWorld.At(0, column));
        _beams.push_back({toWorld, beam.start + axis / 2, Length(axis) / 2 + beam.height / 2,
            {{"worldToBeam", toWorld.Inverse()}, {"beamSource", Vector4{source.x, source.y, source.z}},
                {"beamColor", Vector4{beam.color.x, beam.color.y, beam.color.z, beam.dust}}}});
    }
}

void RoomLamps::Add(CullingResults& results, int32_t layer, std::span<const Volume> volumes, const String& materialPath,
    float farthest) {
    if (volumes.empty()) return;
    Material& material = Application::Get().GetAssets().Get<Material>(materialPath);
    for (const Volume& volume : volumes)
        if (Distance(volume.center, results.Eye()) < farthest && results.frustum.Touches(volume.center, volume.radius))
            results.Add({.mesh = &BeamBox(),
                .material = &material,
                .toWorld = volume.toWorld,
                .values = &volume.values,
                .layer = layer,
                .distance = Distance(volume.center, results.Eye())});
}

void RoomLamps::AddBeams(CullingResults& results, int32_t layer) const {
    static const String material = "Rendering/Beam";
    Add(results, layer, _beams, material, std::numeric_limits<float>::infinity());
}

void RoomLamps::AddFog(CullingResults& results, int32_t layer, float floor) const {
    static const String glowMaterial = "Materials/FogGlow", layerMaterial = "Materials/FogLayer";
    constexpr float reach = 70, height = 1.1f, farthestGlow = 18; // in metres
    Add(results, layer, _glows, glowMaterial, farthestGlow);
    const Vector3 eye = results.Eye();
    results.Add({.mesh = &BeamBox(),
        .material = &Application::Get().GetAssets().Get<Material>(layerMaterial),
        .toWorld = Matrix::Place({eye.x, floor + height / 2, eye.z - reach}, {}, {reach, height / 2, 2 * reach}),
        .layer = layer});
}

} // namespace Engine
