#include "Helion/Lights/LightsAndShadows.h"

#include "Render/RenderQuality.h"

namespace Kvd::Helion {

void LightsAndShadows::CollectShadows(
    const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) {
    const CullingResults& casters = CollectCasters(camera);
    for (const Light* light : visible.lights) {
        if (!CastsShadows(*light)) continue;
        if (_staticShadowMap && light->type == LightType::Directional) _staticShadowMap->CalcData(*light);
        if (HasShadowCasters(*light, casters, MovingCasters()))
            _visibleShadows.push_back({&camera, cascades, &visible, &casters, light});
    }
}

int32_t LightsAndShadows::SliceCountOf(const VisibleShadow& shadow) const {
    if (shadow.light->type == LightType::Directional) return _shadowConfig.cascadesCount;
    if (QualityLevels::maximumShaderLod != 500 && QualityLevels::maximumShaderLod != 800) return 0;
    return shadow.light->type == LightType::Point ? 6 : 1;
}

void LightsAndShadows::AddShadows() {
    for (const VisibleShadow& shadow : _visibleShadows) AddShadow(shadow, SliceCountOf(shadow));
}

void LightsAndShadows::SetupLights(
    RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) {
    const auto choose = [&](LightType type, const char* countName) {
        std::vector<const Light*> chosen;
        for (const Light* light : visible.lights)
            if (light->type == type && chosen.size() < MAX_LIGHTS_OF_A_KIND) chosen.push_back(light);
        context.SetGlobal(countName, int32_t(chosen.size()));
        return chosen;
    };
    context.SetGlobal("_cascadesCount", _shadowConfig.cascadesCount);
    SetupDirectionalLights(context, cameraWithShadows, choose(LightType::Directional, "_dirLightsCount"));
    SetupSpotLights(context, cameraWithShadows, choose(LightType::Spot, "_spotLightsCount"));
    SetupPointLights(context, cameraWithShadows, choose(LightType::Point, "_pointLightsCount"));
}

void LightsAndShadows::SetupDirectionalLights(RenderContext& context, const Camera* camera, Lights lights) const {
    if (lights.empty()) return;
    std::vector<Vector4> directions, colors, spheres, radii;
    std::vector<Matrix> matrices;
    for (const Light* light : lights) {
        const Cascades cascades = CascadesOf(camera, *light);
        const bool hasStaticShadow = _shadowConfig.useStaticShadow && light->shadows != LightShadows::None;
        directions.push_back(WithW(-light->Direction(), 0));
        colors.push_back(FinalColor(*light, hasStaticShadow || !SlicesOf(camera, *light).empty()));
        spheres.insert(spheres.end(), cascades.spheres.begin(), cascades.spheres.end());
        matrices.insert(matrices.end(), cascades.matrices.begin(), cascades.matrices.end());
        radii.push_back(cascades.Radii());
    }
    context.SetGlobal("_dirLightDir", directions);
    context.SetGlobal("_dirLightCol", colors);
    context.SetGlobal("_dirLightSph", spheres);
    context.SetGlobal("_dirLightMat", matrices);
    context.SetGlobal("_dirLightShadowRadii", radii);
}

void LightsAndShadows::SetupSpotLights(RenderContext& context, const Camera* camera, Lights lights) {
    if (lights.empty()) return;
    std::vector<Vector4> directions, positions, colors, attenuations;
    std::vector<Matrix> shadowMatrices, cookieMatrices;
    for (const Light* light : lights) {
        const std::span<const ShadowData> slices = SlicesOf(camera, *light);
        const std::optional<Matrix> cookie = CookieMatrixOf(*light);
        directions.push_back(WithW(-light->Direction(), cookie.has_value()));
        positions.push_back(WithW(light->Position(), 0));
        colors.push_back(FinalColor(*light, !slices.empty()));
        attenuations.push_back(CalcAttenuations(light->range, light->spotAngle));
        shadowMatrices.push_back(slices.empty() ? Matrix() : slices[0].shadowMatrix);
        cookieMatrices.push_back(cookie.value_or(Matrix()));
    }
    context.SetGlobal("_spotLightDir", directions);
    context.SetGlobal("_spotLightPos", positions);
    context.SetGlobal("_spotLightCol", colors);
    context.SetGlobal("_spotLightAtn", attenuations);
    context.SetGlobal("_spotLightMat", shadowMatrices);
    context.SetGlobal("_spotLightCookieMat", cookieMatrices);
    context.SetGlobal("_spotLightCookieTex", Handle(_cookieCache.GetCookieAtlas()));
}

void LightsAndShadows::SetupPointLights(RenderContext& context, const Camera* camera, Lights lights) const {
    if (lights.empty()) return;
    std::vector<Vector4> positions, colors, attenuations;
    std::vector<Matrix> matrices;
    for (const Light* light : lights) {
        const std::span<const ShadowData> slices = SlicesOf(camera, *light);
        const Vector4 attenuation = CalcAttenuations(light->range, 0);
        positions.push_back(WithW(light->Position(), 0));
        colors.push_back(FinalColor(*light, !slices.empty()));
        attenuations.push_back({attenuation.x, attenuation.y});
        for (size_t face = 0; face < 6; face++)
            matrices.push_back(slices.empty() ? Matrix() : slices[face].shadowMatrix);
    }
    context.SetGlobal("_pointLightPos", positions);
    context.SetGlobal("_pointLightCol", colors);
    context.SetGlobal("_pointLightAtn", attenuations);
    context.SetGlobal("_pointLightMat", matrices);
}

} // namespace Kvd::Helion
