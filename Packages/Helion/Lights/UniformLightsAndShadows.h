#pragma once
#include "Helion/Lights/ILightsAndShadows.h"

namespace Kvd::Helion {

// Treats the directional light whose object has the tag "MainLight" apart, with cascades, and packs up to eight other
// lights of any kind into one set of arrays.
class UniformLightsAndShadows final : public ILightsAndShadows {
public:
    static constexpr size_t MAX_LIGHTS = 8, MAX_SHADOW_SLICES = 24;

    UniformLightsAndShadows(const ShadowConfig& shadowConfig, int32_t cookieTextureAtlasSize)
        : ILightsAndShadows(shadowConfig, cookieTextureAtlasSize) {}

    void CollectShadows(const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) override;
    // Without a main light, the shaders keep the values of the last one.
    void SetupLights(RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) override;

private:
    int32_t SliceCountOf(const VisibleShadow& shadow) const override;
    void AddShadows() override;
    void AddMainLight(const Camera* camera, const Light& light);
    void SetupMainLight(RenderContext& context) const;
    void SetupUniformLights(RenderContext& context, std::span<const Light* const> lights);
    void SetupUniformShadows(RenderContext& context, const Camera* camera, std::span<const Light* const> lights) const;

    Vector4 _mainLightColor, _mainLightDirection, _mainLightBiases;
    Cascades _mainLightCascades;
};

} // namespace Kvd::Helion
