#include "Helion/Lights/LampChoice.h"

#include "Scene/Application.h"

namespace Kvd::Helion {

float WeightOf(const Light& light, const CullingResults& visible) {
    constexpr float ahead = 6;
    const Vector3 focus = visible.Eye() - visible.cameraToWorld.Column(2) * ahead;
    const Vector3 center = light.Position() + light.Direction() * light.shadowNearPlane;
    return light.intensity * light.range / (Distance(center, focus) + light.range * 0.3f + 0.1f);
}

void LampChoice::Update(const CullingResults& visible, const CullingResults& casters, ObjectFilter filter) {
    constexpr float fadeTime = 0.3f, loyalty = 1.3f, leastCut = 2; // seconds, a factor, metres
    const Vector3 eye = visible.Eye();
    const bool isCut = Distance(std::exchange(_eye, eye), eye) > leastCut;
    if (isCut) _lamps.clear();

    std::vector<const Light*> wanted(visible.lights.begin(), visible.lights.end());
    std::erase_if(wanted, [](const Light* light) { return !light->isBaked; });
    std::ranges::stable_sort(wanted, std::greater(),
        [&](const Light* light) { return WeightOf(*light, visible) * (PresenceOf(*light) > 0 ? loyalty : 1); });
    size_t count = 0;
    for (const Light* light : wanted) {
        if (count == MostLamps) break;
        if (HasShadowCasters(*light, casters, filter)) wanted[count++] = light;
    }
    wanted.resize(count);

    const float step = isCut ? 1 : // all are there at once
                           Application::Get().GetTime().unscaledDelta / fadeTime;
    for (Lamp& lamp : _lamps)
        lamp.presence = std::min(lamp.presence + (std::ranges::count(wanted, lamp.light.Get()) ? step : -step), 1.0f);
    std::erase_if(_lamps, [](const Lamp& lamp) { return !lamp.light || lamp.presence <= 0; });
    for (const Light* light : wanted)
        if (_lamps.size() < MostLamps &&
            !std::ranges::count(_lamps, light, [](const Lamp& lamp) { return lamp.light.Get(); }))
            _lamps.push_back({light, step});
}

float LampChoice::PresenceOf(const Light& light) const {
    for (const Lamp& lamp : _lamps)
        if (lamp.light.Get() == &light) return lamp.presence;
    return 0;
}

std::vector<const Light*> LampChoice::Lights() const {
    std::vector<const Light*> lights;
    for (const Lamp& lamp : _lamps) lights.push_back(lamp.light.Get());
    return lights;
}

} // namespace Kvd::Helion
