#pragma once
#include "Helion/PostProcess/PostProcess.h"

namespace Kvd::Helion {

// What the polished floor of a room reflects: the opaque scene upside down, at half the size of the picture. Shaders
// find it mirrored sideways in "_floorMirror", and in "_floorStreaks" as a surface that is not quite even shows it.
class FloorMirror {
public:
    FloorMirror(RTCache& rtCache, PostProcess& postProcess) : _rtCache(rtCache), _postProcess(postProcess) {}

    // Draws it for a camera whose scene has a room, and changes the target.
    void Render(RenderContext& context, const Camera& camera, const CullingResults& visible, int32_t layerMask);
    // Call it when the camera's picture is drawn.
    void Release();

private:
    const RTData& Obtain(Vector2Int size, bool hasDepth);

    RTCache& _rtCache;
    PostProcess& _postProcess;
    std::vector<int32_t> _targets;
    std::unique_ptr<const CullingResults> _reflected;
};

} // namespace Kvd::Helion
