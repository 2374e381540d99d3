#pragma once
#include "Render/RenderFeature.h"

namespace Kvd::Qel::Graphics {

// Draws the "OutlineIgnoreDepth" pass of the objects on some layers, which shows them through walls.
class OutlineIgnoreDepthRenderFeature final : public RenderFeature {
public:
    int32_t layerMask = 0;
    Handle<Material> setFakeDepthMaterial; // first drawn in place of all their materials, to mask the outline

    void Execute(CommandBuffer& commands, const Camera& camera, const CullingResults& visible) const override;
    std::string_view PassTag() const override { return "OutlineIgnoreDepth"; }
};
DESCRIBED(OutlineIgnoreDepthRenderFeature)

} // namespace Kvd::Qel::Graphics
