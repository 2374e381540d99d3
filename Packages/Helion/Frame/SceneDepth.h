#pragma once
#include "Helion/Frame/RTCache.h"

namespace Kvd::Helion {

// Draws the depth of a camera's opaque geometry into a texture of its own, and publishes it as "_savedDepthMap".
class SceneDepth {
public:
    static constexpr int32_t SCENE_DEPTH_TEXTURE_SIZE = 1024;

    void RenderDepth(RenderContext& context, const CullingResults& visible);

private:
    RTData _sceneDepthRT;
};

} // namespace Kvd::Helion
