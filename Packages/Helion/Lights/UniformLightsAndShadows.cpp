#include "Helion/Lights/UniformLightsAndShadows.h"

#include "Scene/SceneObject.h"

namespace Kvd::Helion {

static bool IsMainLight(const Light& light) {
    return light.type == LightType::Directional && light.Object().tag == "MainLight";
}

std::vector<const Light*> UniformLightsAndShadows::ComputedLights(const CullingResults& visible) {
    std::vector<const Light*> lights(visible.lights.begin(), visible.lights.end());
    std::erase_if(lights, [](const Light* light) { return light->isBaked || IsMainLight(*light); });
    std::ranges::stable_sort(lights, std::greater(), [&](const Light* light) { return WeightOf(*light, visible); });
    lights.resize(std::min(lights.size(), MAX_LIGHTS));
    return lights;
}

void UniformLightsAndShadows::CollectShadows(
    const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) {
    const CullingResults& casters = CollectCasters(camera);
    const auto add = [&](const Light* light) {
        _visibleShadows.push_back({&camera, cascades, &visible, &casters, light});
    };
    // One choice serves all cameras, so the shadows of baked lights are right only while one camera draws a room.
    _lamps.Update(visible, casters, MovingCasters());
    std::ranges::for_each(_lamps.Lights(), add);
    size_t slicesLeft = MAX_SHADOW_SLICES - LampChoice::MostLamps;
    for (const Light* light : ComputedLights(visible)) {
        const size_t count = light->type == LightType::Point ? 6 : 1;
        if (count > slicesLeft || !CastsShadows(*light) || !HasShadowCasters(*light, casters, MovingCasters()))
            continue;
        slicesLeft -= count;
        add(light);
    }
    for (const Light* light : visible.lights)
        if (IsMainLight(*light) && HasShadowCasters(*light, casters, ObjectFilter::All)) add(light);
}

int32_t UniformLightsAndShadows::SliceCountOf(const VisibleShadow& shadow) const {
    if (IsMainLight(*shadow.light)) return _shadowConfig.cascadesCount;
    return shadow.light->type == LightType::Point ? 6 : 1;
}

// The main light of the last camera gets its cascades, and they take the last tiles.
void UniformLightsAndShadows::AddShadows() {
    const VisibleShadow* main = nullptr;
    for (const VisibleShadow& shadow : _visibleShadows) {
        if (IsMainLight(*shadow.light))
            main = &shadow;
        else if (_activeShadows.size() + SliceCountOf(shadow) <= MAX_SHADOW_SLICES)
            AddShadow(shadow, SliceCountOf(shadow));
    }
    if (main && _staticShadowMap) _staticShadowMap->CalcData(*main->light);
    if (main && CastsShadows(*main->light)) AddShadow(*main, SliceCountOf(*main));
}

void UniformLightsAndShadows::SetupLights(
    RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) {
    for (const Light* light : visible.lights)
        if (IsMainLight(*light)) AddMainLight(cameraWithShadows, *light);
    std::vector<const Light*> baked, others = ComputedLights(visible);
    for (const VisibleShadow& shadow : _visibleShadows)
        if (shadow.light->isBaked && !SlicesOf(cameraWithShadows, *shadow.light).empty()) baked.push_back(shadow.light);
    others.resize(std::min(others.size(), MAX_LIGHTS - baked.size()));
    const auto steady = std::ranges::stable_partition(others, &Light::isFlash);
    context.SetGlobal("flashesEnd", int32_t(others.size() - steady.size()));
    context.SetGlobal("bakedLightsStart", int32_t(others.size()));
    others.insert(others.end(), baked.begin(), baked.end());
    SetupMainLight(context);
    context.SetGlobal("additionalLightsCount", int32_t(others.size()));
    if (others.empty()) return;
    SetupUniformLights(context, others);
    SetupUniformShadows(context, cameraWithShadows, others);
}

void UniformLightsAndShadows::AddMainLight(const Camera* camera, const Light& light) {
    const auto& [staticDepthBias, staticNormalBias] = _shadowConfig.staticShadowSettings;
    _mainLightCascades = CascadesOf(camera, light);
    _mainLightDirection = WithW(-light.Direction(), 0);
    _mainLightColor = FinalColor(light, light.shadowStrength);
    _mainLightBiases = {light.shadowBias, light.shadowNormalBias, staticDepthBias, staticNormalBias};
}

void UniformLightsAndShadows::SetupMainLight(RenderContext& context) const {
    const Cascades& cascades = _mainLightCascades;
    context.SetGlobal("mainLightDirection", _mainLightDirection);
    context.SetGlobal("mainLightColor", _mainLightColor);
    context.SetGlobal("mainLightBiases", _mainLightBiases);
    context.SetGlobal("mainLightCascadeRadii", cascades.Radii());
    context.SetGlobal("mainLightCascadeSpheres", std::vector(cascades.spheres.begin(), cascades.spheres.end()));
    context.SetGlobal("mainLightCascadeMatrices", std::vector(cascades.matrices.begin(), cascades.matrices.end()));
}

void UniformLightsAndShadows::SetupUniformLights(RenderContext& context, std::span<const Light* const> lights) {
    std::vector<Vector4> positions, colors, parameters, attenuations, spotDirections;
    std::vector<Matrix> cookieMatrices;
    bool hasCookies = false;
    for (const Light* light : lights) {
        const bool isLocal = light->type != LightType::Directional, isSpot = light->type == LightType::Spot;
        const std::optional<Matrix> cookie = CookieMatrixOf(*light);
        positions.push_back(WithW(isLocal ? light->Position() : -light->Direction(), isLocal));
        colors.push_back(FinalColor(*light, light->color.a * light->intensity));
        parameters.push_back({light->shadowBias, light->shadowNormalBias, float(isLocal)});
        attenuations.push_back(CalcAttenuations(light->range, isSpot ? light->spotAngle : 0));
        spotDirections.push_back(isSpot ? WithW(-light->Direction(), 1) : Vector4());
        cookieMatrices.push_back(cookie.value_or(Matrix()));
        hasCookies |= cookie.has_value();
    }
    context.SetGlobal("lightPositions", positions);
    context.SetGlobal("lightColors", colors);
    context.SetGlobal("lightParams", parameters);
    context.SetGlobal("lightAttenuations", attenuations);
    context.SetGlobal("lightSpotDirections", spotDirections);
    context.SetGlobal("lightWorldToCookie", cookieMatrices);
    if (hasCookies) context.SetGlobal("lightsCookieAtlasTexture", Handle(_cookieCache.GetCookieAtlas()));
}

void UniformLightsAndShadows::SetupUniformShadows(
    RenderContext& context, const Camera* camera, std::span<const Light* const> lights) const {
    std::vector<Vector4> parameters;
    for (const Light* light : lights) {
        const std::span<const ShadowData> slices = SlicesOf(camera, *light);
        const float strength = light->shadowStrength * (light->isBaked ? _lamps.PresenceOf(*light) : 1);
        parameters.push_back(slices.empty() ? Vector4{0, 0, -1}
                                            : Vector4{strength, float(light->type == LightType::Point),
                                                  float(slices.data() - _activeShadows.data())});
    }
    std::vector<Matrix> matrices(MAX_SHADOW_SLICES);
    for (size_t i = 0; i < std::min(matrices.size(), _activeShadows.size()); i++)
        matrices[i] = _activeShadows[i].shadowMatrix;
    context.SetGlobal("lightShadowParams", parameters);
    context.SetGlobal("lightWorldToShadow", matrices);
}

} // namespace Kvd::Helion
