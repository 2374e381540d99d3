#pragma once
#include "Helion/Lights/ILightsAndShadows.h"
#include "Helion/Lights/LampChoice.h"

namespace Kvd::Helion {

// Treats the directional light whose object has the tag "MainLight" apart, with cascades, and packs the eight other
// lights of any kind that matter most to the view into one set of arrays. Baked ones come last.
class UniformLightsAndShadows final : public ILightsAndShadows {
public:
    static constexpr size_t MAX_LIGHTS = 8, MAX_SHADOW_SLICES = 24;

    UniformLightsAndShadows(const ShadowConfig& shadowConfig, int32_t cookieTextureAtlasSize)
        : ILightsAndShadows(shadowConfig, cookieTextureAtlasSize) {}

    void CollectShadows(const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) override;
    // Writes the lights of the view into the shaders' uniforms. Without a main light, its uniforms keep their last
    // values.
    void SetupLights(RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) override;

private:
    // Returns the lights that are neither the main light nor baked, the most important ones first.
    static std::vector<const Light*> ComputedLights(const CullingResults& visible);
    int32_t SliceCountOf(const VisibleShadow& shadow) const override;
    void AddShadows() override;
    void AddMainLight(const Camera* camera, const Light& light);
    void SetupMainLight(RenderContext& context) const;
    void SetupUniformLights(RenderContext& context, std::span<const Light* const> lights);
    void SetupUniformShadows(RenderContext& context, const Camera* camera, std::span<const Light* const> lights) const;

    Vector4 _mainLightColor, _mainLightDirection, _mainLightBiases;
    Cascades _mainLightCascades;
    LampChoice _lamps;
};

} // namespace Kvd::Helion
