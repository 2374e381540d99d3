#include "Models/CrystalLight.h"

#include "Physics/Casts.h"
#include "Scene/Application.h"

#include <numbers>

namespace Engine {

void CrystalLight::Show(std::vector<Halo> rings) {
    _rings = std::move(rings);
    _flecks.clear();
    _hasFlecks = false;
}

void CrystalLight::FindFlecks(const Halo& ring, int32_t solidLayers) {
    constexpr int32_t rays = 16, circles = 6;
    constexpr float reach = 12;
    constexpr Vector3 hues[] = {{1, 0.85f, 0.55f}, {0.55f, 0.8f, 1}, {1, 0.6f, 0.75f}};
    for (int32_t i = 0; i < rays * circles; i++) {
        const int32_t circle = i / rays;
        const float angle = (i % rays + circle % 2 * 0.5f) * 2 * std::numbers::pi_v<float> / rays;
        const Vector3 outwards = {std::cos(angle), 0, std::sin(angle)};
        const Vector3 direction = Normalize(outwards * (0.1f + 0.24f * circle) + Vector3{0, -1, 0});
        const RaycastHit hit =
            Physics::Raycast({ring.position + outwards * ring.radius, direction}, reach, solidLayers);
        if (!hit.collider || hit.normal.y < 0.9f) continue; // on walls, colliders also cover windows
        const float size = 0.02f * hit.distance;
        const Vector3 across = Cross(outwards, hit.normal) * size;
        _flecks.push_back({hit.point + hit.normal * 0.03f, ring.color * hues[circle % 3] * (1 - 0.1f * circle),
            outwards * (size * (1.6f + 0.5f * circle)), across, across * 2, i * 1.7f});
    }
}

void CrystalLight::Add(GlowBatch& glows, const CullingResults& view, int32_t layer, int32_t solidLayers) {
    constexpr float farthest = 22;
    constexpr int32_t crystals = 8;
    if (!std::exchange(_hasFlecks, true))
        for (const Halo& ring : _rings) FindFlecks(ring, solidLayers);
    const double time = Application::Get().GetTime().scaled;
    const Vector3 eye = view.Eye();
    for (const Fleck& fleck : _flecks) {
        const float distance = Distance(fleck.center, eye), shimmer = 0.6f + 0.4f * std::sin(time * 0.9f + fleck.phase);
        if (distance < farthest && view.frustum.Touches(fleck.center, 0.5f))
            glows.AddFleck(layer, fleck.center + fleck.sway * std::sin(time * 0.5f), fleck.along, fleck.across,
                fleck.color * (shimmer * std::min((farthest - distance) / 4, 1.0f)));
    }
    for (const Halo& ring : _rings) {
        if (Distance(ring.position, eye) > farthest || !view.frustum.Touches(ring.position, ring.radius + 0.5f))
            continue;
        for (int32_t i = 0; i < crystals; i++) {
            const float angle = i * 2 * std::numbers::pi_v<float> / crystals;
            const Vector3 center = ring.position + Vector3{std::cos(angle), 0, std::sin(angle)} * ring.radius;
            // A facet flashes where it happens to mirror the flame, which changes with each step.
            const float facet = std::sin(Dot(Normalize(eye - center), {31, 17, 23}) + i * 2.1f + time * 0.7f);
            if (facet > 0.4f) glows.AddSpark(view, layer, center, ring.color * ((facet - 0.4f) * 2.5f));
        }
    }
}

} // namespace Engine
