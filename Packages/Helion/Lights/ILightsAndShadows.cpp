#include "Helion/Lights/ILightsAndShadows.h"

#include "Helion/Frame/ShaderConstants.h"

#include <numbers>

namespace Kvd::Helion {

static constexpr float RadiansPerDegree = std::numbers::pi_v<float> / 180;

ILightsAndShadows::ILightsAndShadows(const ShadowConfig& shadowConfig, int32_t cookieTextureAtlasSize)
    : _shadowConfig(shadowConfig), _cookieCache(cookieTextureAtlasSize),
      _shadowMapBorder(int32_t(shadowConfig.pcfCoreDynamic) + 1) {
    if (shadowConfig.useStaticShadow) _staticShadowMap.emplace(shadowConfig.staticShadowMapSize);
}

void ILightsAndShadows::Clear() {
    _visibleShadows.clear();
    _activeShadows.clear();
    _shadowDict.clear();
    _casters.clear();
}

const CullingResults& ILightsAndShadows::CollectCasters(const Camera& camera) {
    return *_casters.emplace_back(std::make_unique<const CullingResults>(FindCasters(camera.View().Inverse().Column(3),
        2 * _shadowConfig.maxShadowDistance, camera.cullingMask & _shadowConfig.casterLayers)));
}

void ILightsAndShadows::CalculateShadows() {
    // With fewer tiles at first, shadows would jump when a flash adds its six and all become smaller.
    constexpr int32_t leastSplit = 5, largestSplit = 11;
    int32_t count = 0;
    for (const VisibleShadow& shadow : _visibleShadows) count += SliceCountOf(shadow);
    _shadowMapTileSplit = std::clamp<int32_t>(std::ceil(std::sqrt(count)), leastSplit, largestSplit);
    _shadowMapTileSize = std::max(_shadowConfig.shadowMapAtlasSize / _shadowMapTileSplit, 1);
    AddShadows();
}

Rect ILightsAndShadows::GetViewPort(int32_t tile) const {
    const float content = _shadowMapTileSize - 2 * _shadowMapBorder;
    return {float(_shadowMapBorder + tile % _shadowMapTileSplit * _shadowMapTileSize),
        float(_shadowMapBorder + tile / _shadowMapTileSplit * _shadowMapTileSize), content, content};
}

ShadowView ILightsAndShadows::ViewOf(const VisibleShadow& shadow, int32_t slice, int32_t count) const {
    const Light& light = *shadow.light;
    if (light.type == LightType::Spot) return ShadowView::OfSpot(light);
    if (light.type == LightType::Point) {
        const float widening = float(2 * _shadowMapBorder + _shadowMapTileSize) / _shadowMapTileSize;
        return ShadowView::OfCubeFace(light, slice, 2 * (std::atan(widening) / RadiansPerDegree - 45));
    }
    const Vector3 ratios = shadow.cascadeSettings.borderNormalized;
    const float borders[] = {0, ratios.x, ratios.y, ratios.z};
    const float distance = std::min(_shadowConfig.maxShadowDistance, shadow.camera->farClipPlane);
    return ShadowView::OfCascade(light, *shadow.cullRes, borders[slice] * distance,
        (slice + 1 < count ? borders[slice + 1] : 1) * distance, GetViewPort(0).width);
}

void ILightsAndShadows::AddShadow(const VisibleShadow& shadow, int32_t count) {
    const int32_t start = _activeShadows.size();
    if (count == 0 || start + count > _shadowMapTileSplit * _shadowMapTileSplit) return;
    const float scale = 1.0f / _shadowConfig.shadowMapAtlasSize;
    for (int32_t slice = 0; slice < count; slice++) {
        const ShadowView view = ViewOf(shadow, slice, count);
        const Rect port = GetViewPort(start + slice);
        const Matrix toTile = ClipToTexture(Rect::FromCorners(port.Min() * scale, port.Max() * scale));
        _activeShadows.push_back({view, toTile * view.projection * view.view, port,
            shadow.light->type == LightType::Directional, shadow.casters});
    }
    _shadowDict[{shadow.camera, shadow.light}] = {start, count};
}

std::span<const ILightsAndShadows::ShadowData> ILightsAndShadows::SlicesOf(
    const Camera* camera, const Light& light) const {
    const auto found = _shadowDict.find({camera, &light});
    if (found == _shadowDict.end()) return {};
    return std::span(_activeShadows).subspan(found->second.shadowDataStartId, found->second.shadowDataCount);
}

ILightsAndShadows::Cascades ILightsAndShadows::CascadesOf(const Camera* camera, const Light& light) const {
    Cascades cascades;
    const std::span<const ShadowData> slices = SlicesOf(camera, light);
    for (size_t i = 0; i < std::min(slices.size(), cascades.spheres.size()); i++) {
        cascades.spheres[i] = slices[i].view.cullingSphere;
        cascades.matrices[i] = slices[i].shadowMatrix;
    }
    return cascades;
}

void ILightsAndShadows::RenderShadowMap(RenderContext& context) {
    const ShadowConfig& config = _shadowConfig;
    context.SetGlobal("_shadowParams", Vector4{config.pcfCoreDynamic, config.pcfCoreStatic,
                                           config.maxShadowDistance * 0.8f, 1 - config.shadowStrength});
    context.SetGlobal(
        "_shadowMapDepthBias", Vector4{config.depthBias.directDynamic, config.staticShadowSettings.depthBias,
                                   config.depthBias.spotDynamic, config.depthBias.pointDynamic});
    if (_staticShadowMap) _staticShadowMap->Render(context);
    if (_activeShadows.empty()) return;

    if (!_shadowRT.depth) _shadowRT = RTData::CreateShadowMap(context, "dynamicShadowMapRT", config.shadowMapAtlasSize);
    const ProfilingScope scope(context, "DynamicShadowMap");
    context.commands.Add(_shadowRT.AsTarget());
    context.commands.Add(CommandBuffer::Clear{.depth = 1});
    for (const ShadowData& slice : _activeShadows) {
        context.SetKeyword(ShaderConstants::PREVENT_SHADOW_PANCAKING, slice.isDirectional);
        context.commands.Add(CommandBuffer::SetViewport{slice.viewPort});
        slice.view.DrawCasters(context, *slice.casters, MovingCasters());
    }
    context.SetGlobal("_dynamicShadowMap", Handle(_shadowRT.depth.get()));
}

void ILightsAndShadows::SetupAmbient(RenderContext& context, const SceneEnvironment& environment) const {
    const Color& ambient = environment.ambientColor;
    const float intensity = environment.reflectionIntensity;
    context.SetGlobal(
        "_GlossyEnvironmentColor", WithW(Vector3{ambient.r, ambient.g, ambient.b} * intensity, intensity));
    context.SetGlobal("reflectionMap", environment.customReflection);
    context.SetKeyword(ShaderConstants::USE_STATIC_SHADOW_MAP, _shadowConfig.useStaticShadow);
}

void ILightsAndShadows::ResetStaticShadowMap() {
    if (_staticShadowMap) _staticShadowMap->Reset();
}

std::optional<Matrix> ILightsAndShadows::CookieMatrixOf(const Light& light) {
    if (light.type != LightType::Spot || !light.cookie) return std::nullopt;
    const auto [offset, scale] = _cookieCache.GetCookieMatrix(*light.cookie);
    if (scale == 0) return std::nullopt;
    const ShadowView spot = ShadowView::OfSpot(light);
    return ClipToTexture({offset.x * scale, offset.y * scale, scale, scale}) * spot.projection * spot.view;
}

Vector4 ILightsAndShadows::FinalColor(const Light& light, float w) {
    return WithW(Vector3{light.color.r, light.color.g, light.color.b} * light.intensity, w);
}

Vector4 ILightsAndShadows::CalcAttenuations(float range, float spotAngleDeg) {
    constexpr float fadeStart = 0.8f, innerCone = 46.0f / 64; // parts of the range and of the cone's width
    const float square = std::max(range * range, 1e-6f), fade = fadeStart * fadeStart * square - square;
    if (!(spotAngleDeg > 0)) return {1 / fade, -square / fade, 0, 1};
    const float half = spotAngleDeg * RadiansPerDegree / 2, outer = std::cos(half);
    const float inverse = 1 / std::max(std::cos(std::atan(std::tan(half) * innerCone)) - outer, 0.001f);
    return {1 / fade, -square / fade, inverse, -outer * inverse};
}

} // namespace Kvd::Helion
