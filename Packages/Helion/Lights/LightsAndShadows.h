#pragma once
#include "Helion/Lights/ILightsAndShadows.h"

namespace Kvd::Helion {

// Packs up to two directional, two spot and two point lights, each kind into arrays of its own. Spot and point lights
// have shadows only at the shader levels of detail 500 and 800.
class LightsAndShadows final : public ILightsAndShadows {
public:
    static constexpr size_t MAX_LIGHTS_OF_A_KIND = 2;

    LightsAndShadows(const ShadowConfig& shadowConfig, int32_t cookieTextureAtlasSize)
        : ILightsAndShadows(shadowConfig, cookieTextureAtlasSize) {}

    void CollectShadows(const Camera& camera, const CascadeSettings& cascades, const CullingResults& visible) override;
    void SetupLights(RenderContext& context, const Camera* cameraWithShadows, const CullingResults& visible) override;

private:
    using Lights = std::span<const Light* const>;

    int32_t SliceCountOf(const VisibleShadow& shadow) const override;
    void AddShadows() override;
    void SetupDirectionalLights(RenderContext& context, const Camera* camera, Lights lights) const;
    void SetupSpotLights(RenderContext& context, const Camera* camera, Lights lights);
    void SetupPointLights(RenderContext& context, const Camera* camera, Lights lights) const;
};

} // namespace Kvd::Helion
