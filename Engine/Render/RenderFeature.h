#pragma once
#include "Render/CullingResults.h"

namespace Engine {

enum class RenderPassEvent : int32_t { BeforeOpaques, BeforeTransparents, AfterTransparents };
DESCRIBED(RenderPassEvent)

// An extra pass of the forward renderer, listed in its asset. The renderer restores the camera's matrices after it.
class RenderFeature {
public:
    virtual ~RenderFeature() = default;

    String name; // of its profiling scope
    bool isActive = true;
    RenderPassEvent event = RenderPassEvent::BeforeTransparents;

    virtual void Execute(CommandBuffer& commands, const Camera& camera, const CullingResults& visible) const = 0;
    // Returns the tag of the shader passes that only this feature draws, or an empty text.
    virtual std::string_view PassTag() const { return {}; }
};
DESCRIBED(RenderFeature)

} // namespace Engine
