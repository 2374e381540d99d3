#pragma once
#include "Render/RenderFeature.h"

namespace Kvd::Qel::Graphics {

// Draws the layers of the hands and the weapon, for cameras with an enabled WeaponRenderFeatureCameraData.
class WeaponRenderFeature final : public RenderFeature {
public:
    int32_t layerMask = 0;
    bool clearZ = false; // so that the world never covers the weapon
    bool useDifferentProjection = false;

    void Execute(CommandBuffer& commands, const Camera& camera, const CullingResults& visible) const override;
};
DESCRIBED(WeaponRenderFeature)

} // namespace Kvd::Qel::Graphics
