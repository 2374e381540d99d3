#pragma once
#include "Helion/PostProcess/PostProcess.h"

namespace Kvd::Helion {

// Draws volumes in two steps: their front faces leave their depth in a target of its own, and their back faces then
// measure in the back buffer how much of the volume lies along each pixel.
class Volumetric {
public:
    Volumetric(RTCache& rtCache, PostProcess& postProcess) : _rtCache(rtCache), _postProcess(postProcess) {}

    void Render(RenderContext& context, const Camera& camera, const CullingResults& visible,
        const std::optional<StencilState>& stencil, int32_t layerMask);

private:
    RTCache& _rtCache;
    PostProcess& _postProcess;
};

} // namespace Kvd::Helion
