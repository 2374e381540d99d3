#pragma once
#include "Helion/PostProcess/PostProcess.h"

namespace Kvd::Helion {

// Light that dust and fog show. It has no edges of its own, so it is drawn at half the size of the picture, and then
// over that.
class Air {
public:
    Air(RTCache& rtCache, PostProcess& postProcess) : _rtCache(rtCache), _postProcess(postProcess) {}

    // Leaves the back buffer as the target.
    void Render(RenderContext& context, const Camera& camera, const CullingResults& visible, int32_t layerMask);

private:
    RTCache& _rtCache;
    PostProcess& _postProcess;
    bool _isCompiled = false;
};

} // namespace Kvd::Helion
