#pragma once
#include "Helion/Frame/RTCache.h"

namespace Kvd::Helion {

// What the polished floor of a room reflects: the opaque scene upside down, at half the size of the picture. Shaders
// find it mirrored sideways in "_floorMirror".
class FloorMirror {
public:
    explicit FloorMirror(RTCache& rtCache) : _rtCache(rtCache) {}

    // Draws it for a camera whose scene has a room, and changes the target.
    void Render(RenderContext& context, const Camera& camera, const CullingResults& visible, int32_t layerMask);
    // Call it when the camera's picture is drawn.
    void Release();

private:
    RTCache& _rtCache;
    int32_t _target = RTCache::INVALID_ID;
    std::unique_ptr<const CullingResults> _reflected;
};

} // namespace Kvd::Helion
